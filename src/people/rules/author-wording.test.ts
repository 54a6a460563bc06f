import { expect, test } from 'vitest';
import {
  compteDUnRole,
  detailDUnLivreDeLAuteur,
  libelleParleDUnLivreDeLAuteur,
  ligneDeVie,
  ligneDuCreditDuPortrait,
  lignesDeLEnTeteDeLAuteur,
  metierAccorde,
  metiersDeLEnTete,
  nomsDesFiches,
  origineDuTexte,
  phraseDeLaSuppressionDeLAuteur,
  phraseDePresentation,
  raisonDeGarderLAuteur,
  rangDuMetierDeLEcrit,
  roleAccorde,
  roleDansLaFiche,
  sourceDeLaBiographie,
  teinteDeLAuteur,
} from './author-wording';

test.each<[string, (string | null)[]]>([
  ['1899 – 1980', ['1899-12-30', '1980', 'Féminin']],
  ['vers 1325 – 1390', ['vers 1325', '1390']],
  ['Née en 1950', ['1950-03', '', 'Féminin']],
  ['Né vers 1325', ['vers 1325', null, 'Masculin']],
  ['Né avant 1500', ['avant 1500', null, 'Masculin']],
  ['43 av. J.-C. – 17', ['-0042-03-20', '0017', 'Masculin']],
  ['Morte en 1980', ['', '1980-02-01', 'Féminin']],
  ['Né XIIe siècle', ['XIIe siècle', null, 'Masculin']],
  ['Né 13/1950', ['13/1950', null, 'Masculin']],
  ['Né en 1882', ['1882 à Rouen', null, 'Masculin']],
  ['Né en 428 av. J.-C.', ['-0427', null, 'Masculin']],
  ['Né en 384 av. J.-C.', ['384 av. J.-C.', null, 'Masculin']],
  ['70 av. J.-C. – 19 avant notre ère', ['70 av. J.-C., à Andes', '19 avant notre ère', 'Masculin']],
  ['1950', ['1950', null, '']],
  ['', [null, null, 'Féminin']],
])('a life reads "%s"', (ligne, [naissance, deces, genre]) => {
  expect(ligneDeVie({ naissance, deces, genre })).toBe(ligne);
});

test.each([
  ['Traducteur', 'Féminin', 'traductrice', 'traductrice'],
  ['Lecteur', '', 'narrateur', 'narrateur'],
  ['Éditeur scientifique', 'Féminin', 'direction', 'direction'],
  ['Auteur', 'Féminin', 'auteur', ''],
  [' Photographe ', 'Féminin', 'photographe', 'photographe'],
])('the role %s (%s) is "%s", and "%s" after a name', (role, genre, mot, apresLeNom) => {
  expect(roleAccorde(role, genre)).toBe(mot);
  expect(roleDansLaFiche(role, genre)).toBe(apresLeNom);
});

test.each<[string, Parameters<typeof compteDUnRole>]>([
  ['3 livres de cette autrice', ['Auteur', 3, 'Féminin']],
  ['1 livre de cet auteur', ['Auteur', 1]],
  ['2 livres dirigés', ['Éditeur scientifique', 2]],
  ['1 livre traduit', ['Traducteur', 1, 'Féminin']],
  ['2 livres · contributrice', ['Contributeur', 2, 'Féminin']],
])('%s', (compte, role) => {
  expect(compteDUnRole(...role)).toBe(compte);
});

test('the header names the writing trades first, in the person’s gender', () => {
  const metiers = 'peintre, romancier ou romancière, poète ou poétesse, journaliste';
  expect(metiersDeLEnTete(metiers, 'Féminin')).toBe('romancière, poétesse, peintre');
  expect(metiersDeLEnTete('peintre, , graveur, sculpteur, acteur')).toBe('peintre, graveur, sculpteur');
  expect(metierAccorde('auteur ou autrice de livres', 'Masculin')).toBe('auteur de livres');
  expect(metierAccorde(' poète ou poétesse ')).toBe('poète ou poétesse');
  expect(['Poétesse', 'romancière ou romancier', 'peintre'].map(rangDuMetierDeLEcrit)).toEqual([2, 1, -1]);
});

test('the header never repeats the name, and reads the countries', () => {
  const personne = {
    nomAffichage: 'Anna Rossa',
    nomOrigine: ' Анна Росса ',
    translitteration: 'Anna Rossa',
    dateNaissance: '1950',
    dateDeces: null,
    genrePersonne: 'Féminin',
    pays: '["Russie","Italie"]',
    metiers: null,
  };
  expect(lignesDeLEnTeteDeLAuteur(personne)).toEqual([['Анна Росса'], ['Née en 1950', 'Russie', 'Italie'], []]);
});

