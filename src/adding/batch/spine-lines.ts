import type { TrancheLue } from '../../online/rules/relay-answers';
import { type LivrePourLeDoublon, livresPourLeDoublon } from '../../store/app/inspector';
import { ceQueJAiDuLivre } from '../../store/books/adding';
import { chercherDoublon } from '../../store/books/writing';
import { initialeAComparer, nomDeFamilleAComparer } from '../../store/rules/names';
import {
  aPlat,
  aUneLettreNonLatine,
  clesParSerie,
  estLeLivreNomme,
  estLeVolumeNomme,
  pourChercher,
  titreAComparer,
} from '../../store/rules/search';
import { net } from '../../store/rules/texts';
import { placeDansLaSerie, titreSansAjout } from '../../store/rules/titles';
import { envieDejaLa } from '../../store/wishes/wishes';
import {
  changerCetteLigne,
  changerLesLignes,
  cleDeLaLigne,
  DEJA_CHEZ_TOI,
  dejaDecide,
  EN_ATTENTE,
  estUneLigneDePhoto,
  INCOMPLET,
  INCONNU,
  type LigneDeScan,
  type Lignes,
  ligneNeuve,
  NON_RECONNUE,
  prendUnStatut,
  RETENU,
  SANS_REPONSE,
  type TitreEtAuteur,
} from '../rules/batch-line';
import type { EditionCandidate, FicheCatalogue, OeuvreCandidate, ReponseParTitre } from '../rules/catalogue-records';
import { FICHE_VIDE } from '../rules/catalogue-records';
import { livresQuiRessemblent } from '../rules/duplicates';
import { nommeLeTome } from '../rules/import-table';
import { isbnTape } from '../rules/isbn';
import type { TrancheDeLaPile } from '../rules/pile-photos';
import { editionAProposer, fusionner } from '../rules/works';
import { saisieComplete } from './barcode-lines';

export type ReponseDUnTitre = Pick<ReponseParTitre, 'etat' | 'oeuvres' | 'muets'>;

// ---------------------------------------------------------------------------
// From a spine to a line
// ---------------------------------------------------------------------------

/** Two authors of one family may have given two books one title: "Poèmes". */
function estDUnParent(auteur: string, { auteurs }: LivrePourLeDoublon): boolean {
  const initiale = initialeAComparer(auteur);
  const famille = nomDeFamilleAComparer(auteur);
  const parents = auteurs.filter((nom) => nomDeFamilleAComparer(nom) === famille).map(initialeAComparer);
  return initiale !== '' && parents.length > 0 && parents.every((autre) => autre !== '' && autre !== initiale);
}

/** `livres`: the books that the spine may be. */
export function ligneDeLaTranche(tranche: TrancheDeLaPile, livres: readonly LivrePourLeDoublon[]): LigneDeScan {
  const [editeur, collection] = [net(tranche.editeur), net(tranche.collection)];
  const lu: TrancheLue = {
    titre: net(tranche.titre),
    auteur: net(tranche.auteur),
    complet: tranche.complet === true,
    ...(editeur && { editeur }),
    ...(collection && { collection }),
  };
  const deja = lu.complet
    ? livresQuiRessemblent(lu, livres).find((livre) => !estDUnParent(lu.auteur, livre))
    : undefined;
  return ligneNeuve({
    cle: tranche.cle,
    lu,
    isbn: '',
    livre: null,
    oeuvre: null,
    editions: [],
    etat: deja ? DEJA_CHEZ_TOI : lu.complet ? EN_ATTENTE : NON_RECONNUE,
    dejaId: deja?.id ?? null,
    dejaTitre: deja?.titre ?? null,
    dejaAuteur: deja?.auteurs[0] ?? '',
    muets: [],
    enEnvie: false,
    ...(tranche.enLigne && { luEnLigne: true }),
  });
}

/** Wishes and books that have left home are no reason to pass over a spine. */
export function lignesDesTranches(
  tranches: readonly TrancheDeLaPile[],
  livres: readonly LivrePourLeDoublon[] | null = null,
): LigneDeScan[] {
  // A long list meets a large library: only the books of the same title are worth comparing.
  const parTitre = new Map<string, LivrePourLeDoublon[]>();
  for (const livre of livres ?? livresPourLeDoublon()) {
    if (livre.envie || livre.parti) continue;
    const cle = titreAComparer(livre.titre);
    const memeTitre = parTitre.get(cle);
    if (memeTitre) memeTitre.push(livre);
    else parTitre.set(cle, [livre]);
  }
  return tranches.map((tranche) => ligneDeLaTranche(tranche, parTitre.get(titreAComparer(tranche.titre)) ?? []));
}

