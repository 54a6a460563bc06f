import { expect, test } from 'vitest';
import { type CataloguesDuBanc, lesCatalogues } from '../../../tests/catalogues';
import { chercherParTitre } from '../../online/catalogues/lookups';
import { decouvertesDesLivresPrimes, livresPrimesConfirmes } from '../rules/prize-books';
import { decouvertesVerifiees } from '../rules/verified-books';
import { verifierLesDecouvertes } from './verification';

interface Nomme {
  titre: string;
  auteur: string;
  titreOriginal?: string;
}

function verifierLes(catalogues: CataloguesDuBanc, ...livres: Nomme[]) {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: catalogues.http } };
  const sansRaison = { titreOriginal: '', livreId: null, lien: null, court: null };
  return verifierLesDecouvertes(livres.map((livre) => ({ ...sansRaison, ...livre })));
}

function verifier(catalogues: CataloguesDuBanc, ...titres: string[]) {
  return verifierLes(catalogues, ...titres.map((titre) => ({ titre, auteur: 'J. Dupont' })));
}

test('confirmed books come in the AI’s order, each once, with an edition; the others are named', async () => {
  const titres = ['Les Marées du nord', 'Un livre inventé', 'Le Phare de Brumeval', 'Phare de Brumeval', 'Brumeval'];
  const { livres, ...reste } = await verifier(lesCatalogues(), ...titres);
  expect(livres.map(({ titre, auteur, isbn }) => [titre, auteur, isbn.length])).toEqual([
    ['Les Marées du nord', 'Jeanne Dupont', 13],
    ['Le Phare de Brumeval', 'Jeanne Dupont', 13],
  ]);
  expect(reste).toMatchObject({ introuvables: 1, sansReponse: 0, nomsIntrouvables: [{ titre: 'Un livre inventé' }] });
});

test.each<[string, Parameters<typeof lesCatalogues>[0], Nomme]>([
  ['finds nothing', { bnf: { panne: 'erreur' } }, { titre: 'Un livre inventé', auteur: 'J. Dupont' }],
  ['finds another book of that name', { bnf: { panne: 'erreur' } }, { titre: 'Neige', auteur: 'Maxence Fermine' }],
  ['knows it by another author', { openLibrary: { panne: 'erreur' } }, { titre: 'Germinal', auteur: 'Un Autre' }],
])('a silent catalogue doesn’t make a book unfindable when the other %s', async (_, humeurs, livre) => {
  expect(await verifierLes(lesCatalogues(humeurs), livre)).toMatchObject({
    livres: [],
    introuvables: 0,
    sansReponse: 1,
    nomsIntrouvables: [],
  });
});

/** As the AI names them. Each is confirmed by either catalogue alone. */
const TRADUITS: [titre: string, auteur: string, titreOriginal: string][] = [
  ['Anna Karénine', 'Léon Tolstoï', 'Анна Каренина'],
  ['L’Idiot', 'Fiodor Dostoïevski', 'Идиот'],
  ['Le Maître et Marguerite', 'Mikhaïl Boulgakov', 'Мастер и Маргарита'],
  ['La Végétarienne', 'Han Kang', '채식주의자'],
  ['Impossibles adieux', 'Han Kang', '작별하지 않는다'],
  ['Impasse des deux palais', 'Naguib Mahfouz', 'بين القصرين'],
  ['Kafka sur le rivage', 'Haruki Murakami', '海辺のカフカ'],
];

test.each<[string, Parameters<typeof lesCatalogues>[0]]>([
  ['both catalogues', {}],
  ['Open Library alone', { bnf: { panne: 'erreur' } }],
  ['the BnF alone', { openLibrary: { panne: 'erreur' } }],
])('translated authors are recognised by %s, and keep the name that a French reader knows', async (_, humeurs) => {
  const nommes = TRADUITS.map(([titre, auteur, titreOriginal]) => ({ titre, auteur, titreOriginal }));
  const { livres } = await verifierLes(lesCatalogues(humeurs), ...nommes);
  const noms = livres.map(({ titre, auteur }) => [titre, auteur.replace('Fédor', 'Fiodor')]);
  expect(noms).toEqual(TRADUITS.map(([titre, auteur]) => [titre, auteur]));
});

test('a translated book that won a prize is confirmed with its prize', async () => {
  const primes = [{ titre: 'Impossibles adieux', auteur: 'Han Kang', prix: 'prix Médicis étranger', annee: 2023 }];
  const verification = await verifierLes(lesCatalogues(), ...decouvertesDesLivresPrimes(primes));
  const verifiees = decouvertesVerifiees(verification, { le: '', livres: [], ecartes: [] });
  expect(livresPrimesConfirmes(verifiees, primes).livres).toMatchObject([
    { titre: 'Impossibles adieux', auteur: 'Han Kang', prixRecu: { annee: 2023 } },
  ]);
});

test.each<[string, Parameters<typeof lesCatalogues>[0]]>([
  ['both catalogues', {}],
  ['Open Library alone', { bnf: { panne: 'erreur' } }],
  ['the BnF alone', { openLibrary: { panne: 'erreur' } }],
])('of a title that more books have than a search gives, %s find the author’s', async (_, humeurs) => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { http: lesCatalogues(humeurs).http } };
  const laPlace = {
    titre: 'La Place',
    auteur: 'Annie Ernaux',
    titreOriginal: '',
    livreId: null,
    lien: null,
    court: null,
  };
  const { livres } = await verifierLesDecouvertes([laPlace], {
    async chercher(texte, options) {
      const reponse = await chercherParTitre(texte, options);
      return { ...reponse, oeuvres: reponse.oeuvres.slice(0, 10) };
    },
  });
  expect(livres).toMatchObject([{ titre: 'La Place', auteur: 'Annie Ernaux', isbn: '9782070377220' }]);
});

test.each<[string, Parameters<typeof lesCatalogues>[0], string, string]>([
  ['both catalogues, the newest', {}, '9782072878466', '1949'],
  ['Open Library alone, the newest', { bnf: { panne: 'erreur' } }, '9782072878466', '1949'],
  ['the BnF alone', { openLibrary: { panne: 'erreur' } }, '9782070368228', '1972'],
])('a book from abroad comes with its French title and edition: %s', async (_, humeurs, isbn, annee) => {
  const nomme = { titre: '1984', auteur: 'George Orwell', titreOriginal: 'Nineteen Eighty-Four' };
  const { livres } = await verifierLes(lesCatalogues(humeurs), nomme);
  const francais = { titre: '1984', auteur: 'George Orwell', editeur: 'Gallimard', langue: 'fr', isbn, annee };
  expect(livres).toMatchObject([francais]);
});
