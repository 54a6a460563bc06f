import { expect, test } from 'vitest';
import { OU_LE_RANGER } from '../../design/layout/filing-and-entry';
import { ANNEE_MAX } from '../../store/rules/forms';
import {
  alerteDuDoublonALaSaisie,
  brouillonDepuis,
  ceQuiManqueALaFiche,
  etatDeLIsbn,
  feuilleDuDoublon,
  type LivrePropose,
  type LivreRessemblant,
  ouVaLeTexteTape,
  STATUTS_D_UN_AJOUT,
  sansLIdentiteDUnAutre,
} from './form';

test.each<[string, LivrePropose | null, object]>([
  ['nothing', null, { titre: '', rangement: null, statut: '', format: 'Papier', autresPersonnes: [] }],
  ['a wish', { isbn: '9782370110022', statut: 'envie' }, { isbn: '9782370110022', rangement: 'envies', statut: '' }],
  ['a status', { statut: 'Lu' }, { rangement: 'livres', statut: 'Lu' }],
  ['a status that no new book is given', { statut: 'Abandonné' }, { rangement: null, statut: '' }],
  [
    'a catalogue’s record',
    {
      titre: 'La Mer',
      annee: 2016,
      pages: null,
      auteurIsni: '0000',
      autresPersonnes: [{ nomAffichage: 'Luc', role: '' }],
    },
    {
      titre: 'La Mer',
      anneeEdition: '2016',
      pages: '',
      auteurIsni: '0000',
      autresPersonnes: [{ nomAffichage: 'Luc' }],
    },
  ],
])('a form opened with %s', (_, propose, brouillon) => {
  expect(brouillonDepuis(propose)).toMatchObject(brouillon);
});

test('the form offers the statuses of the filing chooser', () => {
  expect(STATUTS_D_UN_AJOUT).toEqual(OU_LE_RANGER.statuts);
});

const COMPLETE = {
  titre: 'La Mer',
  auteur: 'Ana Sol',
  rangement: 'livres',
  statut: 'Lu',
  isbn: '',
  annee: '',
} as const;

test.each<[string, Partial<Record<keyof typeof COMPLETE, string | null>>, string[]]>([
  ['nothing', {}, []],
  ['nothing for a wish', { rangement: 'envies', statut: '' }, []],
  ['a title of one letter', { titre: ' L ' }, ['titre']],
  ['an ISBN with a wrong key', { isbn: '978-2-37-011002-3' }, ['isbn']],
  ['the code of something else', { isbn: '4006381333931' }, ['isbn']],
  ['nothing, with an old ISBN', { isbn: '2-04-011050-x' }, []],
  ['nothing, with next year’s edition', { annee: String(ANNEE_MAX) }, []],
  ['a later year', { annee: String(ANNEE_MAX + 1) }, ['anneeEdition']],
  ['a year in letters', { annee: 'mille' }, ['anneeEdition']],
  ['a status', { statut: ' ' }, ['rangement']],
  [
    'everything',
    { titre: '', auteur: '', isbn: '1', annee: '0', rangement: null },
    ['titre', 'auteur', 'isbn', 'anneeEdition', 'rangement'],
  ],
])('the add waits for %s', (_, champs, manque) => {
  const { isbn, ...fiche } = { ...COMPLETE, ...champs } as Record<keyof typeof COMPLETE, string>;
  const rangement = fiche.rangement as 'livres' | 'envies' | null;
  expect(ceQuiManqueALaFiche({ ...fiche, rangement, isbnEtat: etatDeLIsbn(isbn) })).toEqual(manque);
});

const CHEZ_MOI: LivreRessemblant = { id: 'B1', titre: ' La Mer ', auteurs: ['Ana Sol', 'Luc Dubois'] };
const ENVIE: LivreRessemblant = { id: 'B2', titre: 'La Mer', auteurs: [], envie: true };
const PARTI: LivreRessemblant = { id: 'B3', titre: 'La Mer', auteurs: ['Ana Sol'], envie: true, parti: true };