/** A line for each spine that has none yet. */
export function lignesDeLaPile(
  lignes: Lignes,
  tranches: readonly TrancheDeLaPile[],
  livres: readonly LivrePourLeDoublon[] | null = null,
): Lignes {
  const cles = new Set(lignes.map(cleDeLaLigne));
  const nouvelles = tranches.filter(({ cle }) => cle !== '' && !cles.has(cle));
  return nouvelles.length === 0 ? lignes : [...lignes, ...lignesDesTranches(nouvelles, livres)];
}

// ---------------------------------------------------------------------------
// What the catalogues answer
// ---------------------------------------------------------------------------

function motsDUnNom(nom: string): string[] {
  return pourChercher(nom)
    .split(' ')
    .filter((mot) => mot.length >= 3);
}

/**
 * After a search without the author: the works of this very title whose author may be the one read, or the one volume that
 * a spine calls by its number or by its own name alone. A subtitle may tell another book: "Sapiens" became a comic.
 */
export function oeuvresDuTitreSeul(
  reponse: ReponseDUnTitre | null,
  { titre, auteur }: TitreEtAuteur,
): ReponseDUnTitre | null {
  const mots = motsDUnNom(auteur);
  if (reponse?.etat !== 'trouve') return null;
  const deLAuteur = reponse.oeuvres.filter(({ auteur: principal, autresNoms = [] }) =>
    [principal, ...autresNoms].flatMap(motsDUnNom).some((mot) => mots.includes(mot)),
  );
  const duTitre = deLAuteur.filter((oeuvre) => estLeLivreNomme(oeuvre.titre, titre));
  const duVolume = deLAuteur.filter((oeuvre) => estLeVolumeNomme(oeuvre.titre, titre));
  const unSeulVolume = new Set(duVolume.map((oeuvre) => titreAComparer(oeuvre.titre))).size === 1;
  const oeuvres = duTitre.length > 0 || !unSeulVolume ? duTitre : duVolume;
  return oeuvres.length > 0 ? { ...reponse, oeuvres } : null;
}

/** "Thorgal" names a series, and none of its albums. */
function nommeUnAlbum(titre: string, lu: string): boolean {
  return !placeDansLaSerie(titre) || estLeLivreNomme(titre, lu) || aPlat(lu).includes(aPlat(titreSansAjout(titre)));
}

/**
 * The works that may be this volume: whichever album of a series came first would enter. Of a row that another volume
 * stands beside (`tome`), they must name this one, or both would be one book.
 */
export function oeuvresDuTome<R extends ReponseDUnTitre>(reponse: R, lu: string, tome: string | undefined): R {
  if (reponse.etat !== 'trouve') return reponse;
  const oeuvres = reponse.oeuvres.filter(({ titre }) => nommeUnAlbum(titre, lu) && (!tome || nommeLeTome(titre, tome)));
  const etat = oeuvres.length > 0 ? 'trouve' : reponse.muets.length > 0 ? 'hors-reseau' : 'inconnu';
  return { ...reponse, oeuvres, etat };
}

/** A work that one catalogue knows by a single edition. */
export function editionDeLOeuvre(oeuvre: OeuvreCandidate): EditionCandidate[] {
  const isbn = isbnTape(oeuvre.isbn);
  const { editeur = '', annee, pages = '', langue = '', couverture, source } = oeuvre;
  return isbn === '' ? [] : [{ isbn, editeur, annee, pages, langue, couverture, source }];
}

/** What becomes of a line once its book is found in the library. */
function livreDejaLa({ id, titre, parti = false }: { id: string; titre: string; parti?: boolean }) {
  return { etat: DEJA_CHEZ_TOI, dejaId: id, dejaTitre: titre, parti } as const;
}

