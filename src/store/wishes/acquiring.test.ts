import { beforeEach, expect, test } from 'vitest';
import { toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { adresseDe, DOCUMENTS, ecrire, existe } from '../../phone/data/files';
import { chargerLivre, chercherLivres } from '../books/books';
import { ecrireEdition, ecrireLivre, type FicheDAjout } from '../books/writing';
import { base } from '../database/base';
import { editionsDuLivre } from '../database/rows';
import { acheterEnvie, ajouterUnLivreDejaLu, jeLAi, rangerLEnvieDansMesLivres } from './acquiring';
import { ajouterEnvie, chargerEnvie, chargerEnvies, type FicheDEnvie } from './wishes';

const QUAND = new Date(2026, 2, 10, 23, 30);

beforeEach(viderLaBibliotheque);

function voulu(fiche: FicheDEnvie): string {
  const ajout = ajouterEnvie(fiche);
  if (!ajout.ok) throw new Error(ajout.raison);
  return ajout.id;
}

const exemplaire = (id: string) =>
  editionsDuLivre(id).find((edition) => edition.id === chargerLivre(id)!.exemplaireId)!;

test('an acquired wish is a book, and its word the first note on it', () => {
  const lieu = { type: 'libre', nom: 'Chez Léo' } as const;
  const [a, b, c] = ['A', 'B', 'C'].map((titre) =>
    voulu({ titre, auteur: 'Ana Sol', mot: titre === 'B' ? 'la mer' : '', lieu }),
  );
  base.lancer("UPDATE livres SET gardeeLe = '2024-05-01' WHERE id = ?", b);
  expect(jeLAi(b!, { mode: 'achat', statut: 'En cours' }, QUAND)).toEqual({ ok: true, id: b, statut: 'En cours' });
  expect(jeLAi(a!, { mode: 'vol' }, QUAND)).toEqual({ ok: true, id: a, statut: 'À lire' });
  expect(chargerLivre(b!)).toMatchObject({
    etatLecture: 'En cours',
    rangEnvie: null,
    motEnvie: null,
    lieuEnvie: null,
    dateAjout: QUAND.toISOString(),
  });
  expect(exemplaire(b!)).toMatchObject({
    possession: 'Possédé',
    tiers: '',
    support: 'Papier',
    pretDepuis: null,
    acquisition: JSON.stringify({ mode: 'achat', le: '2026-03-10', lieu }),
  });
  expect(exemplaire(a!).acquisition).toBe('{"mode":null,"le":"2026-03-10","lieu":null}');
  expect(base.toutes('SELECT livreId, type, texte, dateCreation, editionId FROM carnet')).toEqual([
    { livreId: b, type: 'note', texte: 'la mer', dateCreation: '2024-05-01', editionId: exemplaire(b!).id },
  ]);
  expect(chargerEnvies().map(({ id, rang }) => [id, rang])).toEqual([[c, 1]]);
});

test('a borrowed wish has the day of its loan', () => {
  const id = voulu({ titre: 'La Brume', auteur: 'Ana Sol', support: 'Audio' });
  jeLAi(id, { mode: 'emprunt' }, QUAND);
  expect(exemplaire(id)).toMatchObject({ possession: 'Emprunté', pretDepuis: '2026-03-10', support: 'Audio' });
});

test.each<[string, FicheDEnvie, Parameters<typeof jeLAi>[1], object]>([
  ['no author', { titre: 'A' }, {}, { raison: 'sans-auteur' }],
  [
    'no such status',
    { titre: 'A', auteur: 'B' },
    { statut: 'envie' },
    { raison: 'hors-liste', champ: 'statut', valeur: 'envie' },
  ],
])('with %s, the wish stays one', (_, fiche, choix, refus) => {
  const id = voulu(fiche);
  const avant = toutesLesLignes();
  expect(jeLAi(id, choix)).toEqual({ ok: false, ...refus });
  expect(jeLAi('B9')).toEqual({ ok: false, raison: 'envie-inconnue' });
  expect(toutesLesLignes()).toEqual(avant);
});

test('a failed writing leaves the wish and its word', () => {
  const id = voulu({ titre: 'A', auteur: 'B', mot: 'la mer' });
  base.executer("CREATE TEMP TRIGGER refus BEFORE INSERT ON main.carnet BEGIN SELECT RAISE(ABORT, 'non'); END");
  const avant = toutesLesLignes();
  expect(jeLAi(id)).toMatchObject({ ok: false, raison: 'ecriture', message: expect.stringContaining('non') });
  base.executer('DROP TRIGGER refus');
  expect(toutesLesLignes()).toEqual(avant);
});

test('a bought wish is put in its place', () => {
  const id = voulu({ titre: 'A', auteur: 'B' });
  expect(acheterEnvie(id, { emplacement: ' Salon ' })).toEqual({ ok: true, id });
  expect(exemplaire(id).emplacement).toBe('Salon');
  expect(acheterEnvie(id)).toEqual({ ok: false, raison: 'envie-inconnue' });
});

test('a book read long ago joins the library without a reading of today', () => {
  const ajout = ajouterUnLivreDejaLu({ titre: 'A', auteur: 'B' });
  if (!ajout.ok) throw new Error(ajout.raison);
  expect(chargerLivre(ajout.id)).toMatchObject({ etatLecture: 'Lu', dateFin: null });
  const avant = toutesLesLignes();
  expect(ajouterUnLivreDejaLu({ titre: 'A', auteur: 'B' })).toEqual({ ok: false, raison: 'deja-chez-moi' });
  expect(ajouterUnLivreDejaLu({ titre: 'Sans auteur', editeur: 'Lierre' })).toEqual({
    ok: false,
    raison: 'sans-auteur',
  });
  expect(toutesLesLignes()).toEqual({ ...avant, lectures: [] });
});

test('a proposal that was just kept as a wish can still be said to be read', () => {
  const id = voulu({ titre: 'A', auteur: 'B' });
  expect(ajouterUnLivreDejaLu({ titre: 'A', auteur: 'B' })).toMatchObject({ ok: true, id });
  expect(chargerLivre(id)).toMatchObject({ etatLecture: 'Lu' });
  expect(chargerEnvies()).toEqual([]);
});

// ---------------------------------------------------------------------------
// A book being added matches a wish
// ---------------------------------------------------------------------------

const ENVIE: FicheDEnvie = {
  titre: 'La Brume',
  auteur: 'Ana Sol',
  isbn: '9782000000011',
  editeur: 'Lierre',
  pages: 200,
  couverture: 'https://x.fr/envie.jpg',
  traducteur: 'Yves Orsel',
};

const AJOUT: FicheDAjout = {
  titre: 'La Brume',
  auteur: 'Ana Sol',
  statut: 'Lu',
  format: 'Numérique',
  isbn: '9782000000011',
  editeur: 'Mousse',
  collection: 'Poche',
  pages: 300,
  couverture: 'https://x.fr/ajout.jpg',
  possession: 'Prêté',
  tiers: 'Léo',
  emplacement: 'Salon',
  genre: 'Romance',
  resume: 'Un soir.',
  note: 4,
  impression: 'Beau.',
  fin: '2024-05-01T12:00:00.000Z',
  precisionFin: 'mois',
  themes: ['Mer'],
  etiquettes: ['À relire'],
  traducteur: 'Bo Lin',
};

test('the wish takes all that the reader says of the book; the rest only fills its blanks', () => {
  const id = voulu(ENVIE);
  expect(rangerLEnvieDansMesLivres({ id }, AJOUT)).toEqual({ ok: true, id, depuisLesEnvies: true });
  expect(chargerLivre(id)).toMatchObject({
    etatLecture: 'Lu',
    note: 4,
    impression: 'Beau.',
    genre: 'Romance',
    resume: 'Un soir.',
    dateFin: '2024-05-01T12:00:00.000Z',
    precisionFin: 'mois',
    themes: ['Mer'],
    etiquettes: ['À relire'],
    possession: 'Prêté',
    tiers: 'Léo',
    emplacement: 'Salon',
    couverture: 'https://x.fr/envie.jpg',
  });
  expect(editionsDuLivre(id)).toHaveLength(1);
  expect(exemplaire(id)).toMatchObject({
    support: 'Numérique',
    editeur: 'Lierre',
    collection: 'Poche',
    pages: 200,
    traducteur: 'Yves Orsel',
    pretDepuis: expect.stringMatching(/^\d{4}-\d{2}-\d{2}$/),
  });
  expect(base.toutes('SELECT nom FROM editeurs')).toEqual([{ nom: 'Lierre' }]);
  expect(chercherLivres('mer relire poche', 'titre').map((livre) => livre.id)).toEqual([id]);
});

test('another edition takes the place of the one that was wished for', () => {
  const id = voulu(ENVIE);
  rangerLEnvieDansMesLivres({ id }, { ...AJOUT, isbn: '9782000000028', couverturePhoto: 'file:///d/photo.jpg' });
  expect(editionsDuLivre(id)).toMatchObject([
    {
      id: exemplaire(id).id,
      isbn: '9782000000028',
      editeur: 'Mousse',
      pages: 300,
      traducteur: 'Bo Lin',
      couverturePhoto: 'file:///d/photo.jpg',
      possession: 'Prêté',
    },
  ]);
});

test.each<[string, FicheDAjout, string, boolean]>([
  ['the same edition', {}, 'envie.jpg', true],
  ['the same edition, photographed again', { couverturePhoto: adresseDe(DOCUMENTS, 'neuve.jpg') }, 'neuve.jpg', false],
  ['another one without a cover', { isbn: '9782000000028', couverture: '' }, 'envie.jpg', true],
  ['another one with its own', { isbn: '9782000000028' }, 'ajout.jpg', false],
])('the photo of a wish goes with what shows it: %s', (_, fiche, couverture, reste) => {
  const photo = adresseDe(DOCUMENTS, 'envie.jpg');
  ecrire(photo, new Uint8Array(1));
  const id = voulu({ ...ENVIE, couverture: photo });
  rangerLEnvieDansMesLivres({ id }, { ...AJOUT, ...fiche });
  expect(chargerLivre(id)!.couverture).toContain(couverture);
  expect(existe(photo)).toBe(reste);
});

test('a wish with several editions is acquired in the one that has come', () => {
  const id = voulu({ ...ENVIE, isbn: '', couverture: 'file:///d/envie.jpg' });
  ecrireEdition(id, { format: 'Papier', isbn: AJOUT.isbn }, '2024-01-01T10:00:00.000Z');
  expect(rangerLEnvieDansMesLivres({ id }, { ...AJOUT, couverture: '' }).ok).toBe(true);
  expect(editionsDuLivre(id)).toMatchObject([
    { id: exemplaire(id).id, isbn: AJOUT.isbn, couverturePhoto: 'file:///d/envie.jpg', possession: 'Prêté' },
  ]);
});

test('a wish without an author or an edition gets those of the book', () => {
  const id = voulu({ titre: 'La Brume' });
  base.lancer('UPDATE livres SET exemplaireId = NULL WHERE id = ?', id);
  base.lancer('DELETE FROM editions WHERE livreId = ?', id);
  rangerLEnvieDansMesLivres({ id }, { ...AJOUT, autresPersonnes: [{ nomAffichage: 'Yves Orsel' }] });
  expect(chargerLivre(id)).toMatchObject({ auteurs: ['Ana Sol', 'Yves Orsel'], possession: 'Prêté' });
  expect(base.premiere('SELECT triAuteur FROM livres')).toEqual({ triAuteur: 'sol ana' });
});

test('two lines for one wish make one book, and an ISBN keeps its book', () => {
  const id = voulu(ENVIE);
  ecrireLivre({ ...AJOUT, titre: 'Le Lac', isbn: '9782000000028' }, '2024-01-01T10:00:00.000Z');
  const envie = chargerEnvie(id)!;
  let avant = toutesLesLignes();
  expect(rangerLEnvieDansMesLivres(envie, { ...AJOUT, isbn: '9782000000028' })).toMatchObject({
    ok: false,
    raison: 'isbn-deja-pris',
    titre: 'Le Lac',
  });
  expect(toutesLesLignes()).toEqual(avant);
  expect(rangerLEnvieDansMesLivres(envie, AJOUT).ok).toBe(true);
  avant = toutesLesLignes();
  expect(rangerLEnvieDansMesLivres(envie, { ...AJOUT, isbn: '9782000000035' })).toEqual({
    ok: false,
    raison: 'envie-inconnue',
  });
  expect(toutesLesLignes()).toEqual(avant);
});
