import { PageNue } from '../design/pages/PageNue';

export function RangerLesEtageres({ onTermine }: { onTermine: () => void }) {
  return <PageNue titre="Ranger les étagères" onRetour={onTermine} />;
}
