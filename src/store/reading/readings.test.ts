import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { allumerLeJournal, eteindreLeJournal, prochainLot } from '../backup/journal';
import { chargerLivre, editionPrincipale } from '../books/books';
import { base } from '../database/base';
import { changerLaLigne, remettreLaLigne } from '../database/row-writing';
import { ajouterAuCarnet } from '../notebook/traces';
import type { EtatDeLecture, LectureBrute } from '../rules/records';
import { noterLaTeinteDeLaCouverture } from '../shelves/cover-tints';
import {
  annulerLaLectureCommencee,
  changerEtatLecture,
  changerLeStatutALaMain,
  chargerLecture,
  commencerUneLecture,
  compterLesLivresALire,
  couleurDeLaCouvertureDe,
  derniereLectureTerminee,
  lecturesDuLivre,
  lecturesEnCours,
  lecturesEnCoursEnBref,
  livrePourLaPageBlanche,
  livresACommencer,
  livresSurLaPile,
  mettreDeCote,
  noterLaPage,
  noterLaPageEtLeTotal,
  noterLeNombreDePages,
  noterLuEn,
} from './readings';
import { commencerUneSeance, garderLaSeance, nePasEnregistrerLaSeance } from './sessions';

beforeEach(viderLaBibliotheque);

// In Paris: the 10th, half an hour after midnight. In Greenwich it is still the 9th.
const MAINTENANT = '2026-03-09T23:30:00.000Z';
const CE_MEME_JOUR = '2026-03-10T22:30:00.000Z';
const LE_LENDEMAIN = '2026-03-10T23:30:00.000Z';
const AUTREFOIS = '2020-05-01T10:00:00.000Z';

/** A book of this status, read at these moments. */
function unLivreLu(etatLecture: string, dateFin: string | null, ...fins: (string | null)[]): string {
  remettreLaLigne('livres', { id: 'B1', titre: 'La Mer', etatLecture, dateFin });
  fins.forEach((fin, i) => {
    remettreLaLigne('lectures', { id: `L${i}`, livreId: 'B1', fin, precisionFin: fin && 'jour' });
  });
  return 'B1';
}

const etat = () => [
  chargerLivre('B1')!.etatLecture,
  chargerLivre('B1')!.dateFin,
  ...lecturesDuLivre('B1').map((l) => l.fin),
];

type Depart = [etat: string, dateFin: string | null, ...fins: (string | null)[]];

test.each<[string, Depart, EtatDeLecture, string, unknown[]]>([
  ['finished', ['En cours', null], 'Lu', MAINTENANT, ['Lu', MAINTENANT, MAINTENANT]],
  ['finished again', ['En cours', null, AUTREFOIS], 'Lu', MAINTENANT, ['Lu', MAINTENANT, AUTREFOIS, MAINTENANT]],
  ['already read', ['Lu', AUTREFOIS, AUTREFOIS], 'Lu', MAINTENANT, ['Lu', AUTREFOIS, AUTREFOIS]],
  ['read today, taken up again', ['Lu', MAINTENANT, MAINTENANT], 'En cours', CE_MEME_JOUR, ['En cours', null]],
  ['read yesterday', ['Lu', MAINTENANT, MAINTENANT], 'En cours', LE_LENDEMAIN, ['En cours', null, MAINTENANT]],
  ['read, nobody knows when', ['Lu', null], 'À lire', MAINTENANT, ['À lire', null, null]],
  ['read, then given up', ['Lu', AUTREFOIS, AUTREFOIS], 'Abandonné', MAINTENANT, ['Abandonné', MAINTENANT, AUTREFOIS]],
  ['given up', ['En cours', null], 'Abandonné', MAINTENANT, ['Abandonné', MAINTENANT]],
  ['left for later', ['En cours', null], 'À reprendre', MAINTENANT, ['À reprendre', null]],
])('what the reader does with a book %s', (_, depart, apres, maintenant, attendu) => {
  changerEtatLecture(unLivreLu(...depart), apres, maintenant);
  expect(etat()).toEqual(attendu);
  expect(chargerLivre('B1')!.derniereActivite).toBe(maintenant);
});

