import { expect, test } from 'vitest';
import { nomDuProgramme, VERSION, versionLisible } from './version';

test.each([
  ['a first release', '1.0.0', '1.0'],
  ['a correction', '1.2.3', '1.2.3'],
  ['a build number after a zero', '1.2.0.4', '1.2'],
  ['a major version alone', '2', '2'],
  ['nothing', '', ''],
])('%s', (_, version, lue) => {
  expect(versionLisible(version)).toBe(lue);
});

test.each<[string, string | undefined, string]>([
  ['a page', ' https://pagelin.example/contact ', `Pagelin/${VERSION} (https://pagelin.example/contact)`],
  ['an address', 'bonjour@pagelin.example', `Pagelin/${VERSION} (bonjour@pagelin.example)`],
  ['nothing', undefined, ''],
  ['no address at all', 'moi', ''],
  ['an accent, which no header can hold', 'https://éditions.example', ''],
  ['a second header', 'https://pagelin.example/\r\nCookie:a', ''],
])('the program gives %s', (_, ouEcrire, nom) => {
  expect(nomDuProgramme(ouEcrire)).toBe(nom);
});
