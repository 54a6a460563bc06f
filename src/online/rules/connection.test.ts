import { expect, test } from 'vitest';
import {
  avecLaConnexionPerdue,
  etatDeLaConnexion,
  MOTS_DE_LA_CONNEXION_PERDUE,
  parleDUnePorteDeLIA,
} from './connection';

test.each([
  [{ session: true }, 'decouverte'],
  [{ possible: true, session: true }, 'connectee'],
  [{ possible: true, trace: true }, 'inconnue'],
  [{ possible: true, lue: true, trace: true }, 'perdue'],
  [{ possible: true, lue: true }, 'decouverte'],
])('with %o the connection is "%s"', (faits, etat) => {
  expect(etatDeLaConnexion(faits)).toBe(etat);
});

test('an entry to the AI says beforehand what stands in the way', () => {
  expect(parleDUnePorteDeLIA('La lecture des photos. ', 'perdue')).toBe('La lecture des photos. Connexion perdue');
  expect(parleDUnePorteDeLIA('La lecture des photos.', 'perdue', true)).toBe(
    'La lecture des photos. Un autre téléphone a pris le relais',
  );
  expect(parleDUnePorteDeLIA('La lecture des photos.', 'decouverte')).toBe(
    'La lecture des photos. Avec la version complète',
  );
  expect(parleDUnePorteDeLIA('La lecture des photos.', 'connectee')).toBe('La lecture des photos');
  expect(avecLaConnexionPerdue('', true)).toBe('Connexion perdue');
});

test('the way back names the address when it is known', () => {
  expect(MOTS_DE_LA_CONNEXION_PERDUE.codePartA(' a@b.fr ')).toBe('Un code à six chiffres part à a@b.fr.');
  expect(MOTS_DE_LA_CONNEXION_PERDUE.codePartA('')).toBe('Il faudra redonner ton adresse e-mail.');
  expect(MOTS_DE_LA_CONNEXION_PERDUE.feuille(' ')).toMatch(/^« Cette fonction » passe par ta sauvegarde en ligne/);
});
