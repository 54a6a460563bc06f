import type { TrancheLue } from '../../online/rules/relay-answers';
import type { EtatDeLecture } from '../../store/rules/records';
import type { EditionCandidate, FicheCatalogue, OeuvreCandidate } from './catalogue-records';
import type { LigneImportee } from './import-table';

/** The catalogues have not answered yet. */
export const EN_ATTENTE = 'en-attente';
/** A new book, with its title and author. */
export const RETENU = 'retenu';
/** Found, but without a title or without an author. */
export const INCOMPLET = 'incomplet';
/** No catalogue knows it. */
export const INCONNU = 'inconnu';
/** Not found, and a catalogue that stayed silent may have it. */
export const SANS_REPONSE = 'sans-reponse';
/** One more edition of a book of the library. */
export const EDITION = 'edition';
/** This very edition is in the library. */
export const MEME_EDITION = 'meme-edition';
/** For what was read as a title: the book is in the library. */
export const DEJA_CHEZ_TOI = 'deja-chez-toi';
/** For what was read as a title: no book was found for it. */
export const NON_RECONNUE = 'non-reconnue';

export type EtatDeLaLigne =
  | typeof EN_ATTENTE
  | typeof RETENU
  | typeof INCOMPLET
  | typeof INCONNU
  | typeof SANS_REPONSE
  | typeof EDITION
  | typeof MEME_EDITION
  | typeof DEJA_CHEZ_TOI
  | typeof NON_RECONNUE;

export type Rangement = 'livres' | 'envies';

export interface TitreEtAuteur {
  titre: string;
  auteur: string;
}

/** One book of a batch, from a code, a spine or a row of a file, until it is written. */
export interface LigneDeScan {
  /** For what was read as a title; a code is its own key. */
  cle?: string;
  isbn: string;
  livre: FicheCatalogue | null;
  etat: EtatDeLaLigne;
  /** The book of the library that this is, or belongs to. */
  dejaId: string | null;
  dejaTitre: string | null;
  dejaAuteur?: string;
  /** That book has left home. */
  parti?: boolean;
  /** The catalogues that didn't answer. */
  muets: readonly string[];
  enEnvie: boolean;

  // What the reader decides:
  /** Shown, but neither counted nor written. */
  ecartee: boolean;
  statut: EtatDeLecture | null;
  rangement: Rangement | null;
  /** True when the reader may type the title and the author. */
  completable: boolean;
  saisi: TitreEtAuteur | null;

  // A spine, or a row without a number:
  lu?: TrancheLue;
  oeuvre?: OeuvreCandidate | null;
  editions?: readonly EditionCandidate[];
  luEnLigne?: boolean;
  /** Key of the earlier line that is the same book; this one is hidden for good. */
  fusionneeDans?: string;
  fusionnee?: boolean;
  /** Gone from the list: written, or dealt with elsewhere. */
  retiree?: boolean;
  ignoree?: boolean;

  // For the shelf that a photo fills:
  cochee?: boolean;
  rangee?: boolean;
  /** The book that the line has become. */
  entreeId?: string;
  /** The line has had its first filing, which the reader may have changed since. */
  dOffice?: boolean;

  /** The reader files it before the catalogues have told of it. */
  sansAttendre?: boolean;
  /** What the file tells of its row, for a book that no catalogue knows. */
  duFichier?: Pick<LigneImportee, 'titre' | 'auteur' | 'autresPersonnes' | 'editeur' | 'collection' | 'tome'>;
}

export type Lignes = readonly LigneDeScan[];

/** A line before the reader has decided anything. */
export function ligneNeuve<L extends Pick<LigneDeScan, 'etat'>>(ligne: L) {
  const completable = ligne.etat === INCONNU || ligne.etat === INCOMPLET;
  return { ...ligne, ecartee: false, statut: null, rangement: null, saisi: null, completable };
}

/** What the reader, or their file, decided of a line before its answer came: it may have been asked for again. */
export function dejaDecide({ ecartee, statut, rangement }: LigneDeScan) {
  return { ecartee, ...(rangement && { statut, rangement }) };
}

/** Its title and author are still to be typed. */
export function estASaisir({ completable, saisi }: LigneDeScan): boolean {
  return completable && saisi === null;
}

export function cleDeLaLigne({ cle, isbn }: Pick<LigneDeScan, 'cle' | 'isbn'>): string {
  return cle || isbn;
}

/** The very same list when no line changes: what reacts to each change of the list would never settle otherwise. */
export function changerLesLignes(lignes: Lignes, changer: (ligne: LigneDeScan) => LigneDeScan): Lignes {
  const changees = lignes.map(changer);
  return changees.some((ligne, place) => ligne !== lignes[place]) ? changees : lignes;
}

export function changerCetteLigne(lignes: Lignes, cle: string, changer: (ligne: LigneDeScan) => LigneDeScan): Lignes {
  return changerLesLignes(lignes, (ligne) => (cleDeLaLigne(ligne) === cle ? changer(ligne) : ligne));
}

/** From a photo, or from a row without a number. */
export function estUneLigneDePhoto(ligne: LigneDeScan): boolean {
  return ligne.lu !== undefined;
}

/** A new book, which the reader files. */
export function prendUnStatut({ etat, saisi, ecartee, fusionnee, entreeId }: LigneDeScan): boolean {
  return !ecartee && !fusionnee && !entreeId && (etat === RETENU || saisi !== null);
}

/** True when the line can be written as it is. */
export function estPrete(ligne: LigneDeScan): boolean {
  if (ligne.etat === EDITION) return !ligne.ecartee && ligne.dejaId !== null;
  return prendUnStatut(ligne) && (ligne.rangement === 'envies' || (ligne.rangement === 'livres' && !!ligne.statut));
}

export function estHorsCompte(ligne: LigneDeScan | null | undefined): boolean {
  return !ligne || ligne.ecartee || ligne.etat === MEME_EDITION;
}

/** What happened while a batch was being written. */
export interface SuiteDeLAjout {
  /** A photo is still being read: more books may come. */
  lectureEnCours?: boolean;
  /** Keys of the lines that were ready, but that the library refused. */
  refusees?: ReadonlySet<string>;
}

/** The lines of photos after a write. The written ones stay, hidden, so that their spines don't come back as new. */
export function apresLAjoutDeLaPile(lignes: Lignes, { lectureEnCours = false, refusees }: SuiteDeLAjout = {}): Lignes {
  const restantes = changerLesLignes(lignes, (ligne) => {
    const ecrite = estPrete(ligne) && !refusees?.has(cleDeLaLigne(ligne));
    if (ligne.retiree || ligne.fusionnee || !(ecrite || ligne.ecartee)) return ligne;
    return { ...ligne, retiree: true, ecartee: true };
  });
  const finie = restantes.every(
    ({ retiree, fusionnee, etat }) => retiree || fusionnee || etat === DEJA_CHEZ_TOI || etat === MEME_EDITION,
  );
  return finie && !lectureEnCours ? [] : restantes;
}
