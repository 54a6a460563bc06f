import { BILAN_DES_PHOTOS } from '../../design/layout/add-and-scan';
import { rechercheDeLaLecture, rechercheDuTitreSeul } from '../../shell/rules/relay-answers';
import { chercherEditionsDeLOeuvre, chercherParIsbn, chercherParTitre } from '../catalogues/lookups';
import {
  changerLesLignes,
  cleDeLaLigne,
  EN_ATTENTE,
  estUneLigneDePhoto,
  type LigneDeScan,
  type Lignes,
} from '../rules/batch-line';
import { recevoirLaReponse } from './barcode-lines';
import { fusionnerLesLignes, oeuvresDuTitreSeul, oeuvresDuTome, recevoirLaRecherche } from './spine-lines';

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

/** Asks the catalogues for lines, a few at a time. */
function creerUneFile(
  enMemeTemps: number,
  chercher: (ligne: LigneDeScan) => Promise<Changement>,
  recevoir: (cle: string, changement: Changement) => void,
) {
  /** Lines asked about, until the list shows that they no longer wait: an answer reaches the screen a little late. */
  const demandees = new Set<string>();
  const file: LigneDeScan[] = [];
  let enCours = 0;
  let fermee = false;

  async function traiter(ligne: LigneDeScan): Promise<void> {
    enCours += 1;
    const changement = await chercher(ligne);
    enCours -= 1;
    if (fermee) return;
    recevoir(cleDeLaLigne(ligne), changement);
    avancer();
  }

  function avancer(): void {
    while (!fermee && enCours < enMemeTemps && file.length > 0) void traiter(file.shift()!);
  }

  return {
    suivre(lignes: Lignes): void {
      for (const ligne of lignes) {
        const cle = cleDeLaLigne(ligne);
        if (ligne.etat !== EN_ATTENTE) demandees.delete(cle);
        else if (cle !== '' && !demandees.has(cle)) {
          demandees.add(cle);
          file.push(ligne);
        }
      }
      avancer();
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

async function chercherLeCode({ isbn }: LigneDeScan): Promise<Changement> {
  const reponse = await ouRien(chercherParIsbn(isbn));
  return (lignes) => recevoirLaReponse(lignes, isbn, reponse);
}

/** With the author first; then without, since a catalogue may write the name in another way. */
async function chercherLeTitre(lu: NonNullable<LigneDeScan['lu']>, tome: string | undefined) {
  const reponse = oeuvresDuTome(await chercherParTitre(rechercheDeLaLecture(lu)), tome);
  const titreSeul = reponse.etat === 'trouve' ? '' : rechercheDuTitreSeul(lu);
  const parLeTitre = titreSeul === '' ? null : oeuvresDuTitreSeul(await chercherParTitre(titreSeul), lu);
  const retenue = parLeTitre ?? reponse;
  const [oeuvre] = retenue.oeuvres;
  const editions = oeuvre?.cles.length ? (await chercherEditionsDeLOeuvre(oeuvre.cles)).editions : null;
  return { reponse: retenue, editions };
}

async function chercherLaTranche(ligne: LigneDeScan): Promise<Changement> {
  const trouvee = await ouRien(chercherLeTitre(ligne.lu!, ligne.duFichier?.tome));
  return (lignes) => recevoirLaRecherche(lignes, cleDeLaLigne(ligne), trouvee ?? { reponse: null });
}

export interface RecherchesDuBilan {
  /** To be called with each new state of the list: what waits and wasn't asked for joins its queue. */
  suivre: (lignes: Lignes) => void;
  /** Answers that come later are dropped. */
  fermer: () => void;
}

/**
 * Two queues side by side, one for codes and one for titles. `changer` takes changes to make to the
 * latest list. A long list of codes asks for a few at once; those that a reader has scanned all leave together.
 */
export function ouvrirLesRecherches(
  changer: (changement: Changement) => void,
  { codesEnMemeTemps = Number.POSITIVE_INFINITY }: { codesEnMemeTemps?: number } = {},
): RecherchesDuBilan {
  const reponses = reunirLesReponses(changer);
  const codes = creerUneFile(codesEnMemeTemps, chercherLeCode, reponses.recevoir);
  const titres = creerUneFile(BILAN_DES_PHOTOS.recherchesEnMemeTemps, chercherLaTranche, reponses.recevoir);
  return {
    suivre(lignes) {
      codes.suivre(lignes.filter((ligne) => !estUneLigneDePhoto(ligne)));
      titres.suivre(lignes.filter(estUneLigneDePhoto));
    },
    fermer() {
      codes.fermer();
      titres.fermer();
      reponses.fermer();
    },
  };
}