test.each<[string, Depart, EtatDeLecture, string, unknown[]]>([
  ['read, without saying when', ['En cours', null], 'Lu', MAINTENANT, ['Lu', null]],
  [
    'not read after all',
    ['Lu', MAINTENANT, AUTREFOIS, MAINTENANT],
    'À lire',
    CE_MEME_JOUR,
    ['À lire', null, AUTREFOIS],
  ],
  ['to be read again', ['Lu', MAINTENANT, MAINTENANT], 'À reprendre', LE_LENDEMAIN, ['À reprendre', null, MAINTENANT]],
  ['read, nobody knows when', ['Lu', null], 'À lire', MAINTENANT, ['À lire', null]],
  ['given up long ago', ['À reprendre', AUTREFOIS], 'Abandonné', MAINTENANT, ['Abandonné', AUTREFOIS]],
  ['given up, then read after all', ['Abandonné', AUTREFOIS], 'Lu', MAINTENANT, ['Lu', null]],
  ['read long ago indeed', ['À reprendre', AUTREFOIS, AUTREFOIS], 'Lu', MAINTENANT, ['Lu', AUTREFOIS, AUTREFOIS]],
  ['read once more', ['En cours', null, AUTREFOIS], 'Lu', MAINTENANT, ['Lu', AUTREFOIS, AUTREFOIS]],
])('what the reader says of a book: %s', (_, depart, apres, maintenant, attendu) => {
  expect(changerLeStatutALaMain(unLivreLu(...depart), apres, maintenant)).toEqual({ ok: true });
  expect(etat()).toEqual(attendu);
});

// ---------------------------------------------------------------------------
// A status touched by mistake
// ---------------------------------------------------------------------------

const CE_SOIR = '2026-03-10T20:00:00.000Z';

function unLivreFiniCeSoir(): string {
  const id = unLivre({ pages: 400, statut: 'En cours' });
  changerLaLigne('livres', id, { pageAtteinte: 400 });
  changerEtatLecture(id, 'Lu', CE_SOIR);
  return id;
}

const choisir = (id: string, ...statuts: EtatDeLecture[]) => {
  for (const statut of statuts) changerLeStatutALaMain(id, statut, CE_MEME_JOUR);
};

test.each<[string, () => string, (id: string) => void]>([
  ['finished this evening', unLivreFiniCeSoir, (id) => choisir(id, 'À lire')],
  ['finished this evening, after a second mistake', unLivreFiniCeSoir, (id) => choisir(id, 'À lire', 'En cours')],
  ['finished this evening, then given up', unLivreFiniCeSoir, (id) => choisir(id, 'Abandonné')],
  [
    'finished this evening, then taken up and given up',
    unLivreFiniCeSoir,
    (id) => {
      choisir(id, 'À reprendre');
      mettreDeCote(id, CE_MEME_JOUR);
    },
  ],
  ['read three times', () => unLivreLu('Lu', CE_SOIR, null, AUTREFOIS, CE_SOIR), (id) => choisir(id, 'En cours')],
  ['read long ago', () => unLivreLu('Lu', AUTREFOIS, AUTREFOIS), (id) => choisir(id, 'À reprendre')],
])('"Lu" chosen again at once gives back all that was known of a book %s', (_, livre, seTromper) => {
  const [id, autre] = [livre(), unLivreFiniCeSoir()];
  const avant = toutesLesLignes();
  // The same mistake is made twice, and with two books at a time.
  for (const _fois of [1, 2]) {
    seTromper(id);
    choisir(autre, 'À lire');
    choisir(id, 'Lu');
    choisir(autre, 'Lu');
    expect(toutesLesLignes()).toEqual(avant);
  }
});

