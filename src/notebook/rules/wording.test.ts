import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import type { FiltreDuCarnet } from './traces';
import {
  enCoursDAbord,
  jourDeLaMarge,
  libelleParleDeLaLigne,
  lienDesTracesDuLivre,
  ligneDeLaCarteDeLaPage,
  messageDeLaTraceGardee,
  momentDeLaTrace,
  momentParleDeLaTrace,
  parleDuLivreDeLaTrace,
  phraseDesPages,
  phraseDuBilanDuCarnet,
  phraseDuCompte,
  phraseDuRienTrouve,
  referenceDeLaLigne,
  texteDeLaLigne,
  titreDeLaTrace,
} from './wording';

test('the books being read are offered first, each group in its order', () => {
  const livres = [...'AbCd'].map((id) => ({ id, enCours: id === id.toLowerCase() }));
  expect(
    enCoursDAbord(livres)
      .map(({ id }) => id)
      .join(''),
  ).toBe('bdAC');
});

test('a kept trace is named', () => {
  expect(messageDeLaTraceGardee('voix')).toBe('Voix gardée');
  expect(messageDeLaTraceGardee('dessin')).toBe('Trace gardée');
});

test('the book of a trace is told in a line', () => {
  expect(ligneDeLaCarteDeLaPage({ auteurs: ['Ana Sol', '', 'Paul Roc'], etatLecture: 'En cours' })).toBe(
    'Ana Sol, Paul Roc · en cours',
  );
  expect(ligneDeLaCarteDeLaPage({ auteurs: [], etatLecture: 'À lire' })).toBe('à lire');
});

test('a trace on its own page is named by its kind and its day', () => {
  const maintenant = new Date(2025, 5, 20);
  expect(titreDeLaTrace({ type: 'citation', dateCreation: '2025-03-03T10:00:00Z' }, maintenant)).toBe(
    'Citation · 3 mars',
  );
  expect(titreDeLaTrace({ type: 'dessin', dateCreation: '' }, maintenant)).toBe('Note');
  expect([1, 2, 1000].map(lienDesTracesDuLivre)).toEqual([
    '',
    'Les 2 traces de ce livre',
    'Les 1\u202F000 traces de ce livre',
  ]);
});

/** A Tuesday, two days after the clocks went forward. */
const MARDI = new Date(2025, 3, 1, 20);

test.each<[string, Date, string, string, string]>([
  ['tonight', new Date(2025, 3, 1, 18), 'ce soir', 'ce soir', 'mar.'],
  ['before dawn yesterday', new Date(2025, 2, 31, 4, 59), 'hier dans la nuit', 'hier dans la nuit', 'lun.'],
  ['on the short day', new Date(2025, 2, 30, 1), 'dimanche', 'dimanche 30 mars', 'le 30'],
  ['a week ago', new Date(2025, 2, 25, 23), 'le 25 mars', 'le 25 mars', 'le 25'],
  ['eleven months ago', new Date(2024, 4, 1), 'le 1er mai', 'le 1er mai', 'le 1er'],
  ['twelve months ago', new Date(2024, 3, 30), 'le 30 avril 2024', 'le 30 avril 2024', 'le 30'],
  ['later this month', new Date(2025, 3, 3), 'le 3', 'le 3 avril', 'jeu.'],
])('a trace written %s', (_, date, ...attendus) => {
  const dire = [momentDeLaTrace, momentParleDeLaTrace, jourDeLaMarge];
  expect(dire.map((regle) => regle(date.toISOString(), MARDI))).toEqual(attendus);
  expect(dire.map((regle) => regle('?', MARDI))).toEqual(['', '', '']);
});

