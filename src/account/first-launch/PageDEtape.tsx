import type { ReactNode } from 'react';
import { PREMIER_LANCEMENT } from '../../design/layout/first-launch';
import { TraitsDEtapes } from '../login/TraitsDEtapes';
import { BarreDuHaut, PageCentree } from '../pieces/PageCentree';
import type { CheminDuPremierLancement, EtapeDuPremierLancement } from '../rules/first-launch';

interface Proprietes {
  chemin: CheminDuPremierLancement;
  etape: EtapeDuPremierLancement;
  /** Stays in sight under what scrolls. */
  bouton?: ReactNode;
  children: ReactNode;
}

/** A step without a way back. */
export function PageDEtape({ chemin, etape, bouton, children }: Proprietes) {
  const enTete = (
    <>
      <BarreDuHaut />
      <TraitsDEtapes chemin={chemin} etape={etape} />
    </>
  );
  return (
    <PageCentree enTete={enTete} bouton={bouton} marge={PREMIER_LANCEMENT.exLibris.marge}>
      {children}
    </PageCentree>
  );
}
