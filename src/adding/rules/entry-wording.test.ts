import { expect, test } from 'vitest';
import { champsQueLaLectureRemplit, phraseDuLuSansChangement, raisonSansEnvie } from './entry-wording';

test('a photo fills what is blank, and nothing else', () => {
  const lu = { titre: ' ', auteur: 'Ana Sol', editeur: ' Le Phare ', collection: null };
  expect(champsQueLaLectureRemplit(lu, { titre: '', auteur: 'A. Sol', editeur: ' ' })).toEqual({ editeur: 'Le Phare' });
});

test.each([
  [{ titre: 'La Mer', auteur: 'Ana Sol' }, '« La Mer », d’Ana Sol'],
  [{ titre: '', auteur: 'Ana Sol' }, 'd’Ana Sol'],
])('what was read without changing anything', (lu, dit) => {
  expect(phraseDuLuSansChangement(lu)).toBe(`Lu sur la photo : ${dit}. Tes champs déjà écrits n’ont pas changé.`);
});

test('a book at home is no wish, even when it was one', () => {
  expect(raisonSansEnvie({ dejaChezMoi: true, enEnvie: true })).toBe('Déjà dans tes livres');
  expect(raisonSansEnvie({ dejaChezMoi: true, parti: true })).toBe('Rangé sous Plus chez moi');
  expect(raisonSansEnvie({})).toBeNull();
});
