import { expect, test } from 'vitest';
import { lesNouveautesSeMontrent, NOUVEAUTES } from './whats-new';

test.each<[string, Parameters<typeof lesNouveautesSeMontrent>[0], { montrer: boolean; marquer: boolean }]>([
  ['a new reader never sees the news of their first release', {}, { montrer: false, marquer: true }],
  [
    'a reader who updates sees them',
    { vues: '2026-01-01', aDejaUneBibliotheque: true },
    { montrer: true, marquer: false },
  ],
  ['but once', { vues: NOUVEAUTES.id, aDejaUneBibliotheque: true }, { montrer: false, marquer: false }],
])('%s', (_, lecteur, attendu) => {
  expect(lesNouveautesSeMontrent(lecteur)).toEqual(attendu);
});
