import { PageNue } from '../../design/pages/PageNue';
import type { LieuNote } from '../../shelves/rules/places';
import type {
  ajouterEditionDepuisLeCatalogue,
  ceQueJAiDeCeCode,
  LivreAjoute,
  LivreDuCatalogue,
} from '../../store/books/adding';
import type { envieDejaLa } from '../../store/wishes/wishes';
import type { CodeLu } from '../rules/scan';

export interface ProprietesDuScanner {
  rangementDeDepart: 'envies' | null;
  chercherChezMoi: typeof ceQueJAiDeCeCode;
  dansMesEnvies: typeof envieDejaLa;
  onRetour: () => void;
  onChercher: () => void;
  onAjouter: (
    fiche: LivreDuCatalogue,
    statut: string,
    champs?: { mot?: string; lieu?: LieuNote | null },
  ) => LivreAjoute;
  onAjouterEdition: typeof ajouterEditionDepuisLeCatalogue;
  onOuvrir: (livreId: string) => void;
  /** By hand, from the code that was read if there is one. */
  onTerminer: (reponse: { isbn: string } | null) => void;
  onRafale: (lignes: CodeLu[]) => void;
}

export function Scanner({ onRetour }: ProprietesDuScanner) {
  return <PageNue titre="Scanner" onRetour={onRetour} />;
}
