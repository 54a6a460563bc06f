import { expect, test } from 'vitest';
import {
  auteursDUneLigne,
  collectionsARenommer,
  collectionsProches,
  deLaMaison,
  detailDUneCarteDeMaison,
  detailDUneEditionLiee,
  detailDUnLivreDeLaMaison,
  erreurDeLAnnee,
  erreurDuSite,
  laCarteDeLaMaison,
  libelleParleDUnLivreDeLaMaison,
  libelleParleDuSite,
  ligneDeLaMaison,
  maisonSansRenseignement,
  phraseDeLaSuppressionDeLaMaison,
  phraseDesEditionsLiees,
  premierePhrase,
  quandTuVoudrasDUneFiche,
  raisonDeGarderLaMaison,
  siteAffiche,
  siteEnSaisie,
  villeEtFondation,
} from './publisher-wording';

test.each([
  ['Le Lierre', 'du Lierre'],
  ['Les Hautes Terres', 'des Hautes Terres'],
  ['Éditions du Lierre', 'des Éditions du Lierre'],
  ['Ombelle', 'd’Ombelle'],
  ['Hirondelle', 'd’Hirondelle'],
  ['Étoile', 'd’Étoile'],
  ['Lerne', 'de Lerne'],
])('%s becomes "%s"', (nom, elide) => {
  expect(deLaMaison(nom)).toBe(elide);
});

test.each<[string, string, Parameters<typeof ligneDeLaMaison>[0]]>([
  ['Arles · France · depuis 1978', 'Arles · depuis 1978', { ville: ' Arles ', pays: 'France', anneeFondation: 1978 }],
  ['France', '', { pays: 'France' }],
  ['Fondée en 1978', 'Depuis 1978', { anneeFondation: 1978 }],
  ['', '', { ville: ' ', anneeFondation: null }],
])('a publisher reads "%s", and "%s" on its card', (ligne, carte, maison) => {
  expect(ligneDeLaMaison(maison)).toBe(ligne);
  expect(villeEtFondation(maison)).toBe(carte);
});

test('a protocol alone is no web site', () => {
  expect(maisonSansRenseignement({ siteWeb: 'https://' })).toBe(true);
  expect(maisonSansRenseignement({ siteWeb: 'lierre.fr' })).toBe(false);
  expect(siteAffiche(' HTTPS://www.lierre.fr/livres// ')).toBe('lierre.fr/livres');
  expect(siteEnSaisie('https://lierre.fr')).toBe('lierre.fr');
  expect(siteEnSaisie('http://lierre.fr')).toBe('http://lierre.fr');
  expect(libelleParleDuSite('Le Lierre', 'https://lierre.fr/')).toBe('Site du Lierre, lierre.fr. Ouvre le navigateur');
});

const SANS_FIN = 'Ce n’est pas une adresse : il manque la fin, « .fr » par exemple.';
const PAS_UN_SITE = 'Ce n’est pas une adresse de site.';

test.each([
  ['', ''],
  ['www.lierre.fr/livres/', ''],
  ['HTTPS://LIERRE.FR', ''],
  ['lierre', SANS_FIN],
  ['http://lierre/page.html', SANS_FIN],
  ['le lierre.fr', PAS_UN_SITE],
  ['lierre.f', PAS_UN_SITE],
  ['.lierre.fr', PAS_UN_SITE],
  ['lierre..fr', PAS_UN_SITE],
])('the typed site "%s": "%s"', (site, erreur) => {
  expect(erreurDuSite(site)).toBe(erreur);
});

test('a founding year is a whole year, next year at the latest', () => {
  const prochaine = new Date().getFullYear() + 1;
  const fautes = ['', '1949', String(prochaine), String(prochaine + 1), '0', '19.5', 'mil neuf cent'].map(
    erreurDeLAnnee,
  );
  expect(fautes.map((faute) => faute !== '')).toEqual([false, false, false, true, true, true, true]);
});

test('a book of a publisher tells its authors, its year and its editions there', () => {
  const livre = {
    titre: 'La Mer',
    auteurs: ['Anne', 'Luc', 'Zoé'],
    anneePublication: 1998,
    editionsIci: 2,
    etatLecture: 'Lu' as const,
  };
  expect(detailDUnLivreDeLaMaison(livre)).toBe('Anne et 2 autres · 1998 · 2 éditions');
  expect(libelleParleDUnLivreDeLaMaison(livre)).toBe('La Mer, Anne et 2 autres, 1998, 2 éditions, Lu');
  expect(detailDUnLivreDeLaMaison({ auteurs: ['Anne'], anneePublication: null, editionsIci: 1 })).toBe('Anne');
  expect(auteursDUneLigne(['Anne', ' ', 'Luc'])).toBe('Anne, Luc');
});

