import { expect, test } from 'vitest';
import { parleDeLApercu } from './preview';
import { chercherDansLesEtageres, chercherPourLeChoix, surLesEtageres } from './shelf-search';
import {
  chiffresDeLEtagere,
  laSuppressionDeLEtagere,
  lesCochesOntChange,
  libelleDeToutes,
  libelleDuSelecteur,
  parleDUneLigneDEtagere,
  parleDUneTranche,
  placeApresLAction,
} from './shelf-wording';

const MER = { id: 'mer', titre: 'La Mer', auteurs: ['Ana Sol', 'Paul Roc'], genre: 'Poésie', pages: 1320 };
const SILO = { id: 'silo', titre: 'Le Silo de la poésie', auteurs: [], genre: null, pages: null };

const ETAGERES = [
  { id: 'a', nom: 'Été', description: 'Lus au bord de la mer', livres: [SILO, MER] },
  { id: 'b', nom: 'Outremer', description: '', livres: [MER] },
];

test('shelves found by their name come first, and a book is found once with all its shelves', () => {
  const { etageres, livres } = chercherDansLesEtageres(ETAGERES, 'MER');
  expect(etageres.map(({ etagere }) => etagere.id)).toEqual(['b', 'a']);
  expect(livres.map((trouve) => [trouve.livre.id, surLesEtageres(trouve.etageres)])).toEqual([
    ['mer', 'sur 2 étagères'],
  ]);
  expect(chercherDansLesEtageres(ETAGERES, 'é').cherche).toBe(false);
});

test('of the volumes on the shelves, the one that is named comes first', () => {
  const livres = [17, 7, 1].map((numero) => ({ ...MER, id: `${numero}`, titre: `Naruto. ${numero}` }));
  const trouves = chercherDansLesEtageres([{ id: 'a', nom: 'Mangas', description: '', livres }], 'naruto tome 7');
  expect(trouves.livres.map(({ livre }) => livre.id)).toEqual(['7', '17', '1']);
});

test('the chooser keeps its whole list for one letter, and puts titles before genres', () => {
  expect(chercherPourLeChoix([MER, SILO], 'z')).toEqual([MER, SILO]);
  expect(chercherPourLeChoix([MER, SILO], 'poesie')).toEqual([SILO, MER]);
});

test.each<[string, string, boolean, string]>([
  ['nothing touched', 'ab', false, 'Enregistrer'],
  ['the same books in another order', 'ba', true, 'Enregistrer'],
  ['some in, one out', 'acde', true, 'Enregistrer · 3 ajoutés, 1 retiré'],
  ['all out', '', true, 'Enregistrer · 2 retirés'],
])('the chooser after %s', (_, coches, change, libelle) => {
  expect([lesCochesOntChange([...'ab'], [...coches]), libelleDuSelecteur([...'ab'], [...coches])]).toEqual([
    change,
    libelle,
  ]);
});

test.each<[string, number, number | null]>([
  ['deFace', 4, 0],
  ['deFace', 1, null],
  ['monter', 1, null],
  ['descendre', 2, 2],
  ['descendre', 5, null],
  ['retirer', 3, null],
])('%s from place %i of 5', (action, place, vers) => {
  expect(placeApresLAction(action, place, 5)).toBe(vers);
});

const MARS = new Date(2026, 2, 10);

test.each<[string, string]>([
  [chiffresDeLEtagere({ livres: [], imageEnregistreeLe: null }, MARS), '0 livre'],
  [
    chiffresDeLEtagere({ livres: [MER, SILO], imageEnregistreeLe: new Date(2026, 2, 1, 12).toISOString() }, MARS),
    '2 livres · au moins 1\u202F320 pages · image enregistrée le 1er mars',
  ],
  [parleDUneTranche({ ...MER, etatLecture: 'Abandonné' }), 'La Mer, Ana Sol et Paul Roc, mis de côté. Ouvrir la fiche'],
  [parleDUneTranche({ ...SILO, etatLecture: 'envie' }, 'etagere'), 'Le Silo de la poésie, envie. Ouvrir l’étagère'],
  [parleDUneLigneDEtagere(MER, 1, 5), 'La Mer, Ana Sol & Paul Roc, 1er sur 5, de face. 1\u202F320 pages.'],
  [parleDUneLigneDEtagere(SILO, 3, 5), 'Le Silo de la poésie, 3e sur 5.'],
  [parleDUneLigneDEtagere({ ...SILO, pages: 1 }, 3, 5), 'Le Silo de la poésie, 3e sur 5. 1 page.'],
  [libelleDeToutes(0), 'Appliqué à ton étagère'],
  [laSuppressionDeLEtagere(' Été ', 0).question, 'Supprimer «\u202FÉté\u202F»\u202F?'],
  [laSuppressionDeLEtagere('Été', 0).consequence, 'Les images déjà partagées ne changent pas.'],
  [
    parleDeLApercu({ ...MER, anneePublication: 1998, note: 4, resume: ' ' }, { statut: 'Lu', precision: '2024' }),
    'La Mer, Ana Sol, Paul Roc · 1998. Lu, 2024. Noté 4 sur 5. Pas encore de résumé pour ce livre.',
  ],
])('%s', (dit, attendu) => {
  expect(dit).toBe(attendu);
});
