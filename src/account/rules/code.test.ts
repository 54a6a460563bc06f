import { expect, test } from 'vitest';
import {
  adresseBienFormee,
  codeGroupe,
  compteARebours,
  laConnexionEstReglee,
  libelleDesTraits,
  phraseDuRenvoi,
  reponseALaDemandeDeCode,
  reponseAuCode,
  sessionRelue,
  traitsDuChemin,
} from './code';
import { phraseDuSouci } from './login-words';

test.each([
  [' Ana@Lune.FR ', true],
  ['ana@lune', false],
  ['ana@lune.f', false],
  ['ana@a.b.c', true],
  ['a na@lune.fr', false],
  ['ana@@lune.fr', false],
  ['@lune.fr', false],
])('the address "%s" can receive a code: %s', (adresse, oui) => {
  expect(adresseBienFormee(adresse)).toBe(oui);
});

test.each([
  ['123-456', '123 456'],
  ['Ton code : 12345678', '123 456'],
  ['1234', '123 4'],
  ['123', '123'],
  ['', ''],
])('"%s" shows as "%s"', (texte, code) => {
  expect(codeGroupe(texte)).toBe(code);
});

test.each([
  [60, '1:00'],
  [59.01, '1:00'],
  [4.2, '0:05'],
  [-3, '0:00'],
  [Number.NaN, '0:00'],
])('%s seconds are left: %s', (secondes, texte) => {
  expect(compteARebours(secondes)).toBe(texte);
});

test('the countdown gives way to the link', () => {
  expect(phraseDuRenvoi(42)).toBe('Renvoyer le code dans 0:42');
  expect(phraseDuRenvoi(0)).toBe('Renvoyer le code');
});

test.each<[number, object | null, object]>([
  [200, { success: true }, { ok: true }],
  [200, { success: 'true' }, { ok: false, raison: 'relais' }],
  [429, { code: 'NOT_INVITED' }, { ok: false, raison: 'pas-invitee' }],
  [429, null, { ok: false, raison: 'limite' }],
  [429, { erreur: 'limite', reste: 7200 }, { ok: false, raison: 'limite', reste: 7200 }],
  [429, { code: 'RENVOI_TROP_TOT' }, { ok: false, raison: 'trop-tot', reste: 60 }],
  [429, { code: 'RENVOI_TROP_TOT', reste: 0 }, { ok: false, raison: 'trop-tot', reste: 60 }],
  [429, { code: 'RENVOI_TROP_TOT', reste: 90 }, { ok: false, raison: 'trop-tot', reste: 60 }],
  [429, { code: 'RENVOI_TROP_TOT', reste: 0.2 }, { ok: false, raison: 'trop-tot', reste: 1 }],
  [429, { code: 'RENVOI_TROP_TOT', reste: 'bientôt' }, { ok: false, raison: 'trop-tot', reste: 60 }],
  [400, { code: 'INVALID_EMAIL' }, { ok: false, raison: 'adresse' }],
  [502, { code: 'CODE_PAS_PARTI' }, { ok: false, raison: 'pas-parti' }],
])('asked for a code, the relay answers %i %o', (statut, corps, reponse) => {
  expect(reponseALaDemandeDeCode(statut, corps)).toEqual(reponse);
});

test.each<[number, object | null, object]>([
  [200, { token: ' abc ' }, { ok: true, jeton: 'abc' }],
  [200, { token: ' ' }, { ok: false, raison: 'relais' }],
  [400, { token: 'abc', code: 'INVALID_OTP' }, { ok: false, raison: 'faux' }],
  [400, { code: 'OTP_EXPIRED' }, { ok: false, raison: 'expire' }],
  [403, { code: 'TOO_MANY_ATTEMPTS' }, { ok: false, raison: 'trop-d-essais' }],
  [429, {}, { ok: false, raison: 'limite' }],
  [429, { erreur: 'limite', reste: '12' }, { ok: false, raison: 'limite' }],
])('given the code, the relay answers %i %o', (statut, corps, reponse) => {
  expect(reponseAuCode(statut, corps)).toEqual(reponse);
});

test.each<[string, number | undefined, string]>([
  ['an older relay doesn’t tell', undefined, 'une minute'],
  ['a few seconds', 12, 'une minute'],
  ['a little more than a minute', 61, '2 minutes'],
  ['an hour', 3600, '1 heure'],
  ['most of a day', 80_000, '23 heures'],
])('too many codes, to wait: %s', (_, reste, duree) => {
  expect(phraseDuSouci('limite', reste)).toBe(`Beaucoup d’essais d’un coup. Réessaie dans ${duree}.`);
});

test('a session that can’t serve is none', () => {
  expect(sessionRelue('{"jeton":" abc ","adresse":"Ana@Lune.fr","depuis":3}')).toEqual({
    jeton: 'abc',
    adresse: 'ana@lune.fr',
    depuis: '',
  });
  for (const texte of [
    '',
    'abc',
    '{"jeton":" ","adresse":"a@b.fr"}',
    '{"jeton":"abc","adresse":"a@b"}',
    '{"jeton":"abc"}',
  ]) {
    expect(sessionRelue(texte), texte).toBeNull();
  }
});

test('no relay without a safe address', () => {
  expect(['https://', 'https://r', 'http://r.fr', 'https://r .fr', ''].map(laConnexionEstReglee)).toEqual([
    false,
    true,
    false,
    false,
    false,
  ]);
});

test('the dashes follow the way', () => {
  expect(traitsDuChemin('creer', 'accords')).toEqual(['fait', 'fait', 'fait', 'enCours', 'aVenir', 'aVenir', 'aVenir']);
  expect(libelleDesTraits('creer', 'accords')).toBe('Étape 4 sur 7');
  expect(traitsDuChemin('retrouver', 'toi')).toEqual(['aVenir', 'aVenir']);
  expect(libelleDesTraits('retrouver', 'toi')).toBe('');
  expect(traitsDuChemin('autre' as 'creer', 'code')).toEqual([]);
});
