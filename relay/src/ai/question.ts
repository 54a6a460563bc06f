import type { z } from 'zod';

export interface Question {
  porte: string;
  /** Ours alone: of what a phone sent, only numbers of books ever stand in it. */
  consigne: string;
  /** A JPEG in base 64, or the reader's data as JSON. */
  sujet: { photo: string } | { donnees: string };
  /** The shape of the answer. */
  schema: z.ZodType;
  /** In milliseconds. */
  delai: number;
}

/** The answer is as the AI gave it, unchecked. A service that fails, or is too slow, rejects. */
export type InterrogerLIA = (question: Question) => Promise<{ reponse: unknown } | { refus: true }>;
