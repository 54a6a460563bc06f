import { chargerAuteurs } from '../../store/books/books';
import { chercherDoublon } from '../../store/books/writing';
import type { EtatDeLecture } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { envieDejaLa } from '../../store/wishes/wishes';
import {
  changerCetteLigne,
  changerLesLignes,
  dejaDecide,
  EDITION,
  EN_ATTENTE,
  type EtatDeLaLigne,
  estUneLigneDePhoto,
  INCOMPLET,
  INCONNU,
  type LigneDeScan,
  type Lignes,
  ligneNeuve,
  MEME_EDITION,
  prendUnStatut,
  type Rangement,
  RETENU,
  SANS_REPONSE,
  type TitreEtAuteur,
} from '../rules/batch-line';
import { FICHE_VIDE, type FicheCatalogue, type ReponseDuCatalogue } from '../rules/catalogue-records';
import { titreDuTome } from '../rules/import-table';
import type { CodeLu } from '../rules/scan';

// ---------------------------------------------------------------------------
// From a code to a line
// ---------------------------------------------------------------------------

const ETATS_SANS_LIVRE: Partial<Record<CodeLu['etat'], EtatDeLaLigne>> = {
  attente: EN_ATTENTE,
  'hors-reseau': SANS_REPONSE,
  inconnu: INCONNU,
};

function auteursDe(livreId: string): string {
  return chargerAuteurs(livreId)
    .map(({ nomAffichage }) => nomAffichage)
    .join(', ');
}

/** What the library and the catalogues know of a code today. */
function ligneDuCode({ isbn, etat, livre, muets = [] }: CodeLu): LigneDeScan {
  const titre = net(livre?.titre);
  const auteur = net(livre?.auteur);
  const cherche = { isbn, titre, auteur, autresPersonnes: livre?.autresPersonnes };
  const doublon = chercherDoublon(cherche);
  const duCatalogue = ETATS_SANS_LIVRE[etat] ?? (livre ? (titre && auteur ? RETENU : INCOMPLET) : INCONNU);
  const deLaBibliotheque = doublon.nature === 'meme-edition' ? MEME_EDITION : EDITION;
  const dejaAuteur = doublon.trouve && !livre ? auteursDe(doublon.id) : '';
  return ligneNeuve({
    isbn,
    livre,
    etat: doublon.trouve ? deLaBibliotheque : duCatalogue,
    dejaId: doublon.trouve ? doublon.id : null,
    dejaTitre: doublon.trouve ? doublon.titre : null,
    ...(dejaAuteur && { dejaAuteur }),
    parti: doublon.trouve && doublon.parti === true,
    muets,
    enEnvie: titre !== '' && envieDejaLa(cherche) !== null,
  });
}

/** Each code once, in the order in which they were read. */
export function preparerBilan(lues: readonly CodeLu[]): LigneDeScan[] {
  const parIsbn = new Map<string, CodeLu>();
  for (const lue of lues) {
    const isbn = net(lue.isbn);
    if (isbn !== '' && !parIsbn.has(isbn)) parIsbn.set(isbn, { ...lue, isbn });
  }
  return [...parIsbn.values()].map(ligneDuCode);
}

/** A catalogue's record, its gaps filled with what the reader's file says of the book. */
function completerParLeFichier(livre: FicheCatalogue | null, { isbn, duFichier }: LigneDeScan): FicheCatalogue | null {
  if (!duFichier || (!livre && duFichier.titre === '')) return livre;
  const { titre, auteur, editeur, collection } = livre ?? FICHE_VIDE;
  return {
    ...(livre ?? { ...FICHE_VIDE, isbn }),
    // Open Library gives the volumes of some series one title.
    titre: titreDuTome(titre, duFichier.tome) || duFichier.titre,
    auteur: auteur || duFichier.auteur,
    autresPersonnes: (auteur ? livre : duFichier)?.autresPersonnes ?? [],
    editeur: editeur || duFichier.editeur || '',
    collection: collection || duFichier.collection || '',
  };
}