/** A spine may have been misread; a row of a list is what the reader wrote, and enters as it is. */
function ligneSansCatalogue(ligne: LigneDeScan): LigneDeScan {
  if (!ligne.duFichier) return { ...ligne, etat: NON_RECONNUE };
  const { titre, auteur, autresPersonnes = [], editeur = '', collection = '' } = ligne.duFichier;
  const doublon = chercherDoublon({ titre, auteur, autresPersonnes });
  if (doublon.trouve) {
    return { ...ligne, ...livreDejaLa(doublon), dejaAuteur: auteur };
  }
  return {
    ...ligne,
    etat: INCONNU,
    livre: { ...FICHE_VIDE, titre, auteur, autresPersonnes, editeur, collection },
    muets: [],
    completable: true,
    saisi: auteur === '' ? null : { titre, auteur },
    enEnvie: envieDejaLa({ titre, auteur, autresPersonnes }) !== null,
  };
}

/** Open Library writes some authors in their own script only: a list tells how its reader knows them. */
function avecLAuteurDuFichier(livre: FicheCatalogue, { duFichier }: LigneDeScan): FicheCatalogue {
  const auteur = duFichier?.auteur ?? '';
  return auteur === '' || aUneLettreNonLatine(auteur) || !aUneLettreNonLatine(livre.auteur)
    ? livre
    : { ...livre, auteur };
}

/** The line with the book that was found for it; `reponse` is null when nobody answered. */
export function resoudreLaTranche(
  ligne: LigneDeScan,
  reponse: ReponseDUnTitre | null,
  trouvees: readonly EditionCandidate[] | null = null,
): LigneDeScan {
  if (!reponse || reponse.etat === 'hors-reseau') {
    const seule = ligne.duFichier ? ligneSansCatalogue(ligne) : ligne;
    if (seule.etat === DEJA_CHEZ_TOI) return seule;
    return { ...seule, etat: SANS_REPONSE, completable: false, muets: reponse?.muets ?? [] };
  }
  const [oeuvre] = reponse.oeuvres;
  if (reponse.etat !== 'trouve' || !oeuvre) return ligneSansCatalogue(ligne);

  const editions = trouvees?.length ? trouvees : editionDeLOeuvre(oeuvre);
  const livre = avecLAuteurDuFichier(
    fusionner(oeuvre, editionAProposer(editions, [], ligne.lu), ligne.lu ?? {}),
    ligne,
  );
  const [titre, auteur, isbn] = [net(livre.titre), net(livre.auteur), net(livre.isbn)];
  const cherche = { isbn, titre, auteur, autresPersonnes: livre.autresPersonnes };
  const doublon = chercherDoublon(cherche);
  const trouvee = { cle: ligne.cle, lu: ligne.lu, oeuvre, editions, livre, isbn, muets: [], fusionnee: false };
  if (doublon.trouve) {
    return ligneNeuve({ ...trouvee, ...livreDejaLa(doublon), dejaAuteur: auteur, enEnvie: false });
  }
  return ligneNeuve({
    ...trouvee,
    etat: titre && auteur ? RETENU : INCOMPLET,
    dejaId: null,
    dejaTitre: null,
    dejaAuteur: '',
    enEnvie: titre !== '' && envieDejaLa(cherche) !== null,
  });
}

/** Lines never change, and this is asked of a whole list after each answer. */
const identites = new WeakMap<LigneDeScan, string>();

/** What tells two lines of one book; empty while a line has no book. */
function identiteDeLaLigne(ligne: LigneDeScan): string {
  const connue = identites.get(ligne);
  if (connue !== undefined) return connue;
  const { etat, dejaId, livre } = ligne;
  const titre = etat === RETENU || etat === INCOMPLET ? titreAComparer(livre?.titre) : '';
  const auteur = `${nomDeFamilleAComparer(livre?.auteur)} ${initialeAComparer(livre?.auteur)}`;
  const oeuvre = titre && `oeuvre:${titre}|${auteur}`;
  const identite = etat === DEJA_CHEZ_TOI && dejaId ? `moi:${dejaId}` : oeuvre;
  identites.set(ligne, identite);
  return identite;
}

