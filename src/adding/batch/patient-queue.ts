import type { Portee } from '../../online/catalogues/reach';

export interface Issue {
  /** A catalogue didn't answer: to ask again may tell more. */
  muette: boolean;
  /** Hands over what was learnt. */
  recevoir: () => void;
}

/** When a patient queue asks again for what nobody answered about, once it has asked for all. */
const PAUSES = [5000, 20_000, 60_000]; // ms

/** How long after the last answer a patient queue gives up. */
const PATIENCE = 120_000; // ms

interface Options<Q> {
  enMemeTemps: number;
  demander: (question: Q) => Promise<Issue>;
  /** Told of questions before their turn comes, and again when it comes later than thought. */
  annoncer?: (questions: readonly Q[]) => void;
  /** Makes the queue patient: it waits for the catalogues to be in reach, and asks again by itself. */
  portee?: Portee;
  /** For what a patient queue gives up before its turn. */
  renoncer?: (question: Q) => void;
  /** Nothing is left to ask. */
  onVide?: () => void;
}

export interface File<Q> {
  ajouter: (questions: readonly Q[]) => void;
  /** The catalogues are in reach again. */
  reprendre: () => void;
  fermer: () => void;
}

/** Asks the catalogues many things, a few at a time. */
export function ouvrirUneFile<Q>({
  enMemeTemps,
  demander,
  annoncer = () => {},
  portee,
  renoncer = () => {},
  onVide = () => {},
}: Options<Q>): File<Q> {
  const file: Q[] = [];
  /** What met with silence, to be asked again. */
  const muettes: { question: Q; recevoir: () => void }[] = [];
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

  function compterLeSilence(): void {
    muetDepuis ??= Date.now();
    const toutEstDemande = file.length === 0 && enCours === 0;
    if (Date.now() - muetDepuis < PATIENCE && !(toutEstDemande && tour >= PAUSES.length)) return;
    for (const { recevoir } of muettes.splice(0)) recevoir();
    file.splice(0).forEach(renoncer);
  }

  function redemander(): void {
    clearTimeout(pause);
    pause = undefined;
    if (portee?.ouverte() === false) return;
    const questions = muettes.splice(0).map(({ question }) => question);
    annoncer(questions);
    file.push(...questions);
    avancer();
  }

  async function traiter(question: Q): Promise<void> {
    enCours += 1;
    const { muette, recevoir } = await demander(question);
    const horsDePortee = muette && portee !== undefined && !(await portee.verifier());
    enCours -= 1;
    if (fermee) return;
    if (!muette) compterDeNouveau();
    if (muette && portee) muettes.push({ question, recevoir });
    else recevoir();
    if (muette && portee && !horsDePortee) compterLeSilence();
    avancer();
  }

  function avancer(): void {
    if (fermee || portee?.ouverte() === false) return;
    while (enCours < enMemeTemps && file.length > 0) void traiter(file.shift()!);
    if (enCours > 0 || pause !== undefined) return;
    if (muettes.length === 0) {
      onVide();
      return;
    }
    pause = setTimeout(redemander, PAUSES[tour]);
    tour += 1;
  }

  return {
    ajouter(questions) {
      compterDeNouveau();
      annoncer(questions);
      file.push(...questions);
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
