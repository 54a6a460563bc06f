import { expect, test } from 'vitest';
import {
  consequenceDeNePasEnregistrer,
  enTeteDeLaSeance,
  libelleDeLaCarteAuRepos,
  libellesEnSeance,
  ligneAuRepos,
  ligneDeCommencer,
  ligneEnSeance,
  messageDeSeanceGardee,
  phraseDeLaDerniereSeance,
  phraseDesLectures,
  precisionDuStatut,
  quandLu,
  quandRelatif,
} from './session-wording';

const MAINTENANT = new Date(2025, 5, 20, 0, 1);

function ilYA(jours: number): Date {
  return new Date(2025, 5, 20 - jours, 23, 59);
}

test.each([
  [-1, ''],
  [0, 'aujourd’hui'],
  [1, 'hier'],
  [3, 'mardi'],
  [5, 'dimanche'],
  [6, 'il y a 6 jours'],
  [30, 'il y a un mois'],
  [45, 'il y a 2 mois'],
  [340, 'il y a un an'],
  [548, 'il y a 2 ans'],
])('%i days ago is "%s"', (jours, quand) => {
  expect(quandRelatif(ilYA(jours), MAINTENANT)).toBe(quand);
});

test('a day that is named needs no verb', () => {
  expect(quandLu(ilYA(1).toISOString(), MAINTENANT)).toBe('lu hier');
  expect(quandLu(ilYA(3).toISOString(), MAINTENANT)).toBe('mardi');
  expect(quandLu('', MAINTENANT)).toBe('');
});

test.each<[string, Parameters<typeof precisionDuStatut>[0]]>([
  ['3 mars 2024', { etatLecture: 'Lu', dateFin: '2024-03-03T12:00:00Z', pageAtteinte: 12 }],
  ['mars 2024', { etatLecture: 'Lu', dateFin: '2024-03-01T12:00:00Z', precisionFin: 'mois', pageAtteinte: null }],
  ['2019', { etatLecture: 'Lu', dateFin: '2019-01-01T12:00:00Z', precisionFin: 'annee', pageAtteinte: null }],
  ['', { etatLecture: 'Lu', dateFin: null, precisionFin: 'mois', pageAtteinte: null }],
  ['p. 120', { etatLecture: 'Abandonné', dateFin: '2024-03-03T12:00:00Z', pageAtteinte: 120 }],
  ['', { etatLecture: 'En cours', dateFin: null, pageAtteinte: 120 }],
])('beside the status of the form: "%s"', (precision, livre) => {
  expect(precisionDuStatut(livre)).toBe(precision);
});

test('the last session is recalled before the next', () => {
  const seance = { debut: ilYA(1).toISOString(), duree: 1500, pageFin: 112 };
  expect(phraseDeLaDerniereSeance(seance, MAINTENANT)).toBe('Dernière séance hier : 25 min, jusqu’à la p. 112.');
  expect(phraseDeLaDerniereSeance({ ...seance, duree: 3900, pageFin: null }, MAINTENANT)).toBe(
    'Dernière séance hier : 1 h 05.',
  );
  const avantLHeure = { ...seance, debut: ilYA(-1).toISOString(), pageFin: null };
  expect(phraseDeLaDerniereSeance(avantLHeure, MAINTENANT)).toBe('Dernière séance : 25 min.');
  expect(phraseDeLaDerniereSeance(null)).toBe('Ta première séance avec ce livre.');
  expect(enTeteDeLaSeance({ livre: { titre: 'La Mer' }, pageDepart: 1200 })).toBe('La Mer · depuis la p. 1200');
});

test('an open session says its state', () => {
  const seance = {
    debut: ilYA(0).toISOString(),
    fin: null,
    duree: null,
    secondesEnPause: 0,
    objectif: null,
    pauseDepuis: null,
  };
  const enPause = { ...seance, pauseDepuis: seance.debut, livre: { titre: 'La Mer' } };
  expect(libellesEnSeance(enPause, MAINTENANT)).toEqual({
    carte: 'Séance en pause, La Mer, ouvrir la séance',
    bouton: 'Reprendre la séance',
    trace: 'Ajouter une trace à La Mer',
    arreter: 'Arrêter la séance',
  });
  expect(libellesEnSeance(seance, MAINTENANT)).toMatchObject({ bouton: 'Mettre en pause', trace: 'Ajouter une trace' });
  expect(ligneEnSeance(enPause, MAINTENANT).texte).toBe('Le marque-page est posé');
});

test('a kept session says what was read, a discarded one what is lost', () => {
  expect(messageDeSeanceGardee({ duree: 720, pages: 8 })).toBe('Séance gardée · 12 min, 8 pages');
  expect(messageDeSeanceGardee({ duree: 30, pages: -2 })).toBe('Séance gardée · moins d’une minute');
  const perdu = [30, 60, 900, 3660].map((secondes) => consequenceDeNePasEnregistrer(secondes).split('.')[0]);
  expect(perdu).toEqual([
    'La page du livre ne change pas',
    'Cette minute ne sera pas comptée',
    'Les 15 minutes ne seront pas comptées',
    'Les 1 h 01 ne seront pas comptées',
  ]);
});

test('books in progress are counted in words, then in figures', () => {
  expect([0, 1, 3, 1000].map(phraseDesLectures)).toEqual([
    '',
    'Un livre ouvert.',
    'Trois livres ouverts, du dernier lu au plus ancien.',
    '1\u202F000 livres ouverts, du dernier lu au plus ancien.',
  ]);
  expect([0, 1, 2].map(ligneDeCommencer)).toEqual([
    'Dans ta bibliothèque',
    'Tu as un livre à lire',
    'Parmi tes 2 livres à lire',
  ]);
});

test('a card of the readings says the book, the page and its place', () => {
  const livre = { titre: 'La Mer', pageAtteinte: 12, pages: 300 };
  expect(libelleDeLaCarteAuRepos(livre, 1, 3)).toBe('La Mer, page 12 sur 300, lecture 2 sur 3, ouvrir la fiche');
  expect(libelleDeLaCarteAuRepos({ ...livre, pageAtteinte: null })).toBe('La Mer, ouvrir la fiche');
  expect(ligneAuRepos({ auteurs: ['Anne', 'Luc'], derniereLecture: null }, MAINTENANT)).toBe('Anne & Luc');
});
