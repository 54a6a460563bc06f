import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllEnvs());

const MAIL = 'mailto:bonjour@lune.fr?subject=Pagelin&body=%0A%0A%E2%80%94%0APagelin%201.4';
const QUI_L_A_DONNE = 'la personne qui t’a donné Pagelin';

test.each<[string, string | undefined, string, string]>([
  ['a mail address', ' bonjour@lune.fr ', 'bonjour@lune.fr', MAIL],
  ['a page, to which nobody can write', 'https://lune.fr/@contact', QUI_L_A_DONNE, ''],
  ['nobody', undefined, QUI_L_A_DONNE, ''],
])('a build that names %s tells readers whom to write to', async (_, ouEcrire, aQui, mail) => {
  vi.stubEnv('EXPO_PUBLIC_OU_ECRIRE', ouEcrire);
  vi.resetModules();
  const { PAGE_CONFIDENTIALITE, PAGE_MENTIONS_LEGALES, PHRASE_SANS_E_MAIL, adresseDeNousEcrire } = await import(
    './text-pages'
  );
  const { MOTS_DE_LA_CONNEXION } = await import('./login-words');
  expect(PHRASE_SANS_E_MAIL).toBe(`Écris à ${aQui}.`);
  expect(MOTS_DE_LA_CONNEXION.pasInviteeTexte).toContain(`écris à ${aQui}.`);
  expect(JSON.stringify(PAGE_CONFIDENTIALITE)).toContain(`en écrivant à ${aQui}.`);
  expect(JSON.stringify(PAGE_MENTIONS_LEGALES)).toContain(`Pour écrire : ${aQui}"`);
  expect(adresseDeNousEcrire(' 1.4 ')).toBe(mail);
});
