/** What a reader feels like tonight. Each list is in the order of its question's options. */
export interface ReponsesDeLaFiche {
  envie: string[];
  longueur: string | null;
  ou: string[];
  sans: string[];
  /** A book taken as a model. */
  livreId: string | null;
}

/** Where the questions start: from answers already given, on one of the cards. */
export interface DepartDeLaFiche {
  reponses?: ReponsesDeLaFiche;
  carte?: string;
}

export type CleDeQuestion = Exclude<keyof ReponsesDeLaFiche, 'livreId'>;

export interface QuestionDeLaFiche {
  cle: CleDeQuestion;
  question: string;
  /** How many answers it takes. */
  choix: 'un' | 'plusieurs';
  /** The option that goes with no other. */
  efface?: string;
  options: readonly { cle: string; libelle: string }[];
}

export const QUESTIONS_DE_LA_FICHE: readonly QuestionDeLaFiche[] = [
  {
    cle: 'envie',
    question: 'Ce soir, tu as envie de…',
    choix: 'plusieurs',
    options: [
      { cle: 'leger', libelle: 'Léger' },
      { cle: 'dense', libelle: 'Dense' },
      { cle: 'depaysant', libelle: 'Dépaysant' },
      { cle: 'drole', libelle: 'Drôle' },
      { cle: 'bouleversant', libelle: 'Bouleversant' },
    ],
  },
  {
    cle: 'longueur',
    question: 'Plutôt…',
    choix: 'un',
    options: [
      { cle: 'court', libelle: 'Court' },
      { cle: 'moyen', libelle: 'Moyen' },
      { cle: 'long', libelle: 'Long' },
    ],
  },
  {
    cle: 'ou',
    question: 'D’où ?',
    choix: 'plusieurs',
    efface: 'peuImporte',
    options: [
      { cle: 'peuImporte', libelle: 'Peu importe' },
      { cle: 'afrique', libelle: 'Afrique' },
      { cle: 'ameriques', libelle: 'Amériques' },
      { cle: 'asie', libelle: 'Asie' },
      { cle: 'europe', libelle: 'Europe' },
      { cle: 'moyenOrient', libelle: 'Moyen-Orient' },
    ],
  },
  {
    cle: 'sans',
    question: 'Sans…',
    choix: 'plusieurs',
    options: [
      { cle: 'sombre', libelle: 'Trop sombre' },
      { cle: 'romance', libelle: 'Romance' },
      { cle: 'fantastique', libelle: 'Fantastique' },
    ],
  },
];

/** @public */
export const REPONSES_VIDES: Readonly<ReponsesDeLaFiche> = Object.freeze({
  envie: [],
  longueur: null,
  ou: [],
  sans: [],
  livreId: null,
});

function reponseDeLaQuestion({ choix, efface, options }: QuestionDeLaFiche, valeur: unknown): string[] | string | null {
  const cles = options.map((option) => option.cle);
  if (choix === 'un') return cles.find((cle) => cle === valeur) ?? null;
  const choisies = Array.isArray(valeur) ? cles.filter((cle) => valeur.includes(cle)) : [];
  return efface && choisies.includes(efface) ? [efface] : choisies;
}

/** Answers from anywhere, without what no question asks. */
export function reponsesDeLaFiche(valeur: unknown): ReponsesDeLaFiche {
  const donnees = (typeof valeur === 'object' && valeur !== null ? valeur : {}) as Partial<Record<string, unknown>>;
  const { livreId } = donnees;
  return {
    ...(Object.fromEntries(
      QUESTIONS_DE_LA_FICHE.map((question) => [question.cle, reponseDeLaQuestion(question, donnees[question.cle])]),
    ) as Pick<ReponsesDeLaFiche, CleDeQuestion>),
    livreId: typeof livreId === 'string' && livreId.trim() !== '' ? livreId : null,
  };
}

/** The answers after a touch on an option: it comes, or it goes. */
export function toucherUneReponse(reponses: unknown, question: string, option: string): ReponsesDeLaFiche {
  const avant = reponsesDeLaFiche(reponses);
  const touchee = QUESTIONS_DE_LA_FICHE.find(({ cle }) => cle === question);
  if (!touchee?.options.some(({ cle }) => cle === option)) return avant;

  const actuelle = avant[touchee.cle];
  if (!Array.isArray(actuelle)) return { ...avant, [touchee.cle]: actuelle === option ? null : option };
  const autres = actuelle.filter((cle) => cle !== option && cle !== touchee.efface);
  return reponsesDeLaFiche({ ...avant, [touchee.cle]: actuelle.includes(option) ? autres : [...autres, option] });
}