function ligneRepondue(ligne: LigneDeScan, reponse: Pick<ReponseDuCatalogue, 'etat' | 'livre' | 'muets'>) {
  const { isbn, duFichier } = ligne;
  const livre = completerParLeFichier(reponse.livre, ligne);
  const repondue = {
    ...ligneDuCode({ ...reponse, isbn, livre }),
    ...dejaDecide(ligne),
    ...(duFichier && { duFichier }),
  };
  // The reader wrote both in the file: nothing is left to type.
  const sansCatalogue = repondue.etat === INCONNU || repondue.etat === SANS_REPONSE;
  if (!sansCatalogue || !livre?.titre || !livre.auteur) return repondue;
  return { ...repondue, saisi: { titre: livre.titre, auteur: livre.auteur } };
}

/** Only a line that still waits takes the answer. */
export function recevoirLaReponse(
  lignes: Lignes,
  isbn: string,
  reponse: Pick<ReponseDuCatalogue, 'etat' | 'livre' | 'muets'> | null,
): Lignes {
  return changerLesLignes(lignes, (ligne) =>
    ligne.isbn === isbn && ligne.etat === EN_ATTENTE && !estUneLigneDePhoto(ligne)
      ? ligneRepondue(ligne, reponse ?? { etat: 'hors-reseau', livre: null })
      : ligne,
  );
}

export function estMuette({ etat, ecartee, retiree }: LigneDeScan): boolean {
  return etat === SANS_REPONSE && !ecartee && !retiree;
}

function aRedemander(ligne: LigneDeScan): LigneDeScan {
  return ligne.etat === SANS_REPONSE
    ? { ...ligne, etat: EN_ATTENTE, livre: null, saisi: null, sansAttendre: false }
    : ligne;
}

/** To ask the catalogues again. */
export function remettreEnAttente(lignes: Lignes, cle: string): Lignes {
  return changerCetteLigne(lignes, cle, aRedemander);
}

export function toutRemettreEnAttente(lignes: Lignes): Lignes {
  return changerLesLignes(lignes, (ligne) => (estMuette(ligne) ? aRedemander(ligne) : ligne));
}

/** A write may have brought in the work of a line that stays, or its very edition. */
export function regarderDeNouveau(ligne: LigneDeScan): LigneDeScan {
  const { isbn, livre, etat, saisi, muets } = ligne;
  if (saisi || etat === EN_ATTENTE || etat === SANS_REPONSE) return ligne;
  const connu = livre !== null && etat !== INCONNU;
  const neuve = ligneDuCode({ isbn, livre, muets: [...muets], etat: connu ? 'trouve' : 'inconnu' });
  return neuve.etat === etat ? ligne : neuve;
}

// ---------------------------------------------------------------------------
// What the reader decides
// ---------------------------------------------------------------------------

export function ecarter(lignes: Lignes, cle: string): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) => (ligne.ecartee ? ligne : { ...ligne, ecartee: true }));
}

export function remettre(lignes: Lignes, cle: string): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) => (ligne.ecartee ? { ...ligne, ecartee: false } : ligne));
}

/** Choosing the same place again takes the choice back. */
export function rangerLaLigne(lignes: Lignes, cle: string, rangement: Rangement): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) =>
    prendUnStatut(ligne) ? { ...ligne, rangement: ligne.rangement === rangement ? null : rangement } : ligne,
  );
}

function avecLeStatut(ligne: LigneDeScan, statut: EtatDeLecture): LigneDeScan {
  if (!prendUnStatut(ligne) || (ligne.statut === statut && ligne.rangement === 'livres')) return ligne;
  return { ...ligne, statut, rangement: 'livres' };
}

export function mettreLeStatut(lignes: Lignes, cle: string, statut: EtatDeLecture): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) => avecLeStatut(ligne, statut));
}

/** Wishes stay wishes. */
export function toutMettreA(lignes: Lignes, statut: EtatDeLecture): Lignes {
  return changerLesLignes(lignes, (ligne) => (ligne.rangement === 'envies' ? ligne : avecLeStatut(ligne, statut)));
}

export function saisieComplete({ titre, auteur }: TitreEtAuteur): boolean {
  return net(titre) !== '' && net(auteur) !== '';
}

export function completerLigne(lignes: Lignes, cle: string, saisie: TitreEtAuteur): Lignes {
  if (!saisieComplete(saisie)) return lignes;
  const saisi = { titre: net(saisie.titre), auteur: net(saisie.auteur) };
  return changerCetteLigne(lignes, cle, (ligne) => (ligne.completable ? { ...ligne, saisi } : ligne));
}
