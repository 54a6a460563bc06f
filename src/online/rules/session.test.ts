import { expect, test } from 'vitest';
import {
  adresseBienFormee,
  laConnexionEstReglee,
  reponseALaDemandeDeCode,
  reponseALaSuppression,
  reponseAuCode,
  sessionRelue,
} from './session';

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

test('only a clear yes of the relay deletes anything', () => {
  expect(reponseALaSuppression({ statut: 200, corps: { supprime: true } })).toEqual({ ok: true });
  expect(reponseALaSuppression({ statut: 200, corps: { supprime: 'oui' } })).toEqual({ ok: false, raison: 'relais' });
  expect(reponseALaSuppression({ statut: 200, corps: null })).toEqual({ ok: false, raison: 'sans-reponse' });
  expect(reponseALaSuppression({ statut: 401, corps: null })).toEqual({ ok: false, raison: 'session' });
  expect(reponseALaSuppression({ raison: 'delai' })).toEqual({ ok: false, raison: 'delai' });
  expect(reponseALaSuppression(null)).toEqual({ ok: false, raison: 'relais' });
});
