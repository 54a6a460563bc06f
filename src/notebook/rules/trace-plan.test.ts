import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import {
  etiquetteDeLaCarte,
  laCarteDUneTrace,
  morceauxDeLaReference,
  palierDeLaCitation,
  photoDansLeCadre,
  phraseDuSouvenir,
  texteACopier,
} from './trace-plan';

const MAINTENANT = new Date(2025, 2, 1);

test.each([
  ['a year ago to the day', new Date(2024, 2, 1, 22), 'Un souvenir', 'Il y a un an, tu gardais ces mots.'],
  ['eleven years ago', new Date(2014, 2, 1), 'Un souvenir', 'Il y a 11 ans, tu gardais ces mots.'],
  ['on a leap day', new Date(2024, 1, 29, 5), 'Un souvenir', 'Gardée un matin de février 2024.'],
  ['last August', new Date(2024, 7, 3, 4, 59), 'Du carnet', 'Gardée une nuit d’août 2024.'],
  ['this year', new Date(2025, 0, 3, 22, 59), 'Du carnet', 'Gardée un soir de janvier.'],
])('a trace kept %s', (_, date, etiquette, phrase) => {
  const trace = { dateCreation: date.toISOString() };
  expect([etiquetteDeLaCarte(trace, MAINTENANT), phraseDuSouvenir(trace, MAINTENANT)]).toEqual([etiquette, phrase]);
});

test('a card shows the page mark only when asked, and a voice has it beside its length', () => {
  const photo = uneTrace({
    type: 'photo',
    photo: 'p.jpg',
    texte: 'x',
    repere: '12',
    dateCreation: '2023-03-01T12:00:00Z',
  });
  expect(laCarteDUneTrace(photo, { maintenant: MAINTENANT })).toMatchObject({
    souvenir: 'Il y a deux ans, je gardais cette page.',
    texte: '',
    photo: 'p.jpg',
    ligne: 'Ana Sol',
  });
  expect(laCarteDUneTrace(photo, { avecRepere: true }).ligne).toBe('Ana Sol · p. 12');
  expect(
    laCarteDUneTrace(uneTrace({ type: 'voix', dureeSon: 125_000, repere: '12' }), { avecRepere: true }),
  ).toMatchObject({
    texte: 'Une voix sur La Brume',
    mesure: '2 min 05 · p. 12',
    ligne: 'Ana Sol',
  });
  expect(laCarteDUneTrace(uneTrace({ texte: 'mot '.repeat(100) })).texte).toMatch(/^.{270,279}…$/);
});

test('words and photos take the room that their card has', () => {
  const paliers = [{ signes: 3 }, { signes: 5 }];
  expect(['abc', 'abcd', 'abcdefg'].map((texte) => palierDeLaCitation(texte, paliers)?.signes)).toEqual([3, 5, 5]);
  const cadre = { largeur: 200, hauteur: 100 };
  expect([4, 0.5, 0].map((rapport) => photoDansLeCadre(rapport, cadre))).toEqual([
    { largeur: 200, hauteur: 50 },
    { largeur: 50, hauteur: 100 },
    cadre,
  ]);
});

test('a reference never breaks before its dot, nor inside its page', () => {
  expect(morceauxDeLaReference(' Mer ', '12', 'Papier')).toEqual({ titre: 'Mer', suite: '\u00A0· p.\u00A012' });
  expect(morceauxDeLaReference('', 'ch. 3', 'Papier')).toEqual({ titre: '', suite: 'ch. 3' });
});

test.each<[Parameters<typeof uneTrace>[0], string]>([
  [{ type: 'citation', repere: '12', livre: { auteurs: ['A', 'B'] } }, '«\u00A0Oui\u00A0» — A et B, La Brume, p. 12'],
  [{ type: 'citation', livre: { titre: '', auteurs: [] } }, '«\u00A0Oui\u00A0»'],
  [{ repere: '12', support: 'Audio', livre: { auteurs: ['Élise'] } }, 'Ma note sur La Brume, d’Élise, 12\u00A0: Oui'],
  [{ type: 'voix', livre: { titre: '', auteurs: ['Hugo'] } }, 'Ma note, de Hugo\u00A0: Oui'],
  [{ type: 'photo' }, ''],
])('what is copied of %j', (champs, copie) => {
  expect(texteACopier(uneTrace({ texte: ' Oui ', ...champs }))).toBe(copie);
});
