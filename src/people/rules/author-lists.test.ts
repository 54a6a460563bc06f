import { expect, test } from 'vitest';
import type { PersonneEnBase, PersonneLiee } from '../../store/rules/records';
import {
  autresLivresAMontrer,
  groupesDeLAuteur,
  laCarteDeLAuteur,
  parleDUnAutreLivre,
  personnesDeLaFiche,
  sourceDesAutresLivres,
  themesDesLivresEcrits,
} from './author-lists';

function livre(id: string, role: string, plusChezMoi: string | null = null) {
  return { id, role, plusChezMoi, themes: [id, 'Mer'] };
}

test('books are grouped by what the person did for them', () => {
  const livres = [livre('A', 'Photographe'), livre('B', 'Traducteur'), livre('C', ''), livre('D', 'Traducteur')];
  const groupes = groupesDeLAuteur(livres, 'Féminin').map(({ compte, livres: siens }) => [
    compte,
    siens.map(({ id }) => id).join(''),
  ]);
  expect(groupes).toEqual([
    ['1 livre de cette autrice', 'C'],
    ['2 livres traduits', 'BD'],
    ['1 livre · photographe', 'A'],
  ]);
});

test('a translator doesn’t choose the themes of a book', () => {
  const livres = [
    livre('été', 'Auteur'),
    livre('nuit', 'Traducteur'),
    { ...livre('exil', ''), themes: ['mer ', 'Exil', ' '] },
  ];
  expect(themesDesLivresEcrits(livres)).toEqual(['été', 'Exil', 'Mer']);
});

function personne(id: string, role: string, ordre = 0): PersonneLiee {
  return { id, role, ordre, genrePersonne: 'Féminin' } as PersonneLiee;
}

test('a book names its authors first, then the voices of the copy', () => {
  const oeuvre = [
    personne('T', 'Traducteur'),
    personne('B', 'Auteur', 2),
    personne('A', '', 1),
    personne('X', 'Photographe'),
  ];
  const edition = [
    personne('L', 'Lecteur'),
    personne('T', 'Traducteur'),
    personne('T', 'Lecteur', 1),
    personne('P', 'Préfacier'),
  ];
  const fiche = personnesDeLaFiche(oeuvre, edition).map(({ cle, roleDit }) => `${cle} ${roleDit}`.trim());
  expect(fiche).toEqual([
    'Auteur:A',
    'Auteur:B',
    'Traducteur:T traductrice',
    'Photographe:X photographe',
    'Lecteur:L narratrice',
    'Lecteur:T narratrice',
  ]);
});

test('the card to share counts the books at home, each once', () => {
  const anne = {
    nomAffichage: ' Anne Roux ',
    dateNaissance: '1950',
    genrePersonne: 'Féminin',
    pays: '["France"]',
    metiers: 'poète',
  };
  const livres = [
    livre('A', 'Traducteur'),
    livre('A', 'Auteur'),
    livre('B', 'Auteur', '{"quoi":"donne"}'),
    livre('C', 'Auteur'),
  ];
  expect(laCarteDeLAuteur(anne as PersonneEnBase, livres)).toEqual({
    etiquette: 'Un auteur',
    nom: 'Anne Roux',
    ligne: 'Née en 1950 · France',
    phrase: 'Poète.',
    compte: '2 livres chez moi',
    livres: [livres[1], livres[3]],
  });
  const beaucoup = Array.from({ length: 13 }, (_, i) => livre(`L${i}`, 'Auteur'));
  const carte = laCarteDeLAuteur(anne as PersonneEnBase, beaucoup);
  expect([carte.compte, carte.livres.length]).toEqual(['13 livres chez moi', 12]);
  expect(laCarteDeLAuteur(anne as PersonneEnBase).compte).toBe('');
});

test('other works are those the library lacks, the best known first', () => {
  const oeuvre = (n: number, titre: string, notable: boolean, annee?: number) => ({
    qid: `Q${n}`,
    titre,
    notable,
    annee,
  });
  const oeuvres = [
    oeuvre(1, 'L’ÉTÉ', true, 1990),
    oeuvre(2, 'Sans année', true),
    oeuvre(3, 'Бесы', true, 1872),
    ...Array.from({ length: 12 }, (_, i) => oeuvre(10 + i, `Mineur ${i}`, false, 1800 + i)),
    { qid: 'X', titre: 'Faux' },
    { qid: 'Q99', titre: 99, notable: true },
    null,
  ];
  const livres = [{ titre: 'L’été : roman', titreOriginal: 'Идиот' }];
  const montrees = autresLivresAMontrer(JSON.stringify(oeuvres), livres).map(({ titre }) => titre);
  expect(montrees).toHaveLength(12);
  expect([montrees[0], montrees.at(-2), montrees.at(-1)]).toEqual(['Mineur 0', 'Бесы', 'Sans année']);
  expect(montrees).not.toContain('Mineur 10');
  expect(autresLivresAMontrer('pas du JSON')).toEqual([]);
});

test('another work says what touching it does', () => {
  expect(parleDUnAutreLivre({ titre: ' La Mer ', annee: 1998 })).toBe('La Mer, 1998, ajouter à mes envies');
  expect(parleDUnAutreLivre({ titre: 'La Mer' }, true)).toBe('La Mer, dans mes envies');
  expect(sourceDesAutresLivres('2025-03-01')).toBe('D’après Wikidata · 1er mars 2025');
  expect(sourceDesAutresLivres(null)).toBe('D’après Wikidata');
});

test('themes in another script stay apart, and melt only with their own spellings', () => {
  expect(themesDesLivresEcrits([{ themes: ['Война', 'Мир', 'война'] }])).toEqual(['Война', 'Мир']);
});
