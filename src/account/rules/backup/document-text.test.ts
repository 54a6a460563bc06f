import { expect, test } from 'vitest';
import { texteDuDocument } from './document-text';

test('the parts of a document make the text of the whole', () => {
  const livres = Array.from({ length: 401 }, (_, rang) => ({
    id: `B${rang}`,
    titre: 'Un\n"contenu": {} 🙂',
    note: null,
  }));
  const document = {
    format: 'pagelin',
    version: 2,
    contenu: { ecartes: [], livres, auteurs: [{ id: 'A' }] },
    le: '2026',
  };
  const parties = [...texteDuDocument(document)];
  expect(parties.join('')).toBe(JSON.stringify(document, null, 2));
  expect(Math.max(...parties.map((partie) => partie.length))).toBeLessThan(parties.join('').length / 2 + 100);
});