test.each<[Parameters<typeof uneTrace>[0], string]>([
  [{ type: 'photo', texte: ' La marge\nsuite' }, 'La marge'],
  [{ type: 'voix', texte: 'Mon mot', retranscription: 'Dit' }, 'Mon mot'],
  [{ type: 'voix', retranscription: 'Dit', retranscriptionEtat: 'enCours' }, '« Dit »'],
  [{ type: 'voix', retranscriptionEtat: 'enCours' }, 'Voix · retranscription en cours…'],
  [{ type: 'voix', retranscriptionEtat: 'panne' }, 'Voix sans mot ni retranscription'],
])('the line of %j', (champs, texte) => {
  expect(texteDeLaLigne(uneTrace(champs))).toBe(texte);
});

test('a bare number is a page, unless the trace comes from an edition that is listened to', () => {
  const voix = uneTrace({ type: 'voix', texte: 'Oui', repere: '12', dureeSon: 61_900 });
  expect(referenceDeLaLigne(voix)).toBe('La Brume · p. 12');
  expect(libelleParleDeLaLigne(voix, MARDI)).toBe('Voix, La Brume, page 12, 1 minute 1 seconde, le 3 mars 2024. Oui');
  expect(parleDuLivreDeLaTrace(voix)).toBe('La Brume, Ana Sol, page 12. Ouvrir la fiche du livre.');
  const sansAuteur = { ...voix, livre: { ...voix.livre, titre: 'Où es-tu ?', auteurs: [] }, repere: '' };
  expect(parleDuLivreDeLaTrace(sansAuteur)).toBe('Où es-tu ? Ouvrir la fiche du livre.');
  const autreEdition = { maison: 'Lierre', format: '', support: 'Audio' };
  const ecoutee = uneTrace({ type: 'photo', repere: '12', supportDeLaTrace: 'Audio', autreEdition });
  expect(referenceDeLaLigne(ecoutee)).toBe('La Brume · 12 · Lierre, audio');
  expect(libelleParleDeLaLigne(ecoutee, MARDI)).toBe('Photo, La Brume, 12, le 3 mars 2024.');
});

const MOT = { genre: 'mot', valeur: 'phare', cle: 'phare' } as const;

test('the summary tells what is shown and why', () => {
  const filtre = { type: 'note', themes: ['mer'], etiquettes: [MOT], inverse: true, triLivre: 'titre' } as const;
  expect(phraseDuBilanDuCarnet({ ...filtre, combien: 2 })).toBe('2 notes · mer · « phare » · plus anciennes d’abord');
  expect(phraseDuBilanDuCarnet({ triLivre: 'auteur', inverse: true, recherche: ' a', affichage: 'livre' })).toBe(
    '0 trace · 0 livre · « a » · par auteur',
  );
  expect(phraseDuCompte(['voix', 'citation', 'voix'].map((type) => ({ type })))).toBe('1 citation · 2 voix');
});

test.each<[Partial<FiltreDuCarnet>, string, string | null]>([
  [{ themes: ['mer'], recherche: 'x', type: 'note' }, 'Aucune trace ne répond à tout ça.', 'Tout effacer'],
  [{ recherche: 'zèbre ', type: 'note' }, 'Aucune note ne contient « zèbre ».', 'Chercher « zèbre » dans tes livres'],
  [{ themes: ['mer'] }, 'Aucune trace avec le thème « mer ».', null],
  [{ themes: ['mer', 'nuit'], type: 'voix' }, 'Aucune voix avec ces thèmes.', null],
  [{ type: 'voix' }, 'Pas encore de voix dans ton carnet.', null],
])('nothing found with %j', (filtre, phrase, action) => {
  expect(phraseDuRienTrouve(filtre)).toMatchObject({ phrase, action });
});

test('page marks tell which copy they come from', () => {
  const edition = { editeur: 'Éditions du Lac.', format: 'Poche', pages: 312 };
  expect(phraseDesPages({ ...edition, support: 'Papier' })).toBe(
    'Les pages renvoient à mon exemplaire, Éditions du Lac · Poche · 312 p.',
  );
  expect(phraseDesPages({ ...edition, support: 'Audio' })).toBe(
    'Les horodatages renvoient à mon exemplaire, Éditions du Lac.',
  );
  expect(phraseDesPages({ support: 'Papier' })).toBe('');
});