/** The earliest line of a book stays, whichever was answered first. */
export function fusionnerLesLignes(lignes: Lignes): Lignes {
  const premieres = new Map<string, string>();
  const cleParSerie = clesParSerie();
  return changerLesLignes(lignes, (ligne) => {
    if (!estUneLigneDePhoto(ligne) || ligne.fusionnee) return ligne;
    const commune = identiteDeLaLigne(ligne);
    const identite = ligne.etat === DEJA_CHEZ_TOI ? commune : cleParSerie(commune, ligne.livre?.titre);
    const premiere = premieres.get(identite);
    if (premiere !== undefined) return { ...ligne, fusionnee: true, fusionneeDans: premiere };
    if (identite !== '') premieres.set(identite, cleDeLaLigne(ligne));
    return ligne;
  });
}

/** Only a line that still waits takes the answer. */
export function recevoirLaRecherche(
  lignes: Lignes,
  cle: string,
  { reponse, editions = null }: { reponse: ReponseDUnTitre | null; editions?: readonly EditionCandidate[] | null },
): Lignes {
  return fusionnerLesLignes(
    changerCetteLigne(lignes, cle, (ligne) =>
      ligne.etat === EN_ATTENTE ? { ...resoudreLaTranche(ligne, reponse, editions), ...dejaDecide(ligne) } : ligne,
    ),
  );
}

// ---------------------------------------------------------------------------
// What the reader decides
// ---------------------------------------------------------------------------

export function changerLEdition(lignes: Lignes, cle: string, edition: EditionCandidate): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) => {
    if (!ligne.oeuvre || !prendUnStatut(ligne)) return ligne;
    const livre = avecLAuteurDuFichier(fusionner(ligne.oeuvre, edition, ligne.lu ?? {}), ligne);
    const isbn = net(edition.isbn);
    return { ...ligne, livre, isbn, enEnvie: envieDejaLa({ ...livre, isbn }) !== null };
  });
}

/** Changes an unrecognised spine, as long as it is on screen. */
function changerLaTranche(lignes: Lignes, cle: string, changer: (ligne: LigneDeScan) => LigneDeScan): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) =>
    ligne.etat === NON_RECONNUE && !ligne.retiree && !ligne.ignoree ? changer(ligne) : ligne,
  );
}

export function choisirLOeuvreDeLaTranche(
  lignes: Lignes,
  cle: string,
  { oeuvre, editions = null }: { oeuvre: OeuvreCandidate | null; editions?: readonly EditionCandidate[] | null },
): Lignes {
  if (!oeuvre) return lignes;
  const reponse: ReponseDUnTitre = { etat: 'trouve', oeuvres: [oeuvre], muets: [] };
  return fusionnerLesLignes(changerLaTranche(lignes, cle, (ligne) => resoudreLaTranche(ligne, reponse, editions)));
}

/** Nothing changes for a number that isn't one: the form has told the reader. */
export function saisirLaTranche(
  lignes: Lignes,
  cle: string,
  { isbn: numero = '', ...saisie }: TitreEtAuteur & { isbn?: string },
): Lignes {
  const isbn = isbnTape(numero);
  if (!saisieComplete(saisie) || (net(numero) !== '' && isbn === '')) return lignes;
  const saisi = { titre: net(saisie.titre), auteur: net(saisie.auteur) };
  return changerLaTranche(lignes, cle, (ligne) => {
    const doublon = chercherDoublon({ isbn, ...saisi });
    if (doublon.trouve) {
      return { ...ligne, ...livreDejaLa(doublon), dejaAuteur: saisi.auteur, completable: false };
    }
    const enEnvie = envieDejaLa({ isbn, ...saisi }) !== null;
    return { ...ligne, etat: INCONNU, livre: null, isbn, saisi, completable: true, enEnvie };
  });
}

export function ignorerLaTranche(lignes: Lignes, cle: string): Lignes {
  return changerLaTranche(lignes, cle, (ligne) => ({ ...ligne, ignoree: true, retiree: true }));
}

/** How a search made outside the summary ended: the book was added there, or is one of the library. */
export function traiterHorsDuBilan(
  lignes: Lignes,
  cle: string,
  { entre = false, dejaId = null }: { entre?: boolean; dejaId?: string | null },
): Lignes {
  return changerCetteLigne(lignes, cle, (ligne) => {
    if (entre) return { ...ligne, retiree: true, ecartee: true };
    if (!dejaId) return ligne;
    const parti = ceQueJAiDuLivre(dejaId)?.parti ?? false;
    return { ...ligne, ...livreDejaLa({ id: dejaId, titre: ligne.lu?.titre ?? '', parti }) };
  });
}