test.each<[string, (id: string) => unknown, string?]>([
  ['on the next day', () => {}, LE_LENDEMAIN],
  [
    'after a session',
    (livreId) => {
      commencerUneSeance({ livreId, pageDepart: 1 });
      garderLaSeance({ pageFin: 20 });
    },
  ],
  [
    'after a session that wasn’t kept',
    (livreId) => {
      commencerUneSeance({ livreId });
      nePasEnregistrerLaSeance();
    },
  ],
  ['after a note', (id) => ajouterAuCarnet(id, { type: 'note', texte: 'Encore.' })],
  ['after a page was typed', (id) => noterLaPage(id, '12')],
  ['after its length was typed', (id) => noterLeNombreDePages(id, '420')],
  ['after its year was typed', (id) => noterLuEn(id, { annee: 2019 })],
])('"Lu" chosen again %s leaves the book what it has by then', (_, faire, maintenant = CE_MEME_JOUR) => {
  const id = unLivreFiniCeSoir();
  choisir(id, 'À lire');
  faire(id);
  const avant = [chargerLivre(id)!.dateFin, chargerLivre(id)!.pageAtteinte, lecturesDuLivre(id)];
  changerLeStatutALaMain(id, 'Lu', maintenant);
  expect([chargerLivre(id)!.dateFin, chargerLivre(id)!.pageAtteinte, lecturesDuLivre(id)]).toEqual(avant);
});

test.each<[string, string, string[]]>([
  ['a mistake', CE_MEME_JOUR, ['2020-03']],
  ['a second reading', LE_LENDEMAIN, ['2019-01', '2020-03']],
])('the year typed after %s', (_, maintenant, fins) => {
  const id = unLivreLu('Lu', null);
  noterLuEn(id, { annee: 2019 });
  changerLeStatutALaMain(id, 'En cours', MAINTENANT);
  changerLeStatutALaMain(id, 'Lu', maintenant);
  noterLuEn(id, { annee: 2020, mois: 3 }, { corriger: true });
  expect(lecturesDuLivre(id).map(({ fin }) => fin!.slice(0, 7))).toEqual(fins);
});

test('a book that is being read can only be put aside for later', () => {
  const id = unLivre();
  commencerUneSeance({ livreId: id });
  const avant = toutesLesLignes();
  for (const statut of ['Lu', 'À lire', 'Abandonné'] as const)
    expect(changerLeStatutALaMain(id, statut)).toEqual({ ok: false, raison: 'seance' });
  expect(changerLeStatutALaMain(id, 'En cours')).toEqual({ ok: true });
  expect(changerLeStatutALaMain('absent', 'Lu')).toEqual({ ok: false, raison: 'introuvable' });
  expect(toutesLesLignes()).toEqual(avant);
  expect(changerLeStatutALaMain(id, 'À reprendre')).toEqual({ ok: true });
  expect(changerLeStatutALaMain(unLivre({ titre: 'Autre' }), 'Lu')).toEqual({ ok: true });
});

test.each<[string, Depart]>([
  ['waiting', ['À lire', null]],
  ['read today', ['Lu', MAINTENANT, AUTREFOIS, null, MAINTENANT]],
  ['read, nobody knows when', ['Lu', null]],
])('a reading begun by mistake leaves no mark on a book %s', (_, depart) => {
  const id = unLivreLu(...depart);
  unLivre();
  const avant = toutesLesLignes();
  const commencee = commencerUneLecture(id, CE_MEME_JOUR);
  expect(chargerLivre(id)!.etatLecture).toBe('En cours');
  annulerLaLectureCommencee(commencee);
  expect(toutesLesLignes()).toEqual(avant);
});

/** The page on which "La Mer" opens once it was left at this one and read, then taken up again at this moment. */
type Reprise = (livreId: string, maintenant: string) => unknown;
const PAR_LE_STATUT: Reprise = (id, maintenant) => changerLeStatutALaMain(id, 'À reprendre', maintenant);
const PAR_UNE_LECTURE: Reprise = (id, maintenant) => commencerUneLecture(id, maintenant);

