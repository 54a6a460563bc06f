import { expect, test } from 'vitest';
import { adresseDuWidget, type Cible, lireUneAdresseDuWidget, prixDuLivrePrime } from './widget';

test.each<[Cible, string | null, string | null]>([
  ['livre', 'B-1', 'pagelin://livre/B-1'],
  ['livre', ' a/b c ', 'pagelin://livre/a%2Fb%20c'],
  ['livre', null, null],
  ['livre', '  ', null],
  ['livre', 'x'.repeat(201), null],
  ['livre', '📖'.repeat(101), null],
  ['accueil', '', null],
  ['pause', null, 'pagelin://seance/pause'],
  ['carnet', ' ', 'pagelin://carnet'],
  ['carnet', 'x'.repeat(201), 'pagelin://carnet'],
])('the address of %s with %j', (cible, id, adresse) => {
  expect(adresseDuWidget(cible, id)).toBe(adresse);
});

test.each<[string, Cible, string | null]>([
  [' PAGELIN://seance/pause/?de=widget', 'pause', null],
  ['pagelin://seance', 'seance', null],
  ['pagelin://carnet/', 'carnet', null],
  ['pagelin://livre/a%2Fb', 'livre', 'a/b'],
  ['pagelin://livre/x?y=1#z', 'livre', 'x'],
])('%s is read', (adresse, cible, id) => {
  expect(lireUneAdresseDuWidget(adresse)).toEqual({ cible, id });
});

test.each([
  'pagelin://',
  'pagelin://livre/',
  'pagelin://livre/a/b',
  'pagelin://livre//a',
  'pagelin://livre/%E0',
  'pagelin://livre/%20',
  'pagelin://Livre/x',
  'pagelin://accueil/x',
  'pagelin://constructor',
  'https://livre/x',
])('%s leads nowhere', (adresse) => {
  expect(lireUneAdresseDuWidget(adresse)).toBeNull();
});

test.each<[string, number | null, string | null, string | null]>([
  ['prix  Goncourt', 2025, 'Prix Goncourt 2025', 'Goncourt 2025'],
  [
    'grand prix du roman de l’Académie française',
    2024,
    'Grand prix de l’Académie française 2024',
    'Académie française 2024',
  ],
  ['prix Wepler', 2023, 'Prix Wepler 2023', 'prix Wepler 2023'],
  ['prix Femina', null, null, null],
])('%s of %s', (nom, annee, moyen, petit) => {
  expect([prixDuLivrePrime({ nom, annee }), prixDuLivrePrime({ nom, annee }, { court: true })]).toEqual([moyen, petit]);
});
