import { ajouterLeLot, ajouterLivres } from '../../src/store/books/batch';
import { base } from '../../src/store/database/base';
import { ajouterAuCarnet } from '../../src/store/notebook/traces';
import { noterLuEn } from '../../src/store/reading/readings';
import { commencerUneSeance, garderLaSeance } from '../../src/store/reading/sessions';
import { creerEtagere, poserLesLivresDeLEtagere } from '../../src/store/shelves/shelves';
import { poserLeMoment } from '../moment';
import { hasard, livreInvente, unIsbn } from './invented-books';

const PAR_LOT = 500;

export interface Ampleur {
  livres: number;
  personnes: number;
  /** Beside the first one of each book. */
  editions?: number;
  traces?: number;
  seances?: number;
  lectures?: number;
  etageres?: number;
}

/** Invented books, added over the years as a reader would, in batches. Answers their ids. */
export function beaucoupDeLivres({ livres, personnes, ...reste }: Ampleur): string[] {
  const ids: string[] = [];
  for (let debut = 0; debut < livres; debut += PAR_LOT) {
    poserLeMoment(new Date(Date.UTC(2016, 0, 1) + (debut / livres) * 10 * 365 * 86_400_000).toISOString());
    const combien = Math.min(PAR_LOT, livres - debut);
    const lot = ajouterLivres(Array.from({ length: combien }, (_, i) => livreInvente(debut + i, personnes)));
    if (!lot.ok) throw new Error(`The batch was refused: ${lot.raison}`);
    ids.push(...lot.ids);
  }
  base.transaction(() => remplir(ids, reste));
  return ids;
}

function remplir(ids: readonly string[], ampleur: Omit<Ampleur, 'livres' | 'personnes'>): void {
  const { editions = 0, traces = 0, seances = 0, lectures = 0, etageres = 0 } = ampleur;
  const tirage = hasard(3);
  const unLivre = () => ids[tirage(ids.length)]!;

  for (let debut = 0; debut < editions; debut += PAR_LOT) {
    const lot = Array.from({ length: Math.min(PAR_LOT, editions - debut) }, (_, i) => ({
      livreId: ids[(debut + i) % ids.length]!,
      livre: { isbn: unIsbn(5_000_000 + debut + i), editeur: 'Le Pli', pages: 300 },
    }));
    const ecrit = ajouterLeLot({ editions: lot });
    if (!ecrit.ok) throw new Error(`The editions were refused: ${ecrit.raison}`);
  }
  for (let i = 0; i < traces; i += 1) {
    const citation = i % 3 > 0;
    ajouterAuCarnet(unLivre(), {
      type: citation ? 'citation' : 'note',
      texte: citation ? `On n’oublie pas la mer, on s’en éloigne (${i}).` : `Y revenir, page ${i}.`,
      repere: String(1 + tirage(400)),
      themes: i % 5 === 0 ? [`thème ${tirage(80)}`] : [],
    });
  }
  for (let i = 0; i < seances; i += 1) {
    const debut = new Date(Date.UTC(2016 + (i % 10), tirage(12), 1 + tirage(28), 19));
    const page = tirage(300);
    commencerUneSeance({ livreId: unLivre(), pageDepart: page, maintenant: debut, memoriser: false });
    garderLaSeance({ pageFin: page + 1 + tirage(40), maintenant: new Date(debut.getTime() + 40 * 60_000) });
  }
  for (let i = 0; i < lectures; i += 1) noterLuEn(unLivre(), { annee: 2010 + tirage(15), mois: 1 + tirage(12) });
  for (let i = 0; i < etageres; i += 1) {
    const etagere = creerEtagere({ nom: `Étagère ${i + 1}` });
    if (etagere.ok) poserLesLivresDeLEtagere(etagere.id, ids.slice(i * 20, i * 20 + 40));
  }
}