test.each<[string, number | null, Reprise, string, number | null]>([
  ['by its status', 300, PAR_LE_STATUT, LE_LENDEMAIN, null],
  ['by its status, after a "Lu" touched by mistake', 120, PAR_LE_STATUT, LE_LENDEMAIN, 120],
  ['by its status, which takes back the "Lu" of the day', 300, PAR_LE_STATUT, CE_MEME_JOUR, 300],
  ['from the home page', 300, PAR_UNE_LECTURE, LE_LENDEMAIN, null],
  ['from the home page, after an end told without its page', 120, PAR_UNE_LECTURE, LE_LENDEMAIN, null],
  ['from the home page, the evening of the day it was read', 300, PAR_UNE_LECTURE, CE_MEME_JOUR, null],
])('a finished book taken up again %s', (_, page, reprendre, maintenant, attendue) => {
  const id = unLivre({ pages: 300, statut: 'En cours' });
  // Finished and taken up twice: the second time is as the first.
  for (const lectures of [1, 2]) {
    changerLaLigne('livres', id, { pageAtteinte: page });
    changerEtatLecture(id, 'Lu', MAINTENANT);
    reprendre(id, maintenant);
    expect(chargerLivre(id)!.pageAtteinte).toBe(attendue);
    const reprise = reprendre === PAR_LE_STATUT && maintenant === CE_MEME_JOUR;
    expect(lecturesDuLivre(id)).toHaveLength(reprise ? 0 : lectures);
  }
});

test('"Annuler" gives a finished book its last page back, each time', () => {
  const id = unLivre({ pages: 300, statut: 'En cours' });
  changerLaLigne('livres', id, { pageAtteinte: 300 });
  changerEtatLecture(id, 'Lu', MAINTENANT);
  const avant = toutesLesLignes();
  for (const maintenant of [CE_MEME_JOUR, LE_LENDEMAIN]) {
    const commencee = commencerUneLecture(id, maintenant);
    expect(chargerLivre(id)!.pageAtteinte).toBeNull();
    annulerLaLectureCommencee(commencee);
    expect(toutesLesLignes()).toEqual(avant);
  }
});

test('readings that a gesture leaves as they are don’t go to the online backup again', () => {
  const id = unLivreLu('Lu', AUTREFOIS, AUTREFOIS, null);
  allumerLeJournal({ remplir: false });
  onTestFinished(() => eteindreLeJournal());
  annulerLaLectureCommencee(commencerUneLecture(id, CE_MEME_JOUR));
  expect(prochainLot().lignes.map(({ t }) => t)).toEqual(['livres']);
});

test('a book that has gone can neither begin nor come back', () => {
  expect(commencerUneLecture('absent')).toBeNull();
  const commencee = commencerUneLecture(unLivreLu('Lu', AUTREFOIS, AUTREFOIS));
  base.lancer('DELETE FROM livres');
  annulerLaLectureCommencee(commencee);
  annulerLaLectureCommencee(null);
  expect(base.toutes('SELECT * FROM lectures')).toEqual([]);
});

test('a reading dated afterwards takes the place of the undated one', () => {
  const id = unLivreLu('Lu', null, null, null);
  expect(noterLuEn(id, { annee: 2019 })).toEqual({ ok: true, fin: '2019-01-01T12:00:00.000Z', precision: 'annee' });
  expect(chargerLivre(id)).toMatchObject({ dateFin: '2019-01-01T12:00:00.000Z', precisionFin: 'annee' });
  expect(noterLuEn(id, { annee: 50, mois: 12 })).toEqual({
    ok: true,
    fin: '0050-12-01T12:00:00.000Z',
    precision: 'mois',
  });
  noterLuEn(id, { annee: 2020, mois: 3 });
  expect(lecturesDuLivre(id).map(({ fin, precisionFin }) => [fin!.slice(0, 7), precisionFin])).toEqual([
    ['0050-12', 'mois'],
    ['2019-01', 'annee'],
    ['2020-03', 'mois'],
  ]);
  expect(derniereLectureTerminee()).toBe('2020-03-01T12:00:00.000Z');
  for (const annee of [Number.NaN, 2019.5, 12_000])
    expect(noterLuEn(id, { annee })).toEqual({ ok: false, raison: 'annee' });
});

test('a year is corrected in the latest reading that was typed, and in no other', () => {
  const id = unLivreLu('Lu', AUTREFOIS, null, AUTREFOIS);
  const annees = () => lecturesDuLivre(id).map(({ fin }) => fin?.slice(0, 4));
  noterLuEn(id, { annee: 2009 });
  noterLuEn(id, { annee: 2019 });
  noterLuEn(id, { annee: 2021 }, { corriger: true });
  expect(annees()).toEqual(['2009', '2020', '2021']);
  base.lancer("DELETE FROM lectures WHERE precisionFin = 'annee'");
  noterLuEn(id, { annee: 2022 }, { corriger: true });
  expect(annees()).toEqual(['2020', '2022']);
});

