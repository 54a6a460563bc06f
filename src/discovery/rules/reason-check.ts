/** A book of the library that the AI proposes to read next. */
export interface ProchaineLecture {
  livreId: string;
  /** Its reason, or null when the library doesn't bear it out. */
  pourquoi: string | null;
}

/** A book that the AI names and the reader doesn't have. No catalogue has confirmed it yet. */
export interface DecouverteRendue {
  titre: string;
  auteur: string;
  titreOriginal: string;
  /** The book of the library it starts from. */
  livreId: string | null;
  lien: string | null;
  court: string | null;
  /** Numbers, from 1, of traits of the reader's universe. */
  traits?: number[];
  pourToi?: string | null;
  naissance?: number;
  pays?: string;
}
