import type { TrancheLue } from '../../shell/rules/relay-answers';
import { nomDeFamilleAComparer } from '../../store/rules/names';
import { pourChercher, titreAComparer } from '../../store/rules/search';
import { net, surUneLigne } from '../../store/rules/texts';
import {
  cleDeLaLigne,
  DEJA_CHEZ_TOI,
  EN_ATTENTE,
  estASaisir,
  estPrete,
  type LigneDeScan,
  type Lignes,
  NON_RECONNUE,
  prendUnStatut,
  SANS_REPONSE,
} from './batch-line';
import { compter, type LigneDeCompte } from './batch-wording';

/** Shorter, a text read on a spine is a logo or a stain. */
export const LETTRES_D_UNE_TRANCHE = 3;

// ---------------------------------------------------------------------------
// The photos of a pile, and the spines found in them
// ---------------------------------------------------------------------------

export interface TrancheDeLaPile extends TrancheLue {
  cle: string;
  /** Found online, in a photo that the phone had read first. */
  enLigne?: true;
}

export interface EtatDeLaPile {
  /** Photos taken. */
  prises: number;
  /** Readings come back, whatever they brought. */
  finies: number;
  /** Readings that failed; a photo on which nothing can be read is no failure. */
  ratees: number;
  /** Each spine once, in the order found. */
  tranches: readonly TrancheDeLaPile[];
  /** Spines seen without readable text. */
  sansTexte: number;
  /** The spine that the camera shows as just read. */
  dernier: TrancheDeLaPile | null;
  /** Why the latest reading failed. */
  echec: string | null;
  /** Number of the next new spine. */
  suivante: number;
  surLeTelephone: boolean;
  /** Photos already read on the phone: those being read online now, and all those that left. */
  enLigne: number;
  parties: number;
}

export const PILE_VIDE: EtatDeLaPile = {
  prises: 0,
  finies: 0,
  ratees: 0,
  tranches: [],
  sansTexte: 0,
  dernier: null,
  echec: null,
  suivante: 1,
  surLeTelephone: false,
  enLigne: 0,
  parties: 0,
};

/** What one photo gives. */
export type LectureDUnePhoto = { surLeTelephone?: boolean } & (
  | { ok: true; tranches: readonly TrancheLue[]; sansTexte?: number; enLigne?: boolean }
  | { ok: false; raison?: string }
);

export function photoPrise(pile: EtatDeLaPile): EtatDeLaPile {
  return { ...pile, prises: pile.prises + 1, echec: null };
}

type TexteDUneTranche = Pick<TrancheLue, 'titre' | 'auteur'>;

export function memeTranche(a: TexteDUneTranche, b: TexteDUneTranche): boolean {
  const titre = titreAComparer(a.titre);
  if (titre === '' || titre !== titreAComparer(b.titre)) return false;
  const [nom, autreNom] = [nomDeFamilleAComparer(a.auteur), nomDeFamilleAComparer(b.auteur)];
  return nom === autreNom || nom === '' || autreNom === '';
}

/** The phone takes all that a spine says for its title; the relay tells the author apart. */
export function memeTrancheLueDeuxFois(connue: TexteDUneTranche, nouvelle: TexteDUneTranche): boolean {
  const titres = [connue, nouvelle].map(({ titre }) => pourChercher(titre));
  if (titres.some((titre) => titre.length < LETTRES_D_UNE_TRANCHE)) return false;
  const [ici, la] = [connue, nouvelle].map(({ titre, auteur }) => pourChercher(`${titre} ${auteur}`));
  return ici!.includes(titres[1]!) || la!.includes(titres[0]!);
}

export function lectureRecue(pile: EtatDeLaPile, lecture: LectureDUnePhoto | null | undefined): EtatDeLaPile {
  const finies = pile.finies + 1;
  const surLeTelephone = pile.surLeTelephone || lecture?.surLeTelephone === true;
  if (!lecture?.ok) {
    const echec = lecture?.raison || 'ia';
    return { ...pile, finies, echec, ratees: pile.ratees + (echec === 'rien-lu' ? 0 : 1), surLeTelephone };
  }
  const { enLigne = false } = lecture;
  const tranches = [...pile.tranches];
  let { dernier, suivante } = pile;
  for (const { titre, auteur, complet, editeur, collection } of lecture.tranches) {
    const lue = { titre, auteur };
    const connue = tranches.find(
      (tranche) => memeTranche(tranche, lue) || (enLigne && memeTrancheLueDeuxFois(tranche, lue)),
    );
    dernier = connue ?? {
      ...lue,
      complet: complet === true,
      ...(editeur && { editeur }),
      ...(collection && { collection }),
      cle: `tranche-${suivante}`,
      ...(enLigne && { enLigne }),
    };
    if (connue) continue;
    tranches.push(dernier);
    suivante += 1;
  }
  return {
    ...pile,
    finies,
    tranches: tranches.length > pile.tranches.length ? tranches : pile.tranches,
    sansTexte: pile.sansTexte + (lecture.sansTexte ?? 0),
    dernier,
    echec: null,
    suivante,
    surLeTelephone,
  };
}