test('collections written almost alike are told once, at the last of them', () => {
  expect(collectionsProches(['Poche Noire', 'Polar', 'poche-noire', 'POCHE NOIRE', 'Polar', '', ' '])).toEqual([
    '',
    '',
    '',
    '« Poche Noire », « poche-noire » et « POCHE NOIRE » s’écrivent presque pareil. Donne-leur le même nom pour les réunir.',
    '',
    '',
    '',
  ]);
  expect(collectionsProches(['Книги', 'Проза', 'Книги 2', 'Проза 2'])).toEqual(['', '', '', '']);
});

test('only a new name is a new name', () => {
  const lignes = [
    { ancien: 'Polar', nom: ' Polar ' },
    { ancien: 'Poche', nom: ' ' },
    { ancien: 'Noire', nom: ' Rouge ' },
  ];
  expect(collectionsARenommer(lignes)).toEqual([{ ancien: 'Noire', nouveau: 'Rouge' }]);
});

test('the two cards of a reunion say what each has', () => {
  expect(detailDUneCarteDeMaison({})).toBe('0 édition');
  expect(detailDUneCarteDeMaison({ anneeFondation: 1978, editions: 2, collections: ['Poche', 'Noire'] })).toBe(
    'Fondée en 1978 · 2 éditions · Poche, Noire',
  );
});

test.each([
  ['Liée à 1 édition. Change sa maison pour la supprimer.', 1, 2],
  ['Liée à 3 éditions. Change leur maison pour la supprimer.', 3, 2],
  ['Liée à 1 envie. Retire-la de Mes envies, ou change sa maison, pour la supprimer.', 0, 1],
  ['Liée à 2 envies. Retire-les de Mes envies, ou change leur maison, pour la supprimer.', 0, 2],
  ['', 0, 0],
])('"%s"', (raison, editions, envies) => {
  expect(raisonDeGarderLaMaison(editions, envies)).toBe(raison);
});

test('the editions that hold a publisher are named one by one', () => {
  expect(phraseDesEditionsLiees(1, ' Lierre ')).toBe('Change sa maison pour supprimer Lierre.');
  expect(phraseDesEditionsLiees(2, 'Lierre')).toBe('Change leur maison pour supprimer Lierre.');
  expect(detailDUneEditionLiee({ support: 'Papier', anneeEdition: 1998, monExemplaire: true })).toBe(
    'Papier · 1998 · Mon exemplaire',
  );
  expect(detailDUneEditionLiee({ support: null, anneeEdition: null, monExemplaire: false })).toBe('autre édition');
});

test.each([
  ['La fiche du Lierre sera supprimée.', '', ''],
  ['La fiche du Lierre et sa présentation seront supprimées.', 'Fondée…', ''],
  ['La fiche du Lierre et son logo seront supprimés.', ' ', 'a.png'],
  ['La fiche du Lierre, sa présentation et son logo seront supprimés.', 'Fondée…', 'a.png'],
])('%s', (phrase, presentation, logo) => {
  expect(phraseDeLaSuppressionDeLaMaison({ nom: 'Le Lierre', presentation, logo })).toBe(
    `${phrase} Aucune de tes éditions n’en dépend.`,
  );
});

test.each([
  ['Fondée par deux amies.\nElle publie des récits.', 'Fondée par deux amies.'],
  ['Ed. 2.0', 'Ed.'],
  ['Version 2.0', 'Version 2.0'],
  [' ', ''],
])('the first sentence of "%s"', (texte, phrase) => {
  expect(premierePhrase(texte)).toBe(phrase);
});

test('the card to share leaves out the country and the books that have gone', () => {
  const maison = { nom: ' Lierre ', ville: 'Arles', anneeFondation: null, presentation: null };
  const livres = [
    { id: 'A', plusChezMoi: null },
    { id: 'B', plusChezMoi: '{"quoi":"perdu"}' },
  ];
  expect(laCarteDeLaMaison(maison, livres)).toMatchObject({
    nom: 'Lierre',
    ligne: 'Arles',
    phrase: '',
    compte: '1 livre chez moi',
  });
});

test('a text that is being looked for isn’t asked of the reader', () => {
  expect(quandTuVoudrasDUneFiche('biographie', { texte: ' ' })).toEqual([
    { cle: 'biographie', libelle: 'Ajouter une biographie' },
  ]);
  expect(quandTuVoudrasDUneFiche('biographie', { texte: '', enCours: true })).toEqual([]);
  expect(quandTuVoudrasDUneFiche('presentation', { texte: 'Fondée…' })).toEqual([]);
});
