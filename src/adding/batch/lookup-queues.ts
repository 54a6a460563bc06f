import { BILAN_DES_PHOTOS } from '../../design/layout/add-and-scan';
import { chercherEditionsDeLOeuvre, chercherParIsbn, chercherParTitre } from '../../online/catalogues/lookups';
import { type CodesEnNombre, ouvrirLesCodesEnNombre } from '../../online/catalogues/many-codes';
import { suivreLaPortee } from '../../online/catalogues/reach';
import { rechercheDeLaLecture, rechercheDuTitreSeul } from '../../online/rules/relay-answers';
import { changerLesLignes, cleDeLaLigne, estUneLigneDePhoto, type LigneDeScan, type Lignes } from '../rules/batch-line';
import { recevoirLaReponse } from './barcode-lines';
import { type Changement, ouvrirUneFile, type Recherche } from './patient-queue';
import {
  fusionnerLesLignes,
  oeuvresDuTitreSeul,
  oeuvresDuTome,
  type ReponseDUnTitre,
  recevoirLaRecherche,
} from './spine-lines';

const ENTRE_DEUX_CHANGEMENTS = 300; // ms

/**
 * Gives the first answer at once, and those that follow it closely together: each change goes through the whole list,
 * which may have thousands of lines, and draws it again.
 */
function reunirLesReponses(changer: (changement: Changement) => void) {
  let recues = new Map<string, Changement>();
  let pause: ReturnType<typeof setTimeout> | undefined;

  function donner(): void {
    pause = undefined;
    if (recues.size === 0) return;
    const reponses = recues;
    recues = new Map();
    pause = setTimeout(donner, ENTRE_DEUX_CHANGEMENTS);
    changer((lignes) =>
      fusionnerLesLignes(changerLesLignes(lignes, (ligne) => reponses.get(cleDeLaLigne(ligne))?.([ligne])[0] ?? ligne)),
    );
  }

  return {
    recevoir(cle: string, changement: Changement): void {
      recues.set(cle, changement);
      if (pause === undefined) donner();
    },
    fermer: () => clearTimeout(pause),
  };
}

/** Whatever goes wrong counts as a silent catalogue: the reader may ask again. */
async function ouRien<T>(reponse: Promise<T>): Promise<T | null> {
  try {
    return await reponse;
  } catch {
    return null;
  }
}

function estUnSilence(reponse: { etat: string } | null | undefined): boolean {
  return !reponse || reponse.etat === 'hors-reseau';
}

function codeSansReponse({ isbn }: LigneDeScan): Changement {
  return (lignes) => recevoirLaReponse(lignes, isbn, null);
}

async function chercherLeCode({ isbn }: LigneDeScan, chezOpenLibrary: CodesEnNombre['chercher']): Promise<Recherche> {
  const reponse = await ouRien(chercherParIsbn(isbn, { chezOpenLibrary }));
  return { changement: (lignes) => recevoirLaReponse(lignes, isbn, reponse), muette: estUnSilence(reponse) };
}

/** With the author first; then without, since a catalogue may write the name in another way. */
async function chercherLeTitre(lu: NonNullable<LigneDeScan['lu']>, tome: string | undefined) {
  const reponse = oeuvresDuTome(await chercherParTitre(rechercheDeLaLecture(lu)), lu.titre, tome);
  const titreSeul = reponse.etat === 'trouve' ? '' : rechercheDuTitreSeul(lu);
  const seconde = titreSeul === '' ? null : await chercherParTitre(titreSeul);
  const muette: ReponseDUnTitre | null = seconde?.muets.length
    ? { ...seconde, etat: 'hors-reseau', oeuvres: [] }
    : null;
  const retenue = oeuvresDuTitreSeul(seconde, lu) ?? muette ?? reponse;
  const [oeuvre] = retenue.oeuvres;
  const trouvees = oeuvre?.cles.length ? await chercherEditionsDeLOeuvre(oeuvre.cles) : null;
  return { reponse: retenue, editions: trouvees?.editions, sansEditions: trouvees?.etat === 'hors-reseau' };
}

