import { BILAN_DES_PHOTOS } from '../../design/layout/add-and-scan';
import { chercherEditionsDeLOeuvre, chercherParIsbn, chercherParTitre } from '../../online/catalogues/lookups';
import { type CodesEnNombre, ouvrirLesCodesEnNombre } from '../../online/catalogues/many-codes';
import { rechercheDeLaLecture, rechercheDuTitreSeul } from '../../online/rules/relay-answers';
import {
  changerLesLignes,
  cleDeLaLigne,
  EN_ATTENTE,
  estUneLigneDePhoto,
  type LigneDeScan,
  type Lignes,
} from '../rules/batch-line';
import { recevoirLaReponse } from './barcode-lines';
import {
  fusionnerLesLignes,
  oeuvresDuTitreSeul,
  oeuvresDuTome,
  type ReponseDUnTitre,
  recevoirLaRecherche,
} from './spine-lines';

type Changement = (lignes: Lignes) => Lignes;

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

/** When a list asks again for the lines that nobody answered about, once it has asked for all. */
const PAUSES_D_UNE_LISTE = [5000, 20_000, 60_000]; // ms

/** With catalogues that stay silent, the reader is told by then. */
const PATIENCE_D_UNE_LISTE = 120_000; // ms

/** The lines of a list that met with silence, to be asked for again without the reader. */
function remettreAPlusTard() {
  const muettes: LigneDeScan[] = [];
  let depuis: number | null = null;
  let tour = 0;
  return {
    /** False when it is time to tell the reader. */
    garder(ligne: LigneDeScan): boolean {
      depuis ??= Date.now();
      if (tour >= PAUSES_D_UNE_LISTE.length || Date.now() - depuis > PATIENCE_D_UNE_LISTE) return false;
      muettes.push(ligne);
      return true;
    },
    async reprendre(): Promise<LigneDeScan[]> {
      const lignes = muettes.splice(0);
      const pause = PAUSES_D_UNE_LISTE[tour];
      if (lignes.length > 0) {
        tour += 1;
        await new Promise((suite) => setTimeout(suite, pause));
      }
      return lignes;
    },
  };
}

interface Recherche {
  changement: Changement;
  muette: boolean;
}

/** Asks the catalogues for lines, a few at a time. */
function creerUneFile(
  enMemeTemps: number,
  chercher: (ligne: LigneDeScan) => Promise<Recherche>,
  recevoir: (cle: string, changement: Changement) => void,
  { patiente, annoncer = () => {} }: { patiente: boolean; annoncer?: (lignes: Lignes) => void },
) {
  /** Lines asked about, until the list shows that they no longer wait: an answer reaches the screen a little late. */
  const demandees = new Set<string>();
  const file: LigneDeScan[] = [];
  const plusTard = remettreAPlusTard();
  let enCours = 0;
  let fermee = false;

  async function traiter(ligne: LigneDeScan): Promise<void> {
    enCours += 1;
    const { changement, muette } = await chercher(ligne);
    enCours -= 1;
    if (fermee) return;
    if (!(patiente && muette && plusTard.garder(ligne))) recevoir(cleDeLaLigne(ligne), changement);
    avancer();
    if (enCours === 0) ajouter(await plusTard.reprendre());
  }

  function ajouter(lignes: Lignes): void {
    if (fermee || lignes.length === 0) return;
    annoncer(lignes);
    file.push(...lignes);
    avancer();
  }

  function avancer(): void {
    while (!fermee && enCours < enMemeTemps && file.length > 0) void traiter(file.shift()!);
  }

  return {
    suivre(lignes: Lignes): void {
      const nouvelles: LigneDeScan[] = [];
      for (const ligne of lignes) {
        const cle = cleDeLaLigne(ligne);
        if (ligne.etat !== EN_ATTENTE) demandees.delete(cle);
        else if (cle !== '' && !demandees.has(cle)) {
          demandees.add(cle);
          nouvelles.push(ligne);
        }
      }
      ajouter(nouvelles);
    },
    fermer(): void {
      fermee = true;
    },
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
  const editions = oeuvre?.cles.length ? (await chercherEditionsDeLOeuvre(oeuvre.cles)).editions : null;
  return { reponse: retenue, editions };
}

async function chercherLaTranche(ligne: LigneDeScan): Promise<Recherche> {
  const trouvee = await ouRien(chercherLeTitre(ligne.lu!, ligne.duFichier?.tome));
  return {
    changement: (lignes) => recevoirLaRecherche(lignes, cleDeLaLigne(ligne), trouvee ?? { reponse: null }),
    muette: estUnSilence(trouvee?.reponse),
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

/**
 * Two queues side by side, one for codes and one for titles. `changer` takes changes to make to the
 * latest list. An imported list (`uneListe`) asks for a few codes at once, and again for those that met with silence:
 * it is too long to be tried again line by line. The codes that a reader has scanned all leave together.
 */
export function ouvrirLesRecherches(
  changer: (changement: Changement) => void,
  { uneListe = false }: { uneListe?: boolean } = {},
): RecherchesDuBilan {
  const reponses = reunirLesReponses(changer);
  const enNombre = ouvrirLesCodesEnNombre();
  /** Open Library is asked for the codes of a whole list before their turn comes at the BnF. */
  const demandes = new Map<string, ReturnType<CodesEnNombre['chercher']>>();
  const codes = creerUneFile(
    uneListe ? CODES_D_UNE_LISTE : Number.POSITIVE_INFINITY,
    (ligne) => chercherLeCode(ligne, (isbn) => demandes.get(isbn)!),
    reponses.recevoir,
    {
      patiente: uneListe,
      annoncer(lignes) {
        for (const { isbn } of lignes) demandes.set(isbn, enNombre.chercher(isbn));
      },
    },
  );
  const titres = creerUneFile(BILAN_DES_PHOTOS.recherchesEnMemeTemps, chercherLaTranche, reponses.recevoir, {
    patiente: uneListe,
  });
  return {
    suivre(lignes) {
      codes.suivre(lignes.filter((ligne) => !estUneLigneDePhoto(ligne)));
      titres.suivre(lignes.filter(estUneLigneDePhoto));
    },
    fermer() {
      enNombre.fermer();
      codes.fermer();
      titres.fermer();
      reponses.fermer();
    },
  };
}