test('the year of a second reading leaves the first one its own', () => {
  const id = unLivreLu('Lu', null);
  const annees = () => lecturesDuLivre(id).map(({ fin }) => fin?.slice(0, 4));
  const relire = () => {
    commencerUneLecture(id, MAINTENANT);
    changerLeStatutALaMain(id, 'Lu', LE_LENDEMAIN);
  };
  noterLuEn(id, { annee: 1026 }, { corriger: true });
  relire();
  noterLuEn(id, { annee: 2019, mois: 3 }, { corriger: true });
  expect(annees()).toEqual(['2019']);
  relire();
  noterLuEn(id, { annee: 2025 }, { corriger: true });
  noterLuEn(id, { annee: 2026 }, { corriger: true });
  expect(annees()).toEqual(['2019', '2026']);
  noterLuEn(id, { annee: 2005 }, { corriger: true });
  expect(annees()).toEqual(['2005', '2019']);
  expect(chargerLivre(id)).toMatchObject({ dateFin: '2019-03-01T12:00:00.000Z', precisionFin: 'mois' });
});

// ---------------------------------------------------------------------------
// Pages
// ---------------------------------------------------------------------------

const lus = (id: string) => [chargerLecture(id)!.pageAtteinte, chargerLecture(id)!.pages];

test('the page reached is checked against the copy’s length', () => {
  const id = unLivre({ pages: 300 });
  expect(noterLaPage(id, 'p. 120', new Date(MAINTENANT))).toEqual({ ok: true, page: 120, pageAvant: null });
  expect(noterLaPage(id, '130')).toMatchObject({ page: 130, pageAvant: 120 });
  expect(noterLaPage(id, '301')).toEqual({ ok: false, raison: 'refuse', erreur: 'Ce livre a 300 pages.' });
  expect(noterLaPage(id, '0')).toEqual({ ok: false, raison: 'vide', erreur: '' });
  expect(noterLaPage('absent', '1')).toEqual({ ok: false, raison: 'introuvable' });
  expect(lus(id)).toEqual([130, 300]);
});

test('the length can’t be shorter than the page reached', () => {
  const id = unLivre();
  noterLaPage(id, '130');
  expect(noterLeNombreDePages(id, '129')).toMatchObject({ raison: 'refuse', erreur: 'Tu en es déjà à la page 130.' });
  expect(noterLeNombreDePages(id, ' ')).toEqual({ ok: false, raison: 'vide', erreur: '' });
  expect(noterLeNombreDePages(id, '130 pages')).toEqual({ ok: true });
  expect(lus(id)).toEqual([130, 130]);
});

test('a borrowed copy takes its length though nobody said who lent it', () => {
  const id = unLivre();
  changerLaLigne('editions', editionPrincipale(id)!.id, { possession: 'Emprunté', tiers: '' });
  expect(noterLaPageEtLeTotal(id, '10', '200')).toEqual({ ok: true, page: 10, pages: 200, pageAvant: null });
  expect(lus(id)).toEqual([10, 200]);
});

test('page and length typed together are written together or not at all', () => {
  const id = unLivre({ pages: 300 });
  const avant = toutesLesLignes();
  expect(noterLaPageEtLeTotal(id, '201', '200')).toMatchObject({ raison: 'refuse', erreur: 'Ce livre a 200 pages.' });
  expect(noterLaPageEtLeTotal(id, '10', '0')).toMatchObject({ raison: 'refuse' });
  expect(noterLaPageEtLeTotal(id, '', '200')).toEqual({ ok: false, raison: 'vide', erreur: '' });
  expect(toutesLesLignes()).toEqual(avant);
  expect(noterLaPageEtLeTotal(id, '20', '')).toEqual({ ok: true, page: 20, pages: null, pageAvant: null });
  expect(lus(id)).toEqual([20, null]);

  remettreLaLigne('livres', { id: 'nu', titre: 'Sans édition' });
  expect(noterLaPageEtLeTotal('nu', '5', '100')).toEqual({ ok: false, raison: 'sans-edition' });
  expect(noterLeNombreDePages('nu', '100')).toEqual({ ok: false, raison: 'sans-edition' });
  expect(noterLaPageEtLeTotal('nu', '5', '')).toMatchObject({ ok: true, page: 5 });
});