function trancheSansReponse(ligne: LigneDeScan): Changement {
  return (lignes) => recevoirLaRecherche(lignes, cleDeLaLigne(ligne), { reponse: null });
}

async function chercherLaTranche(ligne: LigneDeScan): Promise<Recherche> {
  const trouvee = await ouRien(chercherLeTitre(ligne.lu!, ligne.duFichier?.tome));
  if (!trouvee) return { changement: trancheSansReponse(ligne), muette: true };
  return {
    changement: (lignes) => recevoirLaRecherche(lignes, cleDeLaLigne(ligne), trouvee),
    // Without its editions, a book has neither number nor publisher.
    muette: estUnSilence(trouvee.reponse) || trouvee.sansEditions,
  };
}

export interface RecherchesDuBilan {
  /** To be called with each new state of the list: what waits and wasn't asked for joins its queue. */
  suivre: (lignes: Lignes) => void;
  /** Answers that come later are dropped. */
  fermer: () => void;
}

/** As many requests as a phone sends to one site at the same time. */
const CODES_D_UNE_LISTE = 5;

interface OptionsDesRecherches {
  uneListe?: boolean;
  /** Told when a list waits for the phone to have a network again, and when it has one. */
  onSansReseau?: (sansReseau: boolean) => void;
}

/**
 * Two queues side by side, one for codes and one for titles. `changer` takes changes to make to the
 * latest list. An imported list (`uneListe`) asks for a few codes at once, and is patient. The codes that a reader has
 * scanned all leave together.
 */
export function ouvrirLesRecherches(
  changer: (changement: Changement) => void,
  { uneListe = false, onSansReseau = () => {} }: OptionsDesRecherches = {},
): RecherchesDuBilan {
  const reponses = reunirLesReponses(changer);
  const { recevoir } = reponses;
  const enNombre = ouvrirLesCodesEnNombre({ insister: uneListe });
  const portee = uneListe
    ? suivreLaPortee(({ ouverte, sansReseau }) => {
        onSansReseau(sansReseau);
        if (ouverte) for (const file of [codes, titres]) file.reprendre();
      })
    : undefined;

  /** Open Library is asked for the codes of a whole list before their turn comes at the BnF. */
  const demandes = new Map<string, ReturnType<CodesEnNombre['chercher']>>();
  function demander({ isbn }: LigneDeScan): void {
    if (demandes.has(isbn)) return;
    const reponse = enNombre.chercher(isbn);
    demandes.set(isbn, reponse);
    void reponse.then(({ etat }) => {
      if (etat === 'hors-reseau') demandes.delete(isbn);
    });
  }

  const codes = ouvrirUneFile({
    enMemeTemps: uneListe ? CODES_D_UNE_LISTE : Number.POSITIVE_INFINITY,
    chercher: (ligne) => chercherLeCode(ligne, async (isbn) => demandes.get(isbn) ?? { etat: 'hors-reseau' }),
    sansReponse: codeSansReponse,
    annoncer: (lignes) => lignes.forEach(demander),
    ...{ recevoir, portee },
  });
  const titres = ouvrirUneFile({
    enMemeTemps: BILAN_DES_PHOTOS.recherchesEnMemeTemps,
    chercher: chercherLaTranche,
    sansReponse: trancheSansReponse,
    ...{ recevoir, portee },
  });
  return {
    suivre(lignes) {
      codes.suivre(lignes.filter((ligne) => !estUneLigneDePhoto(ligne)));
      titres.suivre(lignes.filter(estUneLigneDePhoto));
    },
    fermer() {
      portee?.fermer();
      enNombre.fermer();
      codes.fermer();
      titres.fermer();
      reponses.fermer();
    },
  };
}
