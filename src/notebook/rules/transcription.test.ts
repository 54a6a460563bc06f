import { expect, test } from 'vitest';
import {
  type AffichageDeLaRetranscription,
  blocDeLaRetranscription,
  choixDeLaLangue,
  demandeDeRetranscription,
  etatDUneErreurDeRetranscription,
  etatDUneFinDeRetranscription,
  langueDeLaRetranscription,
  leTelephoneSaitRetranscrire,
  retranscritSeuleALArret,
} from './transcription';

test.each<[string, Parameters<typeof leTelephoneSaitRetranscrire>[0], boolean]>([
  ['an old Android', { briqueLa: true, os: 'android', version: 32 }, false],
  ['Android 13', { briqueLa: true, os: 'android', version: '33' }, true],
  ['a phone that says it can’t', { briqueLa: true, os: 'android', version: 34, surLeTelephone: false }, false],
  ['an iPhone', { briqueLa: true, os: 'ios', surLeTelephone: null }, true],
  ['a phone without recogniser', { os: 'ios' }, false],
  ['a browser', { briqueLa: true, os: 'web' }, false],
])('%s transcribes: %s', (_, telephone, sait) => {
  expect(leTelephoneSaitRetranscrire(telephone)).toBe(sait);
});

test.each<[string, string]>([
  ['fr_FR', 'fr-FR'],
  ['FR', 'fr-FR'],
  ['en', 'en-US'],
  ['pt_BR', 'pt-BR'],
  ['zh-Hans-CN', 'zh-CN'],
  ['ja', 'ja'],
  ['', 'fr-FR'],
  ['12', 'fr-FR'],
])('the phone’s "%s" is %s', (locale, langue) => {
  expect(langueDeLaRetranscription(locale)).toBe(langue);
});

test.each<[string, Parameters<typeof choixDeLaLangue>[1], unknown]>([
  ['the exact language, whatever its case', { installees: ['fr-CA', 'fr_fr'] }, { langue: 'fr-fr' }],
  ['the same language of another country', { installees: ['en-US', 'fr-CA'] }, { langue: 'fr-CA' }],
  ['a language to download', { installees: ['en-US'], connues: ['fr-FR'] }, { langue: 'fr-FR', etat: 'aTelecharger' }],
  ['no download', { installees: ['en-US'], connues: ['fr-FR'], peutTelecharger: false }, { etat: 'langue' }],
  ['a language nobody knows', { installees: [], connues: ['en-US'] }, { etat: 'langue' }],
  ['no list', {}, { langue: 'fr-FR' }],
])('French, with %s', (_, telephone, choix) => {
  expect(choixDeLaLangue('fr-FR', telephone)).toEqual(choix);
});

test('a transcription ends in a state that can be told, or in none', () => {
  expect(['aborted', 'no-speech', 'network', 'language-not-downloaded'].map(etatDUneErreurDeRetranscription)).toEqual([
    null,
    'rien',
    'panne',
    'aTelecharger',
  ]);
  expect([' ', 'bonjour'].map(etatDUneFinDeRetranscription)).toEqual(['rien', null]);
});

test('what the reader wrote is never replaced without asking', () => {
  expect(demandeDeRetranscription({ texte: 'dit', automatique: true })).toBe('directe');
  expect(demandeDeRetranscription({ texte: 'écrit' })).toBe('feuille');
  expect(retranscritSeuleALArret({ peut: true, texte: ' ' })).toBe(true);
  expect(retranscritSeuleALArret({ peut: true, gardee: true })).toBe(false);
});

test.each<[string, Parameters<typeof blocDeLaRetranscription>[0], Partial<AffichageDeLaRetranscription>]>([
  [
    'while it runs, whatever else holds',
    { peut: false, etat: 'enCours', texte: 'dit', automatique: true },
    { intitule: 'en cours…', attente: true, champ: false, replie: false, phrase: null },
  ],
  ['on a phone that can’t', { etat: 'panne' }, { phrase: expect.stringMatching(/^Ce téléphone ne/), reessayer: false }],
  ['after a failure', { peut: true, etat: 'panne' }, { reessayer: true, lien: null }],
  ['in a language the phone can’t', { peut: true, etat: 'langue' }, { reessayer: false, lien: null }],
  ['untouched', { peut: true, texte: 'dit', automatique: true }, { intitule: 'automatique', replie: true, lien: null }],
  ['corrected', { peut: true, texte: 'dit' }, { intitule: null, replie: false, lien: 'Retranscrire ma voix' }],
  [
    'with a language to download',
    { peut: true, etat: 'aTelecharger', langue: 'de-DE' },
    {
      phrase: expect.stringMatching(/^L’allemand n’est pas encore .* Il se télécharge/),
      lien: 'Télécharger l’allemand',
      telecharger: true,
    },
  ],
  [
    'with one that has no name here',
    { peut: true, etat: 'aTelecharger', langue: 'sv' },
    { phrase: expect.stringMatching(/^Cette langue n’est .* Elle se/), lien: 'Télécharger cette langue' },
  ],
])('the block under a voice, %s', (_, voix, bloc) => {
  expect(blocDeLaRetranscription(voix)).toMatchObject(bloc);
});
