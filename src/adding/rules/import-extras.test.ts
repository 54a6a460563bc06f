import { expect, test } from 'vitest';
import type { Statut } from '../../store/rules/records';
import { ficheAvecLApport, phraseDeLApport } from './import-extras';
import type { Apport } from './import-table';

const APPORT: Apport = { note: 1, fin: { jour: '2023-05-14', precision: 'jour' }, impression: 'Beau.' };

test('a book read takes all that the file tells', () => {
  expect(ficheAvecLApport({ titre: 'La Mer', statut: 'Lu' }, APPORT)).toEqual({
    titre: 'La Mer',
    statut: 'Lu',
    note: 1,
    impression: 'Beau.',
    fin: '2023-05-14T12:00:00.000Z',
    precisionFin: 'jour',
  });
  const enMai: Apport = { note: null, fin: { jour: '2023-05', precision: 'mois' }, impression: '' };
  const lu = { statut: 'Lu', note: 4 };
  expect(ficheAvecLApport(lu, enMai)).toEqual({ ...lu, fin: '2023-05-01T12:00:00.000Z', precisionFin: 'mois' });
});

test('a book read more than once keeps each reading, and those before the one under way', () => {
  const enMai = { jour: '2019-05', precision: 'mois' } as const;
  const relu: Apport = { ...APPORT, autresFins: [enMai] };
  const [premiere, derniere] = [
    { fin: '2019-05-01T12:00:00.000Z', precisionFin: 'mois' },
    { fin: '2023-05-14T12:00:00.000Z', precisionFin: 'jour' },
  ];
  expect(ficheAvecLApport({ statut: 'Lu' }, relu)).toMatchObject({ ...derniere, lecturesDAvant: [premiere] });
  const enCours = ficheAvecLApport({ statut: 'En cours' }, relu);
  expect(enCours).toMatchObject({ lecturesDAvant: [premiere, derniere] });
  expect(enCours).not.toHaveProperty('fin');
});

test('a book to read was not finished, a wish takes nothing', () => {
  expect(ficheAvecLApport({ statut: 'À lire' }, APPORT)).toEqual({ statut: 'À lire', note: 1, impression: 'Beau.' });
  const envie = { statut: 'envie' };
  expect(ficheAvecLApport(envie, APPORT)).toBe(envie);
});

test.each<[string, Apport | null, Statut, string]>([
  ['nothing', null, 'Lu', ''],
  ['all', APPORT, 'Lu', '1 étoile · lu le 14 mai 2023 · un avis'],
  ['all, for a book to read', APPORT, 'À lire', '1 étoile · un avis'],
  [
    'a month',
    { note: 4, fin: { jour: '2023-05', precision: 'mois' }, impression: '' },
    'Lu',
    '4 étoiles · lu en mai 2023',
  ],
  [
    'two readings',
    {
      note: 4,
      fin: { jour: '2023-05-14', precision: 'jour' },
      impression: '',
      autresFins: [{ jour: '2019', precision: 'annee' }],
    },
    'Lu',
    '4 étoiles · lu en 2019 et le 14 mai 2023',
  ],
  ['a year', { note: null, fin: { jour: '2023', precision: 'annee' }, impression: '' }, 'Lu', 'lu en 2023'],
])('what the file brings: %s', (_, apport, statut, phrase) => {
  expect(phraseDeLApport(apport, statut)).toBe(phrase);
});
