import { expect, test } from 'vitest';
import { leDixiemeLivreSeDit, titreDeLaPorte } from './doors';

test('the tenth book is told once, and only to whom it helps', () => {
  const moment = { ouverte: true, connexionPossible: true, connectee: false, dejaVue: false, livres: 10 };
  expect(leDixiemeLivreSeDit(moment)).toBe(true);
  expect(leDixiemeLivreSeDit({ ...moment, ouverte: undefined })).toBe(false);
  for (const champ of [{ livres: 11 }, { dejaVue: true }, { connectee: true }, { connexionPossible: false }]) {
    expect(leDixiemeLivreSeDit({ ...moment, ...champ })).toBe(false);
  }
});

test('the door names who knocks', () => {
  expect(titreDeLaPorte(' La lecture des photos ')).toBe('La lecture des photos a besoin de ta sauvegarde en ligne');
  expect(titreDeLaPorte()).toBe('Cette fonction a besoin de ta sauvegarde en ligne');
});
