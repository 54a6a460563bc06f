import { expect, test } from 'vitest';
import {
  avecLaConnexionPerdue,
  etatDeLaConnexion,
  etatSurLaCarteDeProfil,
  MOTS_DE_LA_CONNEXION_PERDUE,
  parleDeLaCarteDeProfil,
  parleDeLEncartConnecte,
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

test.each([
  ['À jour · hier à 9:05', 'Sauvegarde en ligne à jour, hier à 9:05'],
  ['Sauvegarde en cours…', 'Sauvegarde en ligne en cours'],
  ['Connexion perdue · sauvegarde en pause', 'Sauvegarde en ligne, connexion perdue, sauvegarde en pause'],
  ['Sur ce téléphone seulement', 'Sur ce téléphone seulement'],
])('the card "%s" is spoken', (etat, parle) => {
  expect(parleDeLaCarteDeProfil(' Ana ', 'Chez nous', etat)).toBe(`Ana, Chez nous. ${parle}. Ouvre ton profil`);
});

test('a reader without a name, and a backup that is up to date', () => {
  expect(parleDeLaCarteDeProfil('', 'Chez nous')).toBe('Donner un prénom. Ouvre ton profil');
  expect(parleDeLEncartConnecte('À jour · hier à 9:05', 'ana@lune.fr')).toBe(
    'Sauvegarde en ligne, à jour, hier à 9:05, ana@lune.fr',
  );
});

test('the card says nothing until the phone knows', () => {
  const etat = { enAttente: 2 };
  expect(etatSurLaCarteDeProfil({ possible: true, session: undefined, etat })).toBe('');
  expect(etatSurLaCarteDeProfil({ possible: true, session: null, etat })).toBe('Sur ce téléphone seulement');
  expect(etatSurLaCarteDeProfil({ possible: true, session: true, etat })).toBe('2 changements en attente');
  expect(etatSurLaCarteDeProfil({ possible: false, session: true, etat })).toBe('');
});

test('the way back names the address when it is known', () => {
  expect(MOTS_DE_LA_CONNEXION_PERDUE.codePartA(' a@b.fr ')).toBe('Un code à six chiffres part à a@b.fr.');
  expect(MOTS_DE_LA_CONNEXION_PERDUE.codePartA('')).toBe('Il faudra redonner ton adresse e-mail.');
  expect(MOTS_DE_LA_CONNEXION_PERDUE.feuille(' ')).toMatch(/^« Cette fonction » passe par ta sauvegarde en ligne/);
});