test.each<[string, LivreRessemblant[], string | undefined, string | undefined]>([
  ['no book', [], undefined, undefined],
  ['a book at home', [CHEZ_MOI], 'B1', 'Tu as déjà « La Mer », d’Ana Sol, dans Mes livres.'],
  ['a wish without author', [ENVIE], 'B2', 'Tu as déjà « La Mer » dans Mes envies.'],
  ['a book that has left', [PARTI], 'B3', 'Tu avais « La Mer », d’Ana Sol. Il n’est plus chez toi.'],
  [
    'one that has left, a wish',
    [PARTI, ENVIE],
    'B2',
    'Tu as déjà « La Mer » dans Mes envies. Et 1 autre au même titre.',
  ],
  [
    'one of each',
    [PARTI, ENVIE, CHEZ_MOI],
    'B1',
    'Tu as déjà « La Mer », d’Ana Sol, dans Mes livres. Et 2 autres au même titre.',
  ],
])('what is said while typing, over %s', (_, livres, id, texte) => {
  expect(alerteDuDoublonALaSaisie(livres) ?? {}).toEqual(id ? { id, texte } : {});
});

test.each<[string, string, object[], string]>([
  ['its ISBN', 'isbn', [{ editeur: 'Le Phare' }], 'Son ISBN est celui d’un livre de ta bibliothèque.'],
  [
    'its title, in a known edition',
    'titre-auteur',
    [{ editeur: ' ' }, { editeur: 'Le Phare ', anneeEdition: 2016 }],
    'Même titre et même auteur, dans l’édition Le Phare de 2016. Celle-ci rejoindrait la même fiche, avec ton statut et tes notes.',
  ],
  [
    'its title alone',
    'titre-auteur',
    [],
    'Même titre et même auteur. Celle-ci rejoindrait la même fiche, avec ton statut et tes notes.',
  ],
])('a book found by %s', (_, sur, editions, phrase) => {
  expect(feuilleDuDoublon({ sur, editions })).toMatchObject({ phrase, memeEdition: sur === 'isbn' });
  expect(feuilleDuDoublon({ sur, editions, parti: true })).toEqual({
    titre: 'Rangé sous Plus chez moi',
    phrase: 'Tu avais ce livre. Il n’est plus chez toi.',
    pastille: 'Plus chez moi',
    memeEdition: sur === 'isbn',
  });
});

test.each<[string, 'titre' | 'auteur']>([
  ['Ana Sol', 'auteur'],
  ['Marie-Anne de La Vallée', 'auteur'],
  ['J.-M. Lefort', 'auteur'],
  ['J.R. Marsh', 'auteur'],
  ['Élodie Ça', 'auteur'],
  ['Le Floch', 'titre'],
  ['La Mer', 'titre'],
  ['Ana sol', 'titre'],
  ['Vents et Marées', 'titre'],
  ['Jeanne d’Arc', 'titre'],
  ['Station 11', 'titre'],
  ['Homérine', 'titre'],
  ['Ana Marie Paule Anne Sol', 'titre'],
  ['de Ana Sol', 'titre'],
  [' ', 'titre'],
])('"%s" fills the field "%s"', (texte, champ) => {
  expect(ouVaLeTexteTape(texte)).toBe(champ);
});

test.each([
  ['Anne Brontë', '1820'],
  ['BRONTE Anne', '1820'],
  ['A. Brontë', '1820'],
  ['Emily Brontë', ''],
  ['Annette Brontë', ''],
  ['Ana Sol', ''],
])(
  'a book that a catalogue gives to Anne Brontë, and the reader to %s: its author is born in "%s"',
  (auteur, annee) => {
    const propose = { auteur: 'Anne Brontë', auteurNaissance: '1820' };
    const brouillon = { ...brouillonDepuis(propose), auteur };
    expect(sansLIdentiteDUnAutre(brouillon, propose).auteurNaissance).toBe(annee);
  },
);
