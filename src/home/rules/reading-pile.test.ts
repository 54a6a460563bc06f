import { expect, test } from 'vitest';
import { ligneDeLaPile, ordreDeLaPile, ordreDesEnviesDuWidget, parleDuLecteurSansLecture } from './reading-pile';

test('the picks of the day, then the unfinished books, then those that have waited longest', () => {
  const livres = [
    { id: 'sans date', etatLecture: 'À lire', dateAjout: null },
    { id: '2023', etatLecture: 'À lire', dateAjout: '2023' },
    { id: '2021', etatLecture: 'À lire', dateAjout: '2021', derniereActivite: '2026' },
    { id: 'mars', etatLecture: 'À reprendre', dateAjout: '2020', derniereActivite: '2025-03' },
    { id: 'avril', etatLecture: 'À reprendre', dateAjout: '2025-04' },
    { id: 'mai', etatLecture: 'À reprendre', dateAjout: '2019', derniereActivite: '2025-05' },
    { id: 'choisi', etatLecture: 'À lire' },
    { id: 'sans raison', etatLecture: 'À reprendre' },
  ];
  const pile = ordreDeLaPile(livres, [
    { livreId: 'choisi', pourquoi: 'Il est court.' },
    { livreId: 'inconnu' },
    { livreId: 'choisi', pourquoi: 'Encore.' },
    { livreId: 'sans raison', pourquoi: ' ' },
  ]);
  expect(pile.map(({ livreId }) => livreId)).toEqual([
    'choisi',
    'sans raison',
    'mai',
    'avril',
    'mars',
    '2021',
    '2023',
    'sans date',
  ]);
  expect(pile.flatMap(({ pourquoi }) => pourquoi ?? [])).toEqual(['Il est court.']);
});

test('the wish kept last comes first, and the undated ones last', () => {
  const envies = ['', '2024', '2026'].map((gardeeLe) => ({ id: `W${gardeeLe}`, gardeeLe }));
  expect(ordreDesEnviesDuWidget(envies).map(({ livreId }) => livreId)).toEqual(['W2026', 'W2024', 'W']);
});

test.each<[string, Parameters<typeof ligneDeLaPile>[0]]>([
  [
    'Ana Sol · p. 120 sur 1\u202F350',
    { auteurs: ['Ana Sol', 'Luc'], etatLecture: 'À reprendre', pageAtteinte: 120, pages: 1350 },
  ],
  ['Ana Sol · 1 page', { auteurs: ['Ana Sol'], etatLecture: 'À lire', pageAtteinte: 1, pages: 1 }],
  ['', { auteurs: [] }],
])('under the title: "%s"', (ligne, livre) => {
  expect(ligneDeLaPile(livre)).toBe(ligne);
});

test.each([
  [['Hélène Roy'], false, 'Dans tes livres, À reprendre. La Mer, d’Hélène Roy'],
  [['Luc Petit'], true, 'Dans tes envies. La Mer, de Luc Petit'],
  [[], true, 'Dans tes envies. La Mer'],
])('the card is spoken with its author: %s', (auteurs, envie, parle) => {
  expect(parleDuLecteurSansLecture({ titre: 'La Mer', auteurs, etatLecture: 'À reprendre' }, { envie })).toBe(
    `À lire ensuite. ${parle}. Ouvre sa fiche`,
  );
});