test('a presentation is a sentence', () => {
  expect(phraseDePresentation({ descriptionCourte: 'écrivaine italienne', metiers: 'poète' })).toBe(
    'Écrivaine italienne.',
  );
  expect(phraseDePresentation({ descriptionCourte: ' ', metiers: 'poète !' })).toBe('Poète !');
  expect(phraseDePresentation({})).toBe('');
});

test('a book tells what the person did for it', () => {
  const livre = {
    titre: 'La Mer',
    genre: 'Polar & thriller',
    anneePublication: 1998,
    etatLecture: 'Abandonné' as const,
    role: 'Traducteur',
  };
  expect(detailDUnLivreDeLAuteur(livre, 'Féminin')).toBe('Polar & thriller · 1998 · traductrice');
  expect(detailDUnLivreDeLAuteur({ ...livre, genre: null, role: 'Auteur' })).toBe('1998');
  expect(libelleParleDUnLivreDeLAuteur(livre)).toBe('La Mer, polar & thriller, 1998, Mis de côté');
  expect(libelleParleDUnLivreDeLAuteur({ ...livre, etatLecture: 'envie' })).toBe('La Mer, polar & thriller, 1998');
});

test.each<[string | null, Parameters<typeof origineDuTexte>]>([
  [null, [' ', 'copie', 'copie', 'wikipedia']],
  ['wikipedia', ['copie ', 'copie', 'autre', 'modifiee']],
  ['modifiee', ['copie revue', 'copie', 'copie', 'wikipedia']],
  ['ecrite', ['nouveau', '', 'ancien', null]],
  [null, ['ancien', null, 'ancien', null]],
])('a text is known as %s', (origine, textes) => {
  expect(origineDuTexte(...textes)).toBe(origine);
});

test('a biography from Wikipedia leads to its article', () => {
  expect(sourceDeLaBiographie('wikipedia', 'Anne Roux (poète)', '2025-03-01')).toEqual({
    texte: 'Wikipédia · 1er mars 2025',
    adresse: 'https://fr.wikipedia.org/wiki/Anne_Roux_(po%C3%A8te)',
    parle: 'Biographie d’après Wikipédia, lue le 1er mars 2025. Ouvre l’article',
  });
  expect(sourceDeLaBiographie('wikipedia', 'Anne Roux', '')).toMatchObject({
    texte: 'Wikipédia',
    parle: 'Biographie d’après Wikipédia. Ouvre l’article',
  });
  expect(sourceDeLaBiographie('wikipedia', '', '2025-03-01')).toBeNull();
  expect(sourceDeLaBiographie('ecrite', 'Anne Roux', null)).toMatchObject({
    texte: 'Texte écrit par toi',
    adresse: '',
  });
});

test('a record that still serves says what holds it', () => {
  expect(raisonDeGarderLAuteur(2, 5)).toBe('Lié à 2 livres. Supprime ces livres d’abord.');
  expect(raisonDeGarderLAuteur(0, 1)).toBe('Lié à 1 envie. Retire-la de Mes envies d’abord.');
  expect(raisonDeGarderLAuteur(0)).toBe('');
});

test.each([
  ['La fiche d’Anne sera supprimée. Elle n’est liée à aucun de tes livres.', 'Féminin', '', ''],
  ['La fiche d’Anne et sa biographie seront supprimées. Il n’est lié à aucun de tes livres.', '', 'Née…', ' '],
  ['La fiche d’Anne et son portrait seront supprimés. Il n’est lié à aucun de tes livres.', '', null, 'a.jpg'],
  [
    'La fiche d’Anne, sa biographie et son portrait seront supprimés. Elle n’est liée à aucun de tes livres.',
    'Féminin',
    'Née…',
    'a.jpg',
  ],
])('%s', (phrase, genre, biographie, photo) => {
  expect(phraseDeLaSuppressionDeLAuteur(' Anne ', genre, biographie, photo)).toBe(phrase);
});

test('three records are named, the others counted', () => {
  const fiches = (noms: string) => [...noms].map((nom) => ({ nom }));
  expect(nomsDesFiches({ auteurs: fiches('AB '), maisons: fiches('C') })).toBe('A · B · C');
  expect(nomsDesFiches({ auteurs: fiches('ABCD') })).toBe('A · B · C et une autre');
  expect(nomsDesFiches({ auteurs: fiches('ABCD'), maisons: fiches('E') })).toBe('A · B · C et 2 autres');
});

test('a portrait is credited, and its absence always has the same colour', () => {
  expect(ligneDuCreditDuPortrait({ auteur: ' Luc ', licence: 'CC BY 4.0' })).toBe(
    'Photo : Luc · CC BY 4.0, Wikimedia Commons',
  );
  expect(ligneDuCreditDuPortrait({ licence: '' })).toBe('Photo : Wikimedia Commons');
  expect(teinteDeLAuteur(' Anne Roux ')).toBe(teinteDeLAuteur('Anne Roux'));
});