export function photoPartieEnLigne(pile: EtatDeLaPile): EtatDeLaPile {
  return { ...pile, enLigne: pile.enLigne + 1, parties: pile.parties + 1 };
}

/** A second reading, online, of a photo that the phone has read: it may add spines, but is no new photo. */
export function photoRevenueDeLigne(pile: EtatDeLaPile, lecture: LectureDUnePhoto | null | undefined): EtatDeLaPile {
  const { finies, ratees, echec } = pile;
  const enLigne = Math.max(0, pile.enLigne - 1);
  return {
    ...lectureRecue(pile, lecture?.ok ? { ...lecture, enLigne: true } : lecture),
    finies,
    ratees,
    echec,
    enLigne,
  };
}

/** The photos that count. */
export function photosDeLaPile({ prises, ratees }: EtatDeLaPile): number {
  return Math.max(0, prises - ratees);
}

/** Which photo is being read, counted from 1. */
export function rangDeLaLecture({ finies, ratees }: EtatDeLaPile): number {
  return finies - ratees + 1;
}

// ---------------------------------------------------------------------------
// Spines read on the phone
// ---------------------------------------------------------------------------

interface TexteReconnu {
  texte: string;
  cadre: { gauche: number; haut: number; largeur: number; hauteur: number };
  /** Taller than wide: it reads right when the photo is turned. */
  couchee: boolean;
}

/** One photo, read in one direction. */
export interface PhotoReconnue {
  resume: { lignes: readonly TexteReconnu[] };
}

interface Bande {
  haut: number;
  bas: number;
  lignes: TexteReconnu[];
}

/** The lines that stand side by side, more or less at the same height. */
function enBandes(lignes: readonly TexteReconnu[]): Bande[] {
  const bandes: Bande[] = [];
  for (const ligne of lignes) {
    const { haut, hauteur } = ligne.cadre;
    const bas = haut + hauteur;
    const bande = bandes.find((autre) => {
      const enCommun = Math.min(bas, autre.bas) - Math.max(haut, autre.haut);
      return enCommun > Math.min(hauteur, autre.bas - autre.haut) / 2;
    });
    if (bande) {
      bande.haut = Math.min(haut, bande.haut);
      bande.bas = Math.max(bas, bande.bas);
      bande.lignes.push(ligne);
    } else {
      bandes.push({ haut, bas, lignes: [ligne] });
    }
  }
  return bandes;
}

function texteDeLaBande({ lignes }: Bande): string {
  const deGaucheADroite = [...lignes].sort((a, b) => a.cadre.gauche - b.cadre.gauche);
  return surUneLigne(deGaucheADroite.map(({ texte }) => texte).join(' '));
}

/** The photo is read upright and on both sides; the same text may come back each time. */
export function tranchesLuesSurLeTelephone(photos: readonly PhotoReconnue[]): TrancheLue[] {
  const gardees = new Map<string, TrancheLue>();
  for (const { resume } of photos) {
    const lignes = resume.lignes
      .filter(({ couchee, texte }) => !couchee && (texte.match(/\p{L}/gu)?.length ?? 0) >= LETTRES_D_UNE_TRANCHE)
      .sort((a, b) => a.cadre.haut - b.cadre.haut);
    for (const titre of enBandes(lignes).map(texteDeLaBande)) {
      const cle = pourChercher(titre);
      const connue = [...gardees.keys()].some((autre) => autre.includes(cle) || cle.includes(autre));
      if (cle.length >= LETTRES_D_UNE_TRANCHE && !connue) gardees.set(cle, { titre, auteur: '', complet: true });
    }
  }
  return [...gardees.values()];
}

export function lectureDuTelephone(photos: readonly PhotoReconnue[]): LectureDUnePhoto {
  const tranches = tranchesLuesSurLeTelephone(photos);
  if (tranches.length === 0) return { ok: false, raison: 'rien-lu', surLeTelephone: true };
  return { ok: true, tranches, sansTexte: 0, surLeTelephone: true };
}

// ---------------------------------------------------------------------------
// The lines of a pile
// ---------------------------------------------------------------------------

function estVisible({ fusionnee, retiree }: LigneDeScan): boolean {
  return !fusionnee && !retiree;
}

/** The new books first, then those of the library, then what was not recognised. */
export function lignesAMontrer(lignes: Lignes): LigneDeScan[] {
  const groupe = ({ etat }: LigneDeScan) => [DEJA_CHEZ_TOI, NON_RECONNUE].indexOf(etat);
  return lignes.filter(estVisible).sort((a, b) => groupe(a) - groupe(b));
}

function titreDeLaLigne({ saisi, livre, dejaTitre, lu }: LigneDeScan): string {
  return net(saisi?.titre || livre?.titre || dejaTitre || (lu?.complet ? lu.titre : ''));
}

