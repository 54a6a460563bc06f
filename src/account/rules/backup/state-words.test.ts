import { expect, test } from 'vitest';
import {
  ceQuiEstALAbri,
  type EtatDeLaSauvegarde,
  etatDeLaCarte,
  lignesDeLaPremiereSauvegarde,
  phraseDeLaSauvegardeFaite,
  phraseDesFichiersQuiSuivront,
  phraseDuNonEnvoi,
  quandEnLigne,
} from './state-words';

const MAINTENANT = new Date(2026, 2, 30, 23);

test.each<[string, Date, string]>([
  ['this morning', new Date(2026, 2, 30, 9, 5), 'aujourd’hui à 9:05'],
  ['this evening', new Date(2026, 2, 30, 18), 'ce soir à 18:00'],
  ['yesterday, a day of 23 hours', new Date(2026, 2, 29, 0, 30), 'hier à 0:30'],
  ['another year', new Date(2025, 2, 1, 9, 5), 'le 1 mars à 9:05'],
])('%s', (_, instant, phrase) => {
  expect(quandEnLigne(instant.toISOString(), MAINTENANT)).toBe(phrase);
});

const HIER = new Date(2026, 2, 29, 22, 10).toISOString();

test.each<[Partial<EtatDeLaSauvegarde>, string]>([
  [{}, 'Pas encore à jour'],
  [{ derniere: HIER }, 'À jour · hier à 22:10'],
  [{ reseau: 'sans-reseau' }, 'Pas de connexion'],
  [{ reseau: 'sans-reseau', derniere: HIER }, 'Pas de connexion · dernière hier à 22:10'],
  [
    { reseau: 'sans-reseau', enAttente: 1, photos: 2, voix: 1 },
    'En attente du réseau · 1 changement, 2 photos, 1 voix',
  ],
  [{ enCours: true, enAttente: 3 }, 'Sauvegarde en cours…'],
  [{ enCours: true, derniere: HIER }, 'À jour · hier à 22:10'],
  [{ enAttente: 3, photos: 1 }, '3 changements, 1 photo en attente'],
  [{ photos: 2, plein: true, fichiersEnCours: true }, 'Espace en ligne plein · 2 photos'],
  [{ photos: 2, attendLeWifi: true }, 'En attente du Wi-Fi · 2 photos'],
  [{ voix: 2 }, '2 voix en attente'],
  [{ derniere: HIER, aVider: true }, 'Ancienne copie pas encore effacée'],
])('the backup in one line: %o', (etat, ligne) => {
  expect(etatDeLaCarte(etat, MAINTENANT)).toBe(ligne);
});

test('what is sheltered', () => {
  expect(ceQuiEstALAbri({})).toBe('0 livre, 0 trace et 0 étagère');
  expect(phraseDeLaSauvegardeFaite({ livres: 12, traces: 30, etageres: 2, photos: 4 })).toBe(
    '12 livres, 30 traces, 2 étagères et 4 photos sont gardés en ligne.',
  );
  expect(phraseDeLaSauvegardeFaite({ livres: 1 })).toBe('1 livre, 0 trace et 0 étagère est gardé en ligne.');
});

test('one line at most is under way', () => {
  const comptes = { livres: 10, livresPartis: 4, traces: 5, tracesParties: 2, voix: 1, voixParties: 0 };
  expect(lignesDeLaPremiereSauvegarde(comptes)).toEqual([
    { etat: 'en-cours', texte: '4 livres sur 10' },
    { etat: 'a-venir', texte: '2 traces sur 5' },
    { etat: 'a-venir', texte: '1 voix' },
  ]);
  expect(lignesDeLaPremiereSauvegarde({ livres: 0, livresPartis: 0, traces: 0, tracesParties: 0 })).toEqual([
    { etat: 'fait', texte: '0 livre' },
    { etat: 'fait', texte: '0 trace' },
  ]);
});

test('the files that follow', () => {
  expect(phraseDesFichiersQuiSuivront({ photos: 1 })).toBe('1 photo partira dès que possible.');
  expect(phraseDesFichiersQuiSuivront({ photos: 3, voix: 1, attendLeWifi: true })).toBe(
    '3 photos et 1 voix partiront sur le Wi-Fi.',
  );
  expect(phraseDesFichiersQuiSuivront({ photos: 1, plein: true })).toMatch(/^Ton espace en ligne est plein/);
  expect(phraseDesFichiersQuiSuivront({ plein: true })).toBe('');
});

test('why nothing left', () => {
  expect(phraseDuNonEnvoi('reseau')).toBe('Pas de réseau : tes changements partiront à son retour.');
  expect(phraseDuNonEnvoi('reseau', false)).toMatch(/^Pas de réseau : rien n’est parti/);
  expect(phraseDuNonEnvoi('lune')).toMatch(/^Le relais n’a pas répondu comme prévu/);
});
