import { expect, test } from 'vitest';
import { desLivres, livreDEtagere } from '../../../tests/sample-shelves';
import { defilementAuBord, livreSousLeDoigt, placeDeLaCarte, pointeDeLaCarte } from './preview-places';
import { mesuresDeLaRangee, planDeLEtagere } from './shelf-layout';
import { finDeRangeeRealiste, largeurDeTranche, rangsDeLaVitrine, trancheLettree } from './spine-sizes';
import { cleDeTeinte, encreDuDos, teinteSurLEtagere, teintesDeLaRangee } from './tints';

test.each<[unknown, number]>([
  [66, 13],
  [77, 14],
  ['300', 24],
  [5000, 46],
  [-3, 22],
  [null, 22],
])('%s pages make a spine of %i', (pages, largeur) => {
  expect(largeurDeTranche(pages)).toBe(largeur);
});

test('a long title makes its spine taller, then thicker, and loses no word', () => {
  expect(trancheLettree(livreDEtagere('a'))).toMatchObject({ hauteur: 148, largeur: 22, lignes: ['a'] });
  const unMot = trancheLettree(livreDEtagere('La Métamorphose', { auteurs: ['Franz Kafka'] }));
  expect(unMot.lignes.join(' ')).toBe('La Métamorphose');
  const titre = 'Les aventures extraordinaires et véridiques du capitaine qui ne voulait plus jamais prendre la mer';
  const longue = trancheLettree(livreDEtagere(titre, { auteurs: ['Guy de Maupassant'] }));
  expect(longue).toMatchObject({ hauteur: 188, largeur: 68, nom: 'de Maupassant', nomAPart: true });
  expect(longue.lignes.join(' ')).toBe(titre);
});

test.each<[number, number[], boolean]>([
  [0, [], false],
  [3, [3], false],
  [8, [4, 4], false],
  [9, [5, 4], true],
])('a showcase of %i books', (combien, rangs, defile) => {
  const vitrine = rangsDeLaVitrine(desLivres(combien));
  expect([vitrine.rangs.map((rang) => rang.length), vitrine.defile]).toEqual([rangs, defile]);
});

test('as its books take more room, a realistic row leans, then gets its bookend, then scrolls, and never goes back', () => {
  const fins = Array.from({ length: 120 }, (_, plus) => finDeRangeeRealiste(mesuresDeLaRangee(250 + plus, 360)));
  const changements = fins.flatMap((fin, plus) => (fin === fins[plus - 1] ? [] : [[250 + plus, fin]]));
  expect(changements).toEqual([
    [250, 'penche'],
    [297, 'serre'],
    [318, null],
  ]);
});

test('the first book shows its cover, and dotted places follow four books but not five', () => {
  const plan = (combien: number) =>
    planDeLEtagere({ livres: desLivres(combien), affichage: 'etagere', planche: 'clair' }, { face: 96, attente: true });
  expect(plan(3).rangs[0]!.places.map(({ gauche, dos }) => [gauche, dos === null])).toEqual([
    [24, true],
    [128, false],
    [152, false],
  ]);
  expect([plan(4).attentes.length, plan(4).bout, plan(5).attentes.length]).toEqual([2, 238, 0]);
});

test('neighbours never share a binding', () => {
  expect(teintesDeLaRangee(desLivres(3, { teinte: 'taupe' }))).toEqual(['taupe', 'olive', 'taupe']);
  const teinteCouverture = { source: 'x', ordre: ['prune', 'inconnue', 'brique'] };
  expect(teintesDeLaRangee(desLivres(2, { teinteCouverture }))).toEqual(['prune', 'brique']);
});

test('a cover takes the nearest colour of the wood, and its letters can be read on it', () => {
  const bleu = livreDEtagere('Bleu', { teinteCouverture: { source: 'x', ordre: ['taupe'], couleur: '#223048' } });
  expect([cleDeTeinte(bleu), teinteSurLEtagere(cleDeTeinte(bleu, 'noyer'), 'noyer').nom]).toEqual(['taupe', 'nuit']);
  const encre = (cle: string) => encreDuDos(teinteSurLEtagere(cle, 'bistre'), { rustique: true });
  expect(['olive', 'ardoise', 'sapin'].map(encre)).toEqual(['papier', 'dore', 'encre']);
  expect(teinteSurLEtagere('fuchsia', 'bambou').nom).toBe('ocre');
});

test('the finger picks the nearest book, and the card stays within what is visible', () => {
  const places = [
    { id: 'a', gauche: 0, largeur: 20 },
    { id: 'b', gauche: 24, largeur: 20 },
  ];
  expect([19, 22, 23, 300, Number.NaN].map((x) => livreSousLeDoigt(places, x))).toEqual(['a', 'a', 'b', 'b', null]);
  const etagere = { basDeLEtagere: 500, hautDeLaRangee: 300, basVisible: 725, basDeLaFenetre: 844, echelle: 1 };
  const placeSi = (autrement: Partial<typeof etagere>) => placeDeLaCarte({ ...etagere, ...autrement });
  expect(placeSi({})).toEqual({ cote: 'dessous', haut: 510, hauteur: 334 });
  expect(placeSi({ basVisible: 724 })).toEqual({ cote: 'dessus', haut: 0, hauteur: 290 });
  expect(placeSi({ basVisible: 724, hautDeLaRangee: 224 }).cote).toBe('dessous');
  expect(placeSi({ echelle: 2 }).cote).toBe('dessous');
  expect(placeSi({ echelle: 2, basDeLaFenetre: 799 }).cote).toBe('dessus');
  expect([0, 200, 390].map((x) => pointeDeLaCarte(x, { gauche: 14, largeur: 362 }))).toEqual([21, 186, 341]);
  expect([33, 34, 356, 357].map((x) => defilementAuBord(x, { gauche: 0, largeur: 390 }))).toEqual([-7, 0, 0, 7]);
});
