import { PageNue } from '../../design/pages/PageNue';
import type { LieuNote } from '../../shelves/rules/places';
import type {
  ajouterEditionDepuisLeCatalogue,
  ceQueJAiDuLivre,
  LivreAjoute,
  LivreDuCatalogue,
} from '../../store/books/adding';
import type { envieDejaLa } from '../../store/wishes/wishes';

/** What a photo read. Empty when the words come from the spine of a pile. */
export interface LuSurLaPhoto {
  rienLu?: boolean;
  vignette?: string;
  editeur?: string;
  collection?: string;
}

export interface ProprietesDeLaSaisie {
  rangementDeDepart?: 'envies' | null;
  texteDeDepart?: string;
  texteDeRepli?: string;
  luSurLaPhoto?: LuSurLaPhoto | null;
  onReprendre?: () => void;
  ceQueJAi: typeof ceQueJAiDuLivre;
  dansMesEnvies: typeof envieDejaLa;
  trouverChezMoi: (oeuvre: { titre: string; auteur: string }) => string | null;
  onAnnuler: () => void;
  onAjouter: (
    fiche: LivreDuCatalogue,
    statut: string,
    champs?: { mot?: string; lieu?: LieuNote | null },
  ) => LivreAjoute;
  onAjouterEdition: typeof ajouterEditionDepuisLeCatalogue;
  onCreer: (texte: string) => void;
  onOuvrir: (livreId: string) => void;
}

export function Saisie({ onAnnuler }: ProprietesDeLaSaisie) {
  return <PageNue titre="Chercher par titre" onRetour={onAnnuler} />;
}
