import { isbnsChezOpenLibrary, type LivreDUnCatalogue } from './open-library';

const CODES_D_UNE_DEMANDE = 50;

export interface CodesEnNombre {
  chercher: (isbn: string) => Promise<LivreDUnCatalogue>;
  /** Nothing more is asked. */
  fermer: () => void;
}

/**
 * Open Library's part of many lookups, one request at a time: the codes that come while it answers leave together in the
 * next one. Summaries are left for later.
 */
export function ouvrirLesCodesEnNombre(): CodesEnNombre {
  let attendus: { isbn: string; repondre: (livre: LivreDUnCatalogue) => void }[] = [];
  let enCours = false;

  async function avancer(): Promise<void> {
    if (enCours) return;
    enCours = true;
    // A whole pile or list may be on its way.
    await null;
    while (attendus.length > 0) {
      const demandes = attendus.splice(0, CODES_D_UNE_DEMANDE);
      const livres = await isbnsChezOpenLibrary(demandes.map(({ isbn }) => isbn));
      for (const { isbn, repondre } of demandes) repondre(livres.get(isbn)!);
    }
    enCours = false;
  }

  return {
    chercher: (isbn) =>
      new Promise((repondre) => {
        attendus.push({ isbn, repondre });
        void avancer();
      }),
    fermer() {
      attendus = [];
    },
  };
}
