import type { Portee } from '../../online/catalogues/reach';
import { cleDeLaLigne, EN_ATTENTE, type LigneDeScan, type Lignes } from '../rules/batch-line';

export type Changement = (lignes: Lignes) => Lignes;

export interface Recherche {
  changement: Changement;
  /** A catalogue didn't answer: to ask again may tell more. */
  muette: boolean;
}

/** When a list asks again for the lines that nobody answered about, once it has asked for all. */
const PAUSES_D_UNE_LISTE = [5000, 20_000, 60_000]; // ms

/** How long after the last answer the reader is told that the catalogues stay silent. */
const PATIENCE_D_UNE_LISTE = 120_000; // ms

interface Options {
  enMemeTemps: number;
  chercher: (ligne: LigneDeScan) => Promise<Recherche>;
  /** What the line is when nobody answers. */
  sansReponse: (ligne: LigneDeScan) => Changement;
  recevoir: (cle: string, changement: Changement) => void;
  /** Told of lines before their turn comes, and again when their turn comes later than thought. */
  annoncer?: (lignes: Lignes) => void;
  /**
   * For a list, which is too long to be tried again line by line: it waits for the catalogues to be in reach, and asks
   * again by itself.
   */
  portee?: Portee;
}

export interface File {
  /** To be called with each new state of the list: what waits and wasn't asked for joins the queue. */
  suivre: (lignes: Lignes) => void;
  /** The catalogues are in reach again. */
  reprendre: () => void;
  fermer: () => void;
}

/** Asks the catalogues for lines, a few at a time. */
export function ouvrirUneFile({
  enMemeTemps,
  chercher,
  sansReponse,
  recevoir,
  annoncer = () => {},
  portee,
}: Options): File {
  /** Lines asked about, until the list shows that they no longer wait: an answer reaches the screen a little late. */
  const demandees = new Set<string>();
  const file: LigneDeScan[] = [];
  /** Those that met with silence, to be asked for again. */
  const muettes: { ligne: LigneDeScan; changement: Changement }[] = [];
  let enCours = 0;
  let fermee = false;

  // Both are counted anew after any answer: a train goes through more than one tunnel.
  let muetDepuis: number | null = null;
  let tour = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function compterDeNouveau(): void {
    muetDepuis = null;
    tour = 0;
  }

  function ajouter(lignes: Lignes): void {
    if (lignes.length === 0) return;
    annoncer(lignes);
    file.push(...lignes);
  }

  function redemander(): void {
    clearTimeout(pause);
    pause = undefined;
    if (portee?.ouverte() === false) return;
    ajouter(muettes.splice(0).map(({ ligne }) => ligne));
    avancer();
  }

  /** The reader is told of all that still waits, and may ask for it again. */
  function renoncer(): void {
    const restent = file.splice(0).map((ligne) => ({ ligne, changement: sansReponse(ligne) }));
    for (const { ligne, changement } of [...muettes.splice(0), ...restent]) recevoir(cleDeLaLigne(ligne), changement);
  }

  function compterLeSilence(): void {
    muetDepuis ??= Date.now();
    const toutEstDemande = file.length === 0 && enCours === 0;
    const patience = Date.now() - muetDepuis < PATIENCE_D_UNE_LISTE;
    if (!patience || (toutEstDemande && tour >= PAUSES_D_UNE_LISTE.length)) renoncer();
  }

  async function traiter(ligne: LigneDeScan): Promise<void> {
    enCours += 1;
    const { changement, muette } = await chercher(ligne);
    const horsDePortee = muette && portee !== undefined && !(await portee.verifier());
    enCours -= 1;
    if (fermee) return;
    if (!muette) compterDeNouveau();
    if (muette && portee) muettes.push({ ligne, changement });
    else recevoir(cleDeLaLigne(ligne), changement);
    if (muette && portee && !horsDePortee) compterLeSilence();
    avancer();
  }

  function avancer(): void {
    if (fermee || portee?.ouverte() === false) return;
    while (enCours < enMemeTemps && file.length > 0) void traiter(file.shift()!);
    if (enCours > 0 || muettes.length === 0 || pause !== undefined) return;
    pause = setTimeout(redemander, PAUSES_D_UNE_LISTE[tour]);
    tour += 1;
  }

  return {
    suivre(lignes) {
      const nouvelles: LigneDeScan[] = [];
      for (const ligne of lignes) {
        const cle = cleDeLaLigne(ligne);
        if (ligne.etat !== EN_ATTENTE) demandees.delete(cle);
        else if (cle !== '' && !demandees.has(cle)) {
          demandees.add(cle);
          nouvelles.push(ligne);
        }
      }
      if (nouvelles.length === 0) return;
      compterDeNouveau();
      ajouter(nouvelles);
      avancer();
    },
    reprendre() {
      compterDeNouveau();
      annoncer(file);
      redemander();
    },
    fermer() {
      fermee = true;
      clearTimeout(pause);
    },
  };
}