// ---------------------------------------------------------------------------
// Books
// ---------------------------------------------------------------------------

const titres = (livres: readonly { titre: string }[]) => livres.map(({ titre }) => titre);

test('the home page finds the books being read and those that wait, the last added first', () => {
  unLivre({ titre: 'Ancien', statut: 'À lire', pages: 200 }, '2026-01-01T00:00:00.000Z');
  unLivre({ titre: 'Repris', statut: 'À reprendre' }, '2026-02-01T00:00:00.000Z');
  unLivre({ titre: 'Ouvert', statut: 'En cours', format: 'Audio' });
  changerLaLigne('livres', unLivre({ titre: 'Parti', statut: 'En cours' }), { plusChezMoi: '{"quoi":"donne"}' });
  changerLaLigne('livres', unLivre({ titre: 'Prêté puis parti' }), { plusChezMoi: '{"quoi":"donne"}' });
  changerLaLigne('livres', unLivre({ titre: 'Sans statut' }, '2025-01-01T00:00:00.000Z'), { etatLecture: null });

  expect(titres(lecturesEnCours())).toEqual(['Ouvert']);
  expect(lecturesEnCoursEnBref()).toMatchObject([{ titre: 'Ouvert', derniereLecture: null }]);
  expect(lecturesEnCours()[0]).toMatchObject({
    support: 'Audio',
    pages: null,
    derniereLecture: null,
    triTitre: 'ouvert',
  });
  expect(titres(livresSurLaPile())).toEqual(['Repris', 'Ancien']);
  expect(titres(livresACommencer(' ?! '))).toEqual(['Ancien']);
  expect(titres(livresACommencer('море'))).toEqual([]);
  expect(titres(livresACommencer('sol'))).toEqual(['Repris', 'Ancien', 'Sans statut']);
  // What has left home isn't in the list that this number opens.
  expect(compterLesLivresALire()).toBe(1);
});

test('a book comes with what its page needs', () => {
  const id = unLivre({ pages: 200 });
  remettreLaLigne('seances', { id: 'S1', livreId: id, debut: AUTREFOIS, fin: AUTREFOIS });
  remettreLaLigne('seances', { id: 'S2', livreId: id, debut: MAINTENANT });
  expect(chargerLecture(id)).toMatchObject({
    pages: 200,
    support: 'Papier',
    derniereLecture: AUTREFOIS,
    triTitre: 'mer',
  });
  expect(livrePourLaPageBlanche(id)).toMatchObject({ id, support: 'Papier', auteurs: ['Ana Sol'] });
  expect([chargerLecture('absent'), livrePourLaPageBlanche('absent')]).toEqual([null, null]);
});

test('a session takes the colour of the cover as long as it is that cover', () => {
  const id = unLivre({ couverture: 'https://x.fr/a.jpg' });
  const edition = editionPrincipale(id)!.id;
  expect(couleurDeLaCouvertureDe(id)).toBeNull();
  noterLaTeinteDeLaCouverture(edition, 'https://x.fr/a.jpg', ['olive'], '#a0b1c2');
  expect(couleurDeLaCouvertureDe(id)).toBe('#A0B1C2');
  changerLaLigne('editions', edition, { couverturePhoto: 'couverture.jpg' });
  expect(couleurDeLaCouvertureDe(id)).toBeNull();
  expect(couleurDeLaCouvertureDe('absent')).toBeNull();
});

test('readings keep the order of their ends', () => {
  unLivreLu('Lu', null, MAINTENANT, null, AUTREFOIS);
  expect(lecturesDuLivre('B1').map(({ id }) => id)).toEqual(['L1', 'L2', 'L0']);
  expect(base.toutes<LectureBrute>('SELECT * FROM lectures')).toHaveLength(3);
});
