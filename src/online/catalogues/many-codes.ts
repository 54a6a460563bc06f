import { isbnsChezOpenLibrary, type LivreDUnCatalogue } from './open-library';

const CODES_D_UNE_DEMANDE = 50;

/** Before codes that met with silence are asked for once more. */
const PAUSE_APRES_UN_SILENCE = 5000; // ms

export interface CodesEnNombre {
  chercher: (isbn: string) => Promise<LivreDUnCatalogue>;
  /** Nothing more is asked. */
  fermer: () => void;
}

/**
 * Open Library's part of many lookups, one request at a time: the codes that come while it answers leave together in the
 * next one. Summaries are left for later. In a long list (`insister`), a silence of one moment is not taken for the answer:
 * all others would leave, and be lost, before it is over. After a second one all that wait are told at once.
 */
export function ouvrirLesCodesEnNombre({ insister = false }: { insister?: boolean } = {}): CodesEnNombre {
  let attendus: { isbn: string; repondre: (livre: LivreDUnCatalogue) => void }[] = [];
  let enCours = false;
  let muette = false;

  async function avancer(): Promise<void> {
    if (enCours) return;
    enCours = true;
    // A whole pile or list may be on its way.
    await null;
    while (attendus.length > 0) {
      const demandes = attendus.splice(0, CODES_D_UNE_DEMANDE);
      const livres = await isbnsChezOpenLibrary(demandes.map(({ isbn }) => isbn));
      const deuxiemeSilence = muette;
      muette = [...livres.values()].some(({ etat }) => etat === 'hors-reseau');
      if (insister && muette && !deuxiemeSilence) {
        attendus.unshift(...demandes);
        await new Promise((suite) => setTimeout(suite, PAUSE_APRES_UN_SILENCE));
        continue;
      }
      for (const { isbn, repondre } of demandes) repondre(livres.get(isbn)!);
      if (insister && muette) for (const { repondre } of attendus.splice(0)) repondre({ etat: 'hors-reseau' });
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
