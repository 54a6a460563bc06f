import { expect, test } from 'vitest';
import { type LieuNote, lieuLibre } from '../../places/rules/places';
import { extraitDeLaDescription } from './shelf-search';
import {
  bilanDesEnvies,
  chercherDansMesEnvies,
  enviesDeLaRechercheDeLivres,
  grouperMesEnvies,
  laPorteDesEnviesSeMontre,
  sousTexteParLibrairie,
} from './wish-search';

const LE_SILO = {
  id: 'silo',
  titre: 'Le Silo',
  auteurs: ['Ana Sol'],
  lieu: lieuLibre('Chez Sœur Anne'),
  mot: 'Maud m’en parle depuis des années, et surtout de ce long passage sur les phares de Bretagne',
};
const LA_BRUME = { id: 'brume', titre: 'La Brume du phare', auteurs: ['Paul Roc'], lieu: null, mot: '' };
const ENVIES = [LE_SILO, LA_BRUME];

test.each<[string, string, string[]]>([
  ['titles come before words', 'phare', ['brume', 'silo']],
  ['title and author together', 'silo sol', ['silo']],
  ['a place, its œ spelled out', 'soeur', ['silo']],
  ['a word is missing', 'silo roc', []],
  ['nothing to look for', '…', ['silo', 'brume']],
])('%s', (_, recherche, ids) => {
  expect(chercherDansMesEnvies(ENVIES, recherche).trouvees.map(({ id }) => id)).toEqual(ids);
});

test('a wish found by its word shows where it says it', () => {
  expect(chercherDansMesEnvies(ENVIES, 'phares')).toMatchObject({
    parLeLieu: false,
    parLeMot: { silo: '«\u00A0…ce long passage sur les phares de Bretagne\u00A0»' },
  });
  expect(chercherDansMesEnvies(ENVIES, 'anne')).toMatchObject({ parLeLieu: true, parLeMot: {} });
});

test.each<[string, string, string]>([
  ['a match near the beginning', `${'a'.repeat(39)} phare`, `${'a'.repeat(39)} phare`],
  ['a match further on', `Vingt-deux ${'b'.repeat(29)}, phare`, `…${'b'.repeat(29)}, phare`],
  ['past an œ', `Une sœur au long cours${' et'.repeat(8)} phare`, `…et${' et'.repeat(7)} phare`],
])('%s', (_, texte, extrait) => {
  expect(extraitDeLaDescription(texte, 'phare')).toBe(extrait);
});

test('wishes stay out of a list that is narrowed', () => {
  const ouverte = { recherche: 'silo', chercheOuverte: true };
  expect(enviesDeLaRechercheDeLivres(ENVIES, ouverte).trouvees).toEqual([LE_SILO]);
  for (const filtre of [
    { statut: 'Lu' as const },
    { chezMoi: 'pretes' },
    { plusChezMoi: true },
    { filtreVenu: true },
  ]) {
    expect(enviesDeLaRechercheDeLivres(ENVIES, { ...ouverte, ...filtre }).trouvees).toEqual([]);
    expect(laPorteDesEnviesSeMontre({ combienDEnvies: 2, chercheOuverte: false, ...filtre })).toBe(false);
  }
  expect(enviesDeLaRechercheDeLivres(ENVIES, { ...ouverte, recherche: ' ' }).trouvees).toEqual([]);
  expect(laPorteDesEnviesSeMontre({ combienDEnvies: 2, chercheOuverte: false, chezMoi: 'ailleurs' })).toBe(true);
});

function envie(id: string, auteur: string, lieu: LieuNote | null = null, premierAuteurId: string | null = null) {
  return { id, auteurs: auteur ? [auteur] : [], premierAuteurId, triAuteur: null, lieu };
}

function librairie(nom: string, sourceId: string): LieuNote {
  return {
    type: 'librairie',
    nom,
    sourceId,
    source: 'osm',
    adresse: '',
    localite: '',
    latitude: null,
    longitude: null,
  };
}

function groupes(envies: Parameters<typeof grouperMesEnvies>[0], affichage: string): string[] {
  const lus = grouperMesEnvies(envies as ReturnType<typeof envie>[], affichage);
  return lus.map(({ titre, envies: siennes }) => `${titre}: ${siennes.map(({ id }) => id).join('')}`);
}

test('wishes are grouped by their first author, whatever the accents', () => {
  const envies = [envie('A', ''), envie('B', 'Zoé Lang'), envie('C', 'Élie Brun'), envie('D', 'ZOE LANG')];
  expect(groupes(envies, 'auteur')).toEqual(['Élie Brun: C', 'Zoé Lang: BD', 'Auteur à préciser: A']);
  expect(groupes(envies, 'ailleurs')).toEqual([': ABCD']);
});

test('wishes are grouped by the place that has them, past its article', () => {
  const envies = [
    envie('A', '', null),
    envie('B', '', lieuLibre('le Phare')),
    envie('C', '', librairie('La Brume', 'N1')),
    envie('D', '', librairie('Brume & Cie', 'N1')),
    envie('E', '', lieuLibre('LE PHARE')),
    envie('F', '', lieuLibre('l’Escale')),
  ];
  expect(groupes(envies, 'librairie')).toEqual(['La Brume: CD', 'l’Escale: F', 'le Phare: BE', 'Sans lieu: A']);
  expect(sousTexteParLibrairie(envies)).toBe('La Brume, l’Escale, puis sans lieu');
  expect(sousTexteParLibrairie(envies.slice(0, 1))).toBe('Aucun lieu noté');
});

test('the list of wishes is summed up in a line', () => {
  expect(bilanDesEnvies(0, 'auteur')).toBe('0 livre · par auteur');
  expect(bilanDesEnvies(2)).toBe('2 livres · dans mon ordre');
  expect(bilanDesEnvies(2, 'auteur', { enRecherche: true })).toBe('2 livres');
});

test('names in another script make groups of their own, whatever their case', () => {
  const envies = ['Πολιτεία', '紀伊國屋', 'ΠΟΛΙΤΕΊΑ'].map((nom) => ({
    auteurs: [nom],
    premierAuteurId: null,
    triAuteur: '',
    lieu: lieuLibre(nom),
  }));
  for (const affichage of ['librairie', 'auteur']) {
    expect(grouperMesEnvies(envies, affichage).map((groupe) => [groupe.titre, groupe.envies.length])).toEqual([
      ['Πολιτεία', 2],
      ['紀伊國屋', 1],
    ]);
  }
});
