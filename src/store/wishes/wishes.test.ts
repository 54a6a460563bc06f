import { beforeEach, expect, test } from 'vitest';
import { toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { refaireLaRechercheDe } from '../books/card';
import { ecrireLivre } from '../books/writing';
import { base } from '../database/base';
import { attacherMots, MOTS } from '../database/words';
import { modifierAuteur, poserLesPersonnesDuLivre, trouverOuCreerAuteur } from '../people/persons';
import { rendreLesEnvies, retirerEnvie, supprimerEnvies } from './removal';
import {
  ajouterEnvie,
  chargerEnvie,
  chargerEnvies,
  chercheurDEnvies,
  compterEnvies,
  envieDejaLa,
  type FicheDEnvie,
  lieuxConnus,
  lieuxDesEnvies,
  modifierEnvie,
  reordonnerEnvies,
} from './wishes';

beforeEach(viderLaBibliotheque);

function voulu(fiche: FicheDEnvie): string {
  const ajout = ajouterEnvie(fiche);
  if (!ajout.ok) throw new Error(ajout.raison);
  return ajout.id;
}

function possede(titre: string, auteur: string, isbn = ''): string {
  return ecrireLivre({ titre, auteur, isbn, statut: 'Lu', format: 'Papier' }, '2024-01-01T10:00:00.000Z');
}

const rangs = () => chargerEnvies().map(({ titre, rang }) => [titre, rang]);

test('a wish keeps all that was told of it, and goes last', () => {
  voulu({ titre: 'Un' });
  const id = voulu({
    titre: ' La Brume ',
    auteur: 'Ana Sol',
    autresPersonnes: [{ nomAffichage: 'Yves Orsel' }],
    isbn: '9782000000011',
    editeur: 'Lierre',
    collection: 'Poche',
    anneeEdition: '1990',
    pages: 0,
    support: 'Papier',
    format: 'Grand format',
    genre: 'Polar',
    couverture: 'HTTPS://x.fr/c.jpg',
    mot: ' pour la mer ',
    lieu: { type: 'libre', nom: 'Chez Léo' },
    wikidata: 'Q12',
    anneeOeuvre: 1950,
    provenance: 'graine',
  });
  expect(chargerEnvie(id)).toMatchObject({
    titre: 'La Brume',
    auteur: 'Ana Sol & Yves Orsel',
    rang: 2,
    mot: 'pour la mer',
    lieu: { type: 'libre', nom: 'Chez Léo' },
    ouLeTrouver: 'Chez Léo',
    editeur: 'Lierre',
    collection: 'Poche',
    anneeEdition: 1990,
    pages: null,
    format: 'Grand format',
    genre: '',
    couvertureUrl: 'HTTPS://x.fr/c.jpg',
    couverturePhoto: '',
    wikidata: 'Q12',
    anneePublication: 1950,
    triAuteur: 'sol ana',
  });
  expect(
    base.premiere(
      'SELECT provenance, possession FROM livres JOIN editions ON livreId = livres.id WHERE livreId = ?',
      id,
    ),
  ).toEqual({ provenance: 'graine', possession: 'envie' });
  expect(compterEnvies()).toBe(2);
});

test.each<[string, FicheDEnvie, object]>([
  ['no title', { titre: ' ' }, { raison: 'titre-manquant' }],
  ['a book that is wished for', { titre: 'LA BRUME', auteur: 'ana sol' }, { raison: 'deja-reperee' }],
  ['a book at home', { titre: 'Le Lac', auteur: 'Bo Lin' }, { raison: 'deja-chez-moi', titre: 'Le Lac' }],
  ['an ISBN at home', { titre: 'Autre', isbn: '9782000000028' }, { raison: 'deja-chez-moi', titre: 'Le Lac' }],
])('%s is refused and nothing is written', (_, fiche, refus) => {
  voulu({ titre: 'La Brume', auteur: 'Ana Sol' });
  possede('Le Lac', 'Bo Lin', '9782000000028');
  const avant = toutesLesLignes();
  expect(ajouterEnvie(fiche)).toMatchObject({ ok: false, ...refus });
  expect(toutesLesLignes()).toEqual(avant);
});

test.each<[string, Parameters<typeof envieDejaLa>[0], string | undefined]>([
  ['Wikidata before the ISBN', { wikidata: 'Q1', isbn: '9782000000028', titre: 'Cœur' }, 'La Brume'],
  ['the ISBN when Wikidata knows none', { wikidata: 'Q9', isbn: ' 9782000000028 ' }, 'Le Lac'],
  ['the title alone', { titre: 'le lac' }, 'Le Lac'],
  ['the title with another author', { titre: 'Le Lac', auteur: 'Yves Orsel' }, undefined],
  ['œ written in two letters', { titre: 'Coeur' }, 'Cœur'],
  ['a novel that says so', { titre: 'Le Lac : roman', auteur: 'Bo Lin' }, 'Le Lac'],
  ['its place in a series', { titre: 'La Brume (Les Lacs, tome 3)', auteur: 'Ana Sol' }, 'La Brume'],
  ['an album of another series', { titre: 'Le Retour (Thorgal, tome 3)' }, undefined],
  ['another language', { titre: 'Programmer en C++' }, undefined],
  ['a title in Cyrillic', { titre: 'Том 2', auteur: 'Анна Белая' }, 'Том 2'],
  ['another one with the same number', { titre: 'Часть 2', auteur: 'Олег Чёрный' }, undefined],
  ['its volume, as the BnF writes it', { titre: 'Naruto. 3', auteur: 'Ana Sol' }, 'Naruto, tome 3'],
  ['its volume with a zero', { titre: 'Naruto. 03', auteur: 'Ana Sol' }, 'Naruto, tome 3'],
  ['its volume in brackets', { titre: 'Bleach (tome 4)', auteur: 'Ana Sol' }, 'Bleach 4'],
  ['another volume', { titre: 'Naruto. 30', auteur: 'Ana Sol' }, undefined],
  ['nothing', {}, undefined],
])('a wish is recognised by %s', (_, livre, titre) => {
  voulu({ titre: 'La Brume', auteur: 'Ana Sol', wikidata: 'Q1' });
  voulu({ titre: 'Le Lac', auteur: 'Bo Lin', isbn: '9782000000028' });
  voulu({ titre: 'Cœur' });
  voulu({ titre: 'Naruto, tome 3', auteur: 'Ana Sol' });
  voulu({ titre: 'Bleach 4', auteur: 'Ana Sol' });
  voulu({ titre: 'Le Retour (XIII, tome 7)' });
  voulu({ titre: 'Programmer en C' });
  voulu({ titre: 'Том 2', auteur: 'Анна Белая' });
  expect(envieDejaLa(livre)?.titre).toBe(titre);
});

test.each<[string, string, Parameters<typeof envieDejaLa>[0], boolean]>([
  ['One Piece 72', 'Ana Sol', { titre: 'Les oubliés (One piece, tome 72)', auteur: 'Ana Sol' }, true],
  [
    'One Piece, tome 72 : Les oubliés',
    'Ana Sol',
    { titre: 'Les oubliés (One piece, tome 72)', auteur: 'Ana Sol' },
    true,
  ],
  ['Les oubliés (One piece, tome 72)', 'Ana Sol', { titre: 'One Piece, tome 072', auteur: 'Ana Sol' }, true],
  ['One Piece 72', 'Ana Sol', { titre: 'Autre album (One piece, tome 7)', auteur: 'Ana Sol' }, false],
  ['One Piece 72', 'Ana Sol', { titre: 'Les oubliés (One piece, tome 72)', auteur: 'Bo Lin' }, false],
  ['Thorgal 2', 'Ana Sol', { titre: 'L’Intégrale (Thorgal, tome 2)', auteur: 'Ana Sol' }, false],
  ['Les Récrés', 'Sempé et Goscinny', { titre: 'Les Récrés', auteur: 'Sempé et Goscinny' }, true],
  ['Les Récrés', 'Sempé et Goscinny', { titre: 'Les Récrés', auteur: 'Goscinny' }, true],
])('a wish for "%s" by %s is the one for %j: %s', (titre, auteur, livre, reponse) => {
  const id = voulu({ titre, auteur });
  const trouvees = () => [envieDejaLa(livre), chercheurDEnvies()(livre)].map((envie) => envie?.id === id);
  expect(trouvees()).toEqual([reponse, reponse]);
  // As older libraries have it: one person for the whole text.
  poserLesPersonnesDuLivre(id, [{ nomAffichage: auteur }]);
  expect(trouvees()).toEqual([reponse, reponse]);
});

const et = (nomAffichage: string) => [{ nomAffichage, role: 'Auteur' }];

test.each<[string, Parameters<typeof envieDejaLa>[0], string | undefined]>([
  ['the novel, when its comic is wished for', { titre: 'La Peste', auteur: 'Al Cam', autresPersonnes: [] }, undefined],
  ['another comic made of it', { titre: 'La Peste', auteur: 'Zoé Trait', autresPersonnes: et('Al Cam') }, undefined],
  ['the comic', { titre: 'La Peste', auteur: 'Jean Bulle', autresPersonnes: et('Al Cam') }, 'La Peste'],
  [
    'the comic, its other author first',
    { titre: 'La Peste', auteur: 'Al Cam', autresPersonnes: et('Jean Bulle') },
    'La Peste',
  ],
  [
    'the same, typed in one text',
    { titre: 'La Peste', auteur: 'Al Cam et Jean Bulle', autresPersonnes: [] },
    'La Peste',
  ],
  ['one author, of whom no more is known', { titre: 'La Peste', auteur: 'Al Cam' }, 'La Peste'],
])('a wish for a book by two is told by its authors from %s', (_, livre, titre) => {
  voulu({ titre: 'La Peste', auteur: 'Jean Bulle', autresPersonnes: et('Al Cam') });
  expect([envieDejaLa(livre)?.titre, chercheurDEnvies()(livre)?.titre]).toEqual([titre, titre]);
});

test('the order is changed whole or not at all', () => {
  const [a, b, c] = ['A', 'B', 'C'].map((titre) => voulu({ titre })) as [string, string, string];
  const refus = { ok: false, raison: 'la liste ne correspond pas à mes envies' };
  for (const ids of [[a, b], [a, b, b], [a, b, 'B9'], null as unknown as string[]])
    expect(reordonnerEnvies(ids)).toEqual(refus);
  expect(reordonnerEnvies([c, a, b])).toEqual({ ok: true });
  expect(rangs()).toEqual([
    ['C', 1],
    ['A', 2],
    ['B', 3],
  ]);
});

test('a wish is changed field by field', () => {
  const id = voulu({ titre: 'La Brume', mot: 'vite', couverture: 'https://x.fr/c.jpg' });
  const site = { type: 'site', adresse: 'https://x.fr', nom: 'x.fr', titre: '' } as const;
  modifierEnvie(id, { lieu: site, couverture: 'file:///d/c.jpg' });
  expect(chargerEnvie(id)).toMatchObject({ mot: 'vite', lieu: site, couverture: 'file:///d/c.jpg' });
  modifierEnvie(id, { mot: null, lieu: site, ouLeTrouver: ' Chez Léo ', couverture: 'https://x.fr/d.jpg' });
  expect(chargerEnvie(id)).toMatchObject({ mot: '', ouLeTrouver: 'Chez Léo', couverture: 'https://x.fr/d.jpg' });
  modifierEnvie(id, { lieu: null });
  expect(chargerEnvie(id)!.lieu).toBeNull();
  expect(modifierEnvie(possede('Le Lac', 'Bo Lin'), { mot: 'non' })).toEqual({ ok: false, raison: 'envie-inconnue' });
});

test('known places are offered once each, in any script', () => {
  const lieux = ['Éclat', 'Дом', 'eclat', 'Мир', 'Arbre'];
  for (const [i, nom] of lieux.entries()) voulu({ titre: `T${i}`, lieu: { type: 'libre', nom } });
  expect(lieuxConnus()).toEqual(['Arbre', 'Éclat', 'Дом', 'Мир']);
  expect(lieuxDesEnvies()).toHaveLength(5);
});

// ---------------------------------------------------------------------------
// Removal
// ---------------------------------------------------------------------------

/** Five wishes; the second and the fourth alone share an author, a translator and a publisher, and hang on all that a book can. */
function cinqEnvies(): string[] {
  const ids = ['Un', 'Deux', 'Trois', 'Quatre', 'Cinq'].map((titre, i) =>
    voulu({
      titre,
      ...(i % 2 === 1 && { auteur: 'Ana Sol', traducteur: 'Yves Orsel', editeur: 'Lierre', isbn: `978200000000${i}` }),
      couverture: `file:///d/${i}.jpg`,
    }),
  );
  base.executer(`
    UPDATE auteurs SET photo = 'file:///d/ana.jpg', biographie = 'Née un soir.' WHERE nom = 'Sol';
    UPDATE editeurs SET logo = 'file:///d/lierre.jpg';
    INSERT INTO etageres (id, nom, rang, creeeLe) VALUES ('T1', 'Salon', 1, '2025-01-01');
    INSERT INTO themes_carnet (id, nom, nomNormalise) VALUES ('TC1', 'Mer', 'mer')`);
  for (const id of [ids[1]!, ids[3]!]) {
    base.lancer("INSERT INTO etagere_livre VALUES ('T1', ?, 7)", id);
    base.lancer('INSERT INTO lectures VALUES (?, ?, NULL, NULL)', `L-${id}`, id);
    base.lancer("INSERT INTO seances (id, livreId, debut, fin) VALUES (?, ?, '2025', '2025')", `S-${id}`, id);
    base.lancer(
      "INSERT INTO carnet (id, livreId, type, dateCreation, son) VALUES (?, ?, 'voix', '2025', 'file:///d/v.m4a')",
      `C-${id}`,
      id,
    );
    base.lancer("INSERT INTO carnet_theme VALUES (?, 'TC1', 4)", `C-${id}`);
    attacherMots(MOTS.themes, id, ['Mer', 'Nuit']);
    attacherMots(MOTS.etiquettes, id, ['À offrir']);
  }
  refaireLaRechercheDe(ids);
  return ids;
}

function supprimer(ids: string | string[]) {
  const retrait = supprimerEnvies(ids);
  if (!retrait.ok) throw new Error(retrait.raison);
  return retrait;
}

test('wishes that share their author and their publisher go, and come back row for row', () => {
  const ids = cinqEnvies();
  const avant = toutesLesLignes();
  const retrait = supprimer([ids[3]!, 'B9', ids[1]!, ids[3]!]);
  expect(retrait.combien).toBe(2);
  expect(rangs()).toEqual([
    ['Un', 1],
    ['Trois', 2],
    ['Cinq', 3],
  ]);
  expect([...retrait.photos].sort()).toEqual(
    ['1.jpg', '3.jpg', 'ana.jpg', 'lierre.jpg', 'v.m4a', 'v.m4a'].map((nom) => `file:///d/${nom}`),
  );
  expect(toutesLesLignes()).toMatchObject({ auteurs: [], editeurs: [], edition_personne: [], carnet: [] });

  expect(rendreLesEnvies(retrait.retour)).toEqual({ ok: true });
  expect(toutesLesLignes()).toEqual(avant);
  rendreLesEnvies(retrait.retour);
  expect(toutesLesLignes()).toEqual(avant);
});

test('a wish comes back into a library that has changed', () => {
  const ids = cinqEnvies();
  const { retour } = supprimer([ids[1]!, ids[3]!]);
  voulu({ titre: 'Six' });
  base.lancer("DELETE FROM etageres WHERE id = 'T1'");
  base.lancer("DELETE FROM themes_carnet WHERE id = 'TC1'");
  const ana = trouverOuCreerAuteur('ana sol');
  possede('Autre', 'Bo Lin', '9782000000001');

  expect(rendreLesEnvies(retour)).toEqual({ ok: true });
  expect(rangs().map(([titre]) => titre)).toEqual(['Un', 'Deux', 'Trois', 'Quatre', 'Cinq', 'Six']);
  expect(chargerEnvie(ids[1]!)).toMatchObject({ premierAuteurId: ana, editeur: 'Lierre', isbn: '' });
  expect(chargerEnvie(ids[3]!)).toMatchObject({ premierAuteurId: ana, isbn: '9782000000003' });
  expect(base.toutes('PRAGMA foreign_key_check')).toEqual([]);
  expect(toutesLesLignes()).toMatchObject({ etagere_livre: [], carnet_theme: [], carnet: { length: 2 } });
});

test('a wish comes back with the name that its author has by now', () => {
  const [id] = [voulu({ titre: 'Un', auteur: 'Ana Sol' }), voulu({ titre: 'Deux', auteur: 'Ana Sol' })];
  const { retour } = supprimer(id!);
  modifierAuteur(trouverOuCreerAuteur('Ana Sol')!, { nomAffichage: 'Eva Roy' });
  rendreLesEnvies(retour);
  expect(base.premiere('SELECT recherche, triAuteur FROM livres WHERE id = ?', id)).toEqual({
    recherche: 'un eva roy',
    triAuteur: 'roy eva',
  });
});

test('a wish beyond the end of the list comes back last', () => {
  const ids = cinqEnvies();
  const { retour } = supprimer(ids[4]!);
  supprimer([ids[0]!, ids[2]!]);
  rendreLesEnvies(retour);
  expect(rangs()).toEqual([
    ['Deux', 1],
    ['Quatre', 2],
    ['Cinq', 3],
  ]);
});

test('only what went is counted', () => {
  const ids = cinqEnvies();
  base.lancer("INSERT INTO seances (id, livreId, debut) VALUES ('S1', ?, '2025')", ids[0]);
  const retrait = supprimer([ids[0]!, ids[2]!]);
  expect([retrait.combien, retrait.retour.length, retrait.photos]).toEqual([1, 1, ['file:///d/2.jpg']]);
  for (const id of [ids[0]!, possede('Le Lac', 'Bo Lin')]) {
    expect(retirerEnvie(id)).toEqual({ ok: false, raison: 'envie-inconnue', photos: [] });
  }
  expect(rendreLesEnvies([])).toEqual({ ok: false });
});