/** Where a spine stands on the photo, and the titles beside it. */
export function placeDeLaTranche(lignes: Lignes, cle: string): { rang: number; avant: string; apres: string } | null {
  const surLaPhoto = lignes.filter(({ fusionnee, ignoree }) => !fusionnee && !ignoree);
  const place = surLaPhoto.findIndex((ligne) => cleDeLaLigne(ligne) === cle);
  if (place === -1) return null;
  const [avant, apres] = [surLaPhoto[place - 1], surLaPhoto[place + 1]].map((voisine) =>
    voisine ? titreDeLaLigne(voisine) : '',
  );
  return { rang: place + 1, avant: avant!, apres: apres! };
}

/** What waits among the lines on screen, and how many spines were read. */
export interface CompteDesTranches {
  sansStatut: number;
  aSaisir: number;
  sansReponse: number;
  enAttente: number;
  nonReconnues: number;
  lues: number;
}

/** `visibles`: the lines on screen. */
export function compterLesTranches(visibles: Lignes, sansTexte = 0): CompteDesTranches {
  const comptees = visibles.filter(({ ecartee }) => !ecartee);
  const illisibles = Number.isInteger(sansTexte) && sansTexte > 0 ? sansTexte : 0;
  return {
    sansStatut: comptees.filter((ligne) => prendUnStatut(ligne) && !estPrete(ligne)).length,
    aSaisir: comptees.filter(estASaisir).length,
    sansReponse: comptees.filter(({ etat }) => etat === SANS_REPONSE).length,
    enAttente: comptees.filter(({ etat }) => etat === EN_ATTENTE).length,
    nonReconnues: visibles.filter(({ etat }) => etat === NON_RECONNUE).length + illisibles,
    lues: visibles.length + illisibles,
  };
}

export interface CompteDeLaPile extends CompteDesTranches {
  aAjouter: number;
  dejaChezToi: number;
}

export function resumeDeLaPile(lignes: Lignes, sansTexte = 0): CompteDeLaPile {
  const visibles = lignes.filter(estVisible);
  return {
    aAjouter: visibles.filter((ligne) => prendUnStatut(ligne) || (!ligne.ecartee && estASaisir(ligne))).length,
    dejaChezToi: visibles.filter(({ etat }) => etat === DEJA_CHEZ_TOI).length,
    ...compterLesTranches(visibles, sansTexte),
  };
}

/** More than a third: another photo will do better than a search spine by spine. */
export function tropDeTranchesIllisibles(illisibles: number, lues: number): boolean {
  return illisibles > 0 && lues > 0 && illisibles * 3 > lues;
}

export function tranchesNonReconnues(tranches: number): string {
  return tranches === 1 ? '1 tranche non reconnue' : `${tranches} tranches non reconnues`;
}

export interface LigneDeCompteDesPhotos extends LigneDeCompte {
  /** Given when there are so many that they are told apart. */
  illisibles: { nombre: number; sur: number } | null;
}

export function ceQuiAttendEncore(compte: CompteDesTranches): Omit<LigneDeCompteDesPhotos, 'entrent'> {
  const { nonReconnues, lues } = compte;
  const trop = tropDeTranchesIllisibles(nonReconnues, lues);
  return {
    attendent: [
      ...compter(compte.sansStatut, 'sans statut'),
      ...compter(compte.aSaisir, 'à saisir'),
      ...(nonReconnues > 0 && !trop ? [tranchesNonReconnues(nonReconnues)] : []),
      ...compter(compte.sansReponse, 'sans réponse'),
      ...compter(compte.enAttente, 'en attente'),
    ],
    illisibles: trop ? { nombre: nonReconnues, sur: lues } : null,
  };
}

export function ligneDeCompteDeLaPile(compte: CompteDeLaPile): LigneDeCompteDesPhotos {
  const entrent = [...compter(compte.aAjouter, 'à ajouter'), ...compter(compte.dejaChezToi, 'déjà chez toi')];
  return { entrent, ...ceQuiAttendEncore(compte) };
}

// ---------------------------------------------------------------------------
// When a pile is finished
// ---------------------------------------------------------------------------

function resteAFaire(ligne: LigneDeScan): boolean {
  if (!estVisible(ligne) || ligne.ecartee) return false;
  const aRanger = ligne.cochee === true && !ligne.rangee;
  return prendUnStatut(ligne) || ligne.completable || [EN_ATTENTE, SANS_REPONSE].includes(ligne.etat) || aRanger;
}

export function restantsDeLaPile(lignes: Lignes): number {
  return lignes.filter(resteAFaire).length;
}

/** True when nothing is left to read, to look for or to decide. */
export function laPileAttendueEstFinie(
  lignes: Lignes,
  {
    tranches = [],
    enLecture = 0,
    echec = null,
  }: { tranches?: readonly Pick<TrancheDeLaPile, 'cle'>[]; enLecture?: number; echec?: string | null } = {},
): boolean {
  if (enLecture > 0 || echec) return false;
  const cles = new Set(lignes.map(cleDeLaLigne));
  const sansLigne = tranches.some(({ cle }) => !cles.has(cle));
  const aChercher = lignes.some((ligne) => estVisible(ligne) && !ligne.ignoree && ligne.etat === NON_RECONNUE);
  return !sansLigne && !aChercher && restantsDeLaPile(lignes) === 0;
}
