import { describe, expect, test } from 'vitest';
import {
  ANNEE_MAX,
  anneeEnNombre,
  fauteDUnNombre,
  fautesDeLaFiche,
  lireLuEn,
  PHRASE_DE_LU_EN,
  phraseDeLAnnee,
  phraseDesLivres,
  premiereFaute,
  raisonDeNePasRetirer,
  UN_NOMBRE,
  UN_PRET_SANS_NOM,
} from './forms';

test.each<[string, number | null | undefined]>([
  [' ', null],
  ['12.0', 12],
  ['0987', 987],
  [String(ANNEE_MAX), ANNEE_MAX],
  [String(ANNEE_MAX + 1), undefined],
  ['0', undefined],
  ['1999.5', undefined],
  ['vers 1900', undefined],
])('the typed year %j', (texte, annee) => {
  expect(anneeEnNombre(texte)).toBe(annee);
});

test.each<[string, boolean, string | null]>([
  [' 320 ', false, null],
  ['320 p', false, UN_NOMBRE],
  ['-3', false, UN_NOMBRE],
  ['0', false, null],
  ['0', true, phraseDeLAnnee()],
  ['', true, null],
])('the typed number %j, a year: %s', (texte, annee, faute) => {
  expect(fauteDUnNombre(texte, { annee })).toBe(faute);
});

describe('"Lu en", typed in June 2025', () => {
  const juin = new Date(2025, 5, 15);

  test.each<[string, number, number | null]>([
    ['Sept. 2024', 2024, 9],
    ['Août  2024', 2024, 8],
    ['juin 2025', 2025, 6],
    ['2025', 2025, null],
    ['1905', 1905, null],
  ])('%s', (texte, annee, mois) => {
    expect(lireLuEn(texte, juin)).toEqual({ annee, mois });
  });

  test.each(['juillet 2025', '2026', '1904', '1025', 'mars2024', 'janvi 2024', '0000', '12 mars 2024', 'hier'])(
    '%s',
    (texte) => {
      expect(lireLuEn(texte, juin)).toEqual({ erreur: PHRASE_DE_LU_EN });
    },
  );

  test('nothing typed is no fault', () => {
    expect(lireLuEn(' ', juin)).toBeNull();
  });
});

describe('a form with several faults', () => {
  const fautes = fautesDeLaFiche({
    oeuvre: { titre: 'La Mer', anneePublication: 1990, luEn: '' },
    editions: {
      E1: { pages: '120', possession: 'Possédé', tiers: '' },
      E2: { pages: 'cent', possession: 'Prêté', tiers: ' ' },
      E3: { dureeMinutes: '1h', possession: 'Emprunté', tiers: 'Zoé' },
    },
  });

  test('names each field', () => {
    expect(fautes).toEqual({ 'E2:pages': UN_NOMBRE, 'E2:tiers': UN_PRET_SANS_NOM, 'E3:dureeMinutes': UN_NOMBRE });
  });

  test('scrolls to the first one shown', () => {
    expect(premiereFaute(fautes, ['E3', 'E2'])).toBe('E3');
    expect(premiereFaute({ ...fautes, titre: '' }, ['E3', 'E2'])).toBe('oeuvre');
    expect(premiereFaute({}, ['E3'])).toBeNull();
  });

  test('a missing title is marked without a sentence', () => {
    expect(fautesDeLaFiche({ oeuvre: { titre: ' ' } })).toEqual({ titre: '' });
  });
});

test('an edition stays when it is the only one, then when it is the chosen copy', () => {
  const edition = { id: 'E1' };
  expect(raisonDeNePasRetirer({ edition, exemplaireId: 'E1', combien: 1 })).toBe('C’est ta seule édition.');
  expect(raisonDeNePasRetirer({ edition, exemplaireId: 'E1', combien: 2 })).toMatch(/^C’est ton exemplaire/);
  expect(raisonDeNePasRetirer({ edition, exemplaireId: 'E2', combien: 2 })).toBe('');
});

test.each<[(string | undefined)[], string]>([
  [[undefined, 'Auteur', undefined], '3 livres de cette maison'],
  [['Auteur'], '1 livre de cette maison'],
  [['Auteur', 'Traducteur'], '2 livres'],
  [[], '0 livre de cette maison'],
])('%j', (roles, phrase) => {
  expect(
    phraseDesLivres(
      roles.map((role) => ({ role })),
      'de cette maison',
    ),
  ).toBe(phrase);
});
