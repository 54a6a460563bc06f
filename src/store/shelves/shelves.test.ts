import { beforeEach, expect, test } from 'vitest';
import { toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { editionPrincipale } from '../books/books';
import { base } from '../database/base';
import { changerLaLigne, remettreLaLigne } from '../database/row-writing';
import { ecrireReglage } from '../database/setting-rows';
import type { EtagereEnBase } from '../rules/records';
import { couverturesATeinter, noterLaTeinteDeLaCouverture } from './cover-tints';
import {
  ajouterALEtagere,
  appliquerAToutesLesEtageres,
  chargerEtagere,
  chargerEtageres,
  compterEtageres,
  creerEtagere,
  etageresDuLivre,
  garderLesPreferencesDesEtageres,
  lireLesPreferencesDesEtageres,
  livresDeLEtagere,
  modifierEtagere,
  noterLePremierRangement,
  poserLesLivresDeLEtagere,
  premierRangementFait,
  remettreSurLEtagere,
  reordonnerEtageres,
  retirerDeLEtagere,
  supprimerEtagere,
} from './shelves';

beforeEach(viderLaBibliotheque);

function uneEtagere(nom: string): string {
  const creation = creerEtagere({ nom });
  if (!creation.ok) throw new Error(creation.raison);
  return creation.id;
}

const rangs = () =>
  chargerEtageres()
    .map(({ nom, rang }) => `${nom}${rang}`)
    .join(' ');

const places = (id: string) =>
  base
    .toutes<{ livreId: string; rang: number }>('SELECT * FROM etagere_livre WHERE etagereId = ? ORDER BY rang', id)
    .map(({ livreId, rang }) => `${livreId}${rang}`)
    .join(' ');

function desLivres(...ids: string[]): string[] {
  for (const id of ids) remettreLaLigne('livres', { id, titre: id });
  return ids;
}

test('shelves are numbered from 1 whatever happens to them', () => {
  const [a, b, c, d] = ['a', 'b', 'c', 'd'].map(uneEtagere) as [string, string, string, string];
  expect(rangs()).toBe('d1 c2 b3 a4');
  supprimerEtagere(c);
  expect(rangs()).toBe('d1 b2 a3');
  for (const liste of [
    [a, b],
    [a, b, b],
    [a, b, 'x'],
    [a, b, d, d],
  ])
    expect(reordonnerEtageres(liste)).toEqual({ ok: false, raison: 'la liste ne correspond pas aux étagères' });
  expect(rangs()).toBe('d1 b2 a3');
  expect(reordonnerEtageres([a, d, b])).toEqual({ ok: true });
  expect(rangs()).toBe('a1 d2 b3');
  // Equal ranks, from an old file: the oldest shelf first.
  base.lancer('UPDATE etageres SET rang = 1, creeeLe = nom');
  supprimerEtagere(a);
  expect(rangs()).toBe('b1 d2');
  expect([supprimerEtagere(a), compterEtageres()]).toEqual([{ ok: false, raison: 'etagere-inconnue' }, 2]);
  viderLaBibliotheque();
  expect(reordonnerEtageres([])).toEqual({ ok: true });
});

test('a new shelf looks as the reader likes them', () => {
  garderLesPreferencesDesEtageres({ affichageDefaut: 'vitrine', plancheDefaut: 'noyer' });
  const creation = creerEtagere({ nom: ` ${'é'.repeat(70)}`, description: ' Été ' }, new Date('2026-03-10T10:00:00Z'));
  expect(chargerEtagere(creation.ok ? creation.id : '')).toMatchObject({
    nom: 'é'.repeat(60),
    description: 'Été',
    affichage: 'vitrine',
    planche: 'noyer',
    inclureDescription: true,
    recommande: false,
    partageeLe: null,
    creeeLe: '2026-03-10T10:00:00.000Z',
    livres: [],
  });
  expect(creerEtagere({ nom: ' ' })).toEqual({ ok: false, raison: 'nom-manquant', champ: 'nom' });
  expect(chargerEtagere('absente')).toBeNull();
});

test('a shelf keeps what the change doesn’t name', () => {
  const id = uneEtagere('Mer');
  modifierEtagere(id, { description: 'Sel', planche: 'chene', partageeLe: '2026-03-10', inclureDescription: false });
  expect(modifierEtagere(id, { recommande: true })).toEqual({ ok: true });
  const garde: Partial<EtagereEnBase> = { nom: 'Mer', description: 'Sel', planche: 'chene', inclureDescription: false };
  expect(chargerEtagere(id)).toMatchObject({ ...garde, recommande: true, partageeLe: '2026-03-10' });
  modifierEtagere(id, { partageeLe: null });
  expect(chargerEtagere(id)).toMatchObject({ ...garde, recommande: true, partageeLe: null });

  const avant = toutesLesLignes();
  const inconnu = 'tas' as 'etagere';
  expect([
    modifierEtagere(id, { nom: ' ', affichage: inconnu }),
    modifierEtagere(id, { nom: 'x', affichage: inconnu }),
    modifierEtagere(id, { planche: 'pin' as 'noyer' }),
    modifierEtagere('absente', {}),
    appliquerAToutesLesEtageres({ affichage: 'vitrine' } as never),
  ]).toEqual([
    { ok: false, raison: 'nom-manquant', champ: 'nom' },
    { ok: false, raison: 'hors-liste', champ: 'affichage', valeur: 'tas' },
    { ok: false, raison: 'hors-liste', champ: 'planche', valeur: 'pin' },
    { ok: false, raison: 'etagere-inconnue' },
    { ok: false, raison: 'hors-liste', champ: 'planche', valeur: undefined },
  ]);
  expect(toutesLesLignes()).toEqual(avant);
});

test('a look that this release doesn’t know is shown as the plain one, and stays stored', () => {
  const id = uneEtagere('Mer');
  base.lancer("UPDATE etageres SET planche = 'verre', affichage = 'tas'");
  expect(chargerEtagere(id)).toMatchObject({ planche: 'clair', affichage: 'etagere' });
  expect(modifierEtagere(id, { nom: 'Sel' })).toEqual({ ok: true });
  expect(base.premiere('SELECT nom, planche FROM etageres')).toEqual({ nom: 'Sel', planche: 'verre' });
  uneEtagere('Autre');
  expect(appliquerAToutesLesEtageres({ affichage: 'tranches', planche: 'ardoise' })).toEqual({ ok: true, combien: 2 });
  expect(chargerEtagere(id)).toMatchObject({ planche: 'ardoise', affichage: 'tranches' });
});

test('a shelf is filled with the books that are at home, each once', () => {
  const id = uneEtagere('Mer');
  desLivres('A', 'B', 'C', 'Z');
  base.lancer(`UPDATE livres SET plusChezMoi = '{}' WHERE id = 'Z'`);
  poserLesLivresDeLEtagere(id, ['C']);
  expect(poserLesLivresDeLEtagere(id, ['B', 'A', 'Z', 'absent', 'B'])).toEqual({ ok: true, combien: 2 });
  expect(places(id)).toBe('B1 A2');
  expect(ajouterALEtagere(id, 'C')).toEqual({ ok: true });
  expect(places(id)).toBe('B1 A2 C3');
  expect(
    [
      ajouterALEtagere('absente', 'A'),
      ajouterALEtagere(id, 'absent'),
      ajouterALEtagere(id, 'Z'),
      ajouterALEtagere(id, 'A'),
      retirerDeLEtagere(id, 'Z'),
      poserLesLivresDeLEtagere('absente', []),
    ].map((refus) => !refus.ok && refus.raison),
  ).toEqual(['etagere-inconnue', 'livre-inconnu', 'plus-chez-moi', 'deja-la', 'pas-sur-l-etagere', 'etagere-inconnue']);
  expect(poserLesLivresDeLEtagere(id, [])).toEqual({ ok: true, combien: 0 });
  expect(places(id)).toBe('');
});

test('a book taken off a shelf finds its place again', () => {
  const id = uneEtagere('Mer');
  poserLesLivresDeLEtagere(id, desLivres('A', 'B', 'C', 'D'));
  const retrait = retirerDeLEtagere(id, 'B');
  if (!retrait.ok) throw new Error(retrait.raison);
  expect(places(id)).toBe('A1 C3 D4');
  expect(remettreSurLEtagere(retrait.retour)).toEqual({ ok: true });
  expect(places(id)).toBe('A1 B2 C4 D5');
  expect(remettreSurLEtagere({ ...retrait.retour, livreId: 'absent' })).toEqual({ ok: false });
  supprimerEtagere(id);
  expect(remettreSurLEtagere(retrait.retour)).toEqual({ ok: false });
});

test('a shelf shows its books as they are, wishes among them', () => {
  const [bas, haut] = ['bas', 'haut'].map(uneEtagere) as [string, string];
  const lu = unLivre({ titre: 'La Mer', statut: 'Lu', pages: 300, couverture: 'https://x.fr/a.jpg' });
  noterLaTeinteDeLaCouverture(editionPrincipale(lu)!.id, 'https://x.fr/a.jpg', ['olive']);
  changerLaLigne('livres', lu, { teinte: 'bleu' });
  const [envie] = desLivres('envie') as [string];
  changerLaLigne('livres', envie, { etatLecture: 'envie' });
  poserLesLivresDeLEtagere(bas, [envie, lu]);
  ajouterALEtagere(haut, lu);
  const attendus = [
    {
      id: envie,
      titre: 'envie',
      etatLecture: 'envie',
      envie: true,
      teinte: null,
      teinteCouverture: null,
      auteurs: [],
      couverture: '',
      pages: null,
    },
    {
      id: lu,
      titre: 'La Mer',
      etatLecture: 'Lu',
      envie: false,
      teinte: 'bleu',
      teinteCouverture: { source: 'https://x.fr/a.jpg', ordre: ['olive'] },
      auteurs: ['Ana Sol'],
      couverture: 'https://x.fr/a.jpg',
      pages: 300,
    },
  ];
  expect(livresDeLEtagere(bas)).toEqual(attendus);
  expect(chargerEtageres().map(({ livres }) => livres)).toEqual([[attendus[1]], attendus]);
  expect(etageresDuLivre(lu).map(({ nom, livres }) => [nom, livres.length])).toEqual([
    ['haut', 1],
    ['bas', 2],
  ]);
  expect(etageresDuLivre(envie).map(({ id }) => id)).toEqual([bas]);
  expect(livresDeLEtagere('absente')).toEqual([]);
});

test('preferences change one at a time and survive anything stored', () => {
  garderLesPreferencesDesEtageres({ affichageDefaut: 'tranches', plancheDefaut: 'noyer' });
  const rustiques = {
    affichageDefaut: 'tranches',
    plancheDefaut: 'noyer',
    univers: 'rustique',
    avecLesDescriptions: true,
  };
  expect(garderLesPreferencesDesEtageres({ univers: 'rustique' })).toEqual(rustiques);
  expect(lireLesPreferencesDesEtageres()).toEqual(rustiques);
  for (const valeur of [null, 'null', '{"univers"', '[1]']) {
    ecrireReglage('preferencesDesEtageres', valeur);
    expect(lireLesPreferencesDesEtageres()).toMatchObject({ univers: 'clair', plancheDefaut: 'clair' });
  }
});

test('the first time a shelf was filled is remembered', () => {
  expect(premierRangementFait()).toBe(false);
  noterLePremierRangement(new Date('2026-03-10T10:00:00Z'));
  noterLePremierRangement();
  expect(base.premiere("SELECT valeur FROM reglages WHERE cle = 'premierRangementDesEtageres'")).toEqual({
    valeur: '2026-03-10T10:00:00.000Z',
  });
  expect(premierRangementFait()).toBe(true);
});

test('a cover is tinted once, and again when it is replaced', () => {
  unLivre({ titre: 'Sans couverture' });
  const [a, b] = ['a', 'b'].map((titre) => {
    const id = unLivre({ titre, couverture: `https://x.fr/${titre}.jpg` });
    return { id: editionPrincipale(id)!.id, source: `https://x.fr/${titre}.jpg` };
  }) as [{ id: string; source: string }, { id: string; source: string }];
  expect(couverturesATeinter()).toEqual([a, b]);
  expect(couverturesATeinter(1)).toEqual([a]);

  expect(noterLaTeinteDeLaCouverture(a.id, a.source, [''], '#aabbcc')).toEqual({ ok: false });
  noterLaTeinteDeLaCouverture(a.id, a.source, ['olive', ''], 'aabbcc');
  expect(couverturesATeinter()).toEqual([a, b]);
  noterLaTeinteDeLaCouverture(a.id, a.source, ['olive', ''], '#aabbcc');
  expect(editionPrincipale(base.premiere<{ id: string }>("SELECT id FROM livres WHERE titre = 'a'")!.id)).toMatchObject(
    {
      teinteCouverture: JSON.stringify({ source: a.source, ordre: ['olive'], couleur: '#AABBCC' }),
    },
  );
  expect(couverturesATeinter()).toEqual([b]);

  changerLaLigne('editions', a.id, { couverturePhoto: 'couverture-2.jpg' });
  changerLaLigne('editions', b.id, { teinteCouverture: '{"source"' });
  expect(couverturesATeinter()).toEqual([{ ...a, source: 'couverture-2.jpg' }, b]);
});
