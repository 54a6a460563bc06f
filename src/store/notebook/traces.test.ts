import { beforeEach, expect, test } from 'vitest';
import { tablesQuiPartentAvec, toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { livresDuChoix } from '../../notebook/rules/editor';
import { editionPrincipale } from '../books/books';
import { base } from '../database/base';
import { changerLaLigne, remettreLaLigne } from '../database/row-writing';
import type { TraceBrute } from '../rules/records';
import { renommerUnThemeDuCarnet, retirerUnThemeDuCarnet, themesDuCarnet } from './themes';
import {
  chargerCarnet,
  chargerLeCarnetDuLivre,
  chargerToutLeCarnet,
  chargerUneTrace,
  combienDeTraces,
  lesTracesQuiPartent,
  listerLeCarnet,
  livresPourLeCarnet,
  ondeDepuisJson,
} from './trace-reading';
import {
  ajouterAuCarnet,
  modifierEntreeDuCarnet,
  poserLaRetranscriptionDUneVoix,
  poserLEtatDeLaRetranscription,
  rendreUneTrace,
  supprimerDuCarnet,
  type TraceNeuve,
} from './traces';

beforeEach(viderLaBibliotheque);

function garder(livreId: string, trace: TraceNeuve): string {
  const ajout = ajouterAuCarnet(livreId, trace);
  if (!ajout.ok) throw new Error(ajout.raison);
  return ajout.id;
}

const ligne = (id: string) => base.premiere<TraceBrute>('SELECT * FROM carnet WHERE id = ?', id)!;

test('a quotation is kept with its book, its edition and its themes', () => {
  const livreId = unLivre({
    titre: 'La Brume',
    auteur: 'Ana Sol',
    editeur: 'Lierre',
    couverture: 'https://x.fr/c.jpg',
  });
  const edition = editionPrincipale(livreId)!.id;
  const id = garder(livreId, {
    type: 'citation',
    texte: ' Un phare. ',
    repere: ' 12 ',
    themes: ['Mer', 'mer', 'Nuit'],
  });
  const lue = chargerLeCarnetDuLivre(livreId)[0]!;
  expect(lue).toMatchObject({
    id,
    texte: 'Un phare.',
    repere: '12',
    themes: ['Mer', 'Nuit'],
    support: 'Papier',
    supportDeLaTrace: 'Papier',
    autreEdition: null,
    editionId: edition,
    livreTitre: 'La Brume',
    livre: {
      id: livreId,
      titre: 'La Brume',
      couverture: 'https://x.fr/c.jpg',
      auteurs: ['Ana Sol'],
      plusChezMoi: false,
    },
  });
  expect(chargerToutLeCarnet()).toEqual([lue]);
  expect(listerLeCarnet().map(({ entiere }) => entiere)).toEqual([lue]);
  expect(chargerUneTrace(id)).toMatchObject({ themes: ['Mer', 'Nuit'], livreTitre: 'La Brume', support: 'Papier' });
  expect(chargerCarnet(livreId)).toMatchObject([{ id, themes: ['Mer', 'Nuit'], onde: [] }]);
  expect(base.premiere('SELECT derniereActivite FROM livres')).toEqual({ derniereActivite: lue.dateCreation });
});

test('a trace tells the edition it was taken from when that is not the reader’s copy', () => {
  const livreId = unLivre({ editeur: 'Lierre' });
  remettreLaLigne('editions', { id: 'E-audio', livreId, support: 'Audio' });
  const id = garder(livreId, { type: 'note', texte: 'x', editionId: 'E-audio' });
  changerLaLigne('livres', livreId, { plusChezMoi: '{"quoi":"donne"}' });
  expect(chargerToutLeCarnet()).toMatchObject([
    {
      support: 'Papier',
      supportDeLaTrace: 'Audio',
      autreEdition: { maison: '', format: '', support: 'Audio' },
      livre: { plusChezMoi: true },
    },
  ]);
  expect(chargerUneTrace(id)).toMatchObject({ autreEdition: null, livre: { plusChezMoi: false } });
  base.lancer("DELETE FROM editions WHERE id = 'E-audio'");
  expect(chargerToutLeCarnet()).toMatchObject([{ autreEdition: null }]);
});

test('what can’t be kept is refused, and nothing is written', () => {
  const livreId = unLivre();
  const id = garder(livreId, { type: 'photo', photo: 'p.jpg' });
  const avant = toutesLesLignes();
  expect([
    ajouterAuCarnet('absent', { type: 'note', texte: 'x' }),
    ajouterAuCarnet(livreId, { type: ' dessin ', texte: 'x' }),
    ajouterAuCarnet(livreId, { type: 'note', texte: ' ', photo: 'p.jpg' }),
    ajouterAuCarnet(livreId, { type: 'photo', texte: 'x' }),
    ajouterAuCarnet(livreId, { type: 'voix', texte: 'x' }),
    modifierEntreeDuCarnet('absente', {}),
    modifierEntreeDuCarnet(id, { type: 'note' }),
    modifierEntreeDuCarnet(id, { photo: ' ' }),
  ]).toEqual([
    { ok: false, raison: 'introuvable' },
    { ok: false, raison: 'hors-liste', champ: 'type', valeur: 'dessin' },
    { ok: false, raison: 'champs-obligatoires', manquants: ['texte'] },
    { ok: false, raison: 'champs-obligatoires', manquants: ['photo'] },
    { ok: false, raison: 'champs-obligatoires', manquants: ['son'] },
    { ok: false, raison: 'introuvable' },
    { ok: false, raison: 'champs-obligatoires', manquants: ['texte'] },
    { ok: false, raison: 'champs-obligatoires', manquants: ['photo'] },
  ]);
  expect(toutesLesLignes()).toEqual(avant);
});

test('a photo that becomes a quotation leaves its file, and a voice stays a voice', () => {
  const livreId = unLivre();
  const photo = garder(livreId, { type: 'photo', photo: 'p.jpg', repere: '3', themes: ['Mer'] });
  modifierEntreeDuCarnet(photo, { type: 'citation', texte: 'Un phare.' });
  expect(ligne(photo)).toMatchObject({ type: 'citation', texte: 'Un phare.', photo: '', repere: '3' });
  expect(chargerUneTrace(photo)!.themes).toEqual([]);

  const voix = garder(livreId, { type: 'voix', son: 's.m4a', dureeSon: 1200.4, onde: [0.5, 1] });
  modifierEntreeDuCarnet(voix, { type: 'note', texte: 'Titre' });
  expect(chargerUneTrace(voix)).toMatchObject({
    type: 'voix',
    texte: 'Titre',
    son: 's.m4a',
    dureeSon: 1200,
    onde: [0.5, 1],
  });
});

test.each<[string, string | null, string | null, string | null]>([
  ['a failure beside a text', 'panne', 'Bonjour', null],
  ['a failure without one', 'panne', ' ', 'panne'],
  ['a transcription under way', 'enCours', 'Bonjour', 'enCours'],
  ['an unknown state', 'autre', '', null],
])('the state of a voice: %s', (_, retranscriptionEtat, retranscription, attendu) => {
  const livreId = unLivre();
  const id = garder(livreId, { type: 'voix', son: 's', retranscription, retranscriptionEtat });
  expect(ligne(id).retranscriptionEtat).toBe(attendu);
  const autre = garder(livreId, { type: 'voix', son: 't' });
  modifierEntreeDuCarnet(autre, { retranscription, retranscriptionEtat });
  expect(ligne(autre).retranscriptionEtat).toBe(attendu);
});

test('a transcription is the phone’s until the reader changes a word of it', () => {
  const id = garder(unLivre(), {
    type: 'voix',
    son: 's',
    retranscription: 'Bonjour',
    retranscriptionAutomatique: true,
  });
  const retouchee = () => ligne(id).retranscriptionRetouchee;
  expect(retouchee()).toBe(0);
  modifierEntreeDuCarnet(id, { texte: 'Titre' });
  modifierEntreeDuCarnet(id, { retranscription: ' Bonjour ' });
  expect(retouchee()).toBe(0);
  modifierEntreeDuCarnet(id, { retranscription: 'Bonsoir' });
  expect(retouchee()).toBe(1);
  modifierEntreeDuCarnet(id, { retranscription: 'Bonsoir' });
  expect(retouchee()).toBe(1);
  modifierEntreeDuCarnet(id, { retranscription: 'Bonjour', retranscriptionAutomatique: true });
  expect(retouchee()).toBe(0);
});

test('what the phone heard finds its voice by the sound, and never covers what was written', () => {
  const id = garder(unLivre(), { type: 'voix', son: 's.m4a', retranscriptionEtat: 'enCours' });
  const etat = () => {
    const { retranscription, retranscriptionRetouchee, retranscriptionEtat } = ligne(id);
    return [retranscription, retranscriptionRetouchee, retranscriptionEtat];
  };
  expect(poserLaRetranscriptionDUneVoix(' ', { recu: 'x' })).toEqual({ ok: false, raison: 'sans-son' });
  expect(poserLaRetranscriptionDUneVoix('t.m4a', { recu: 'x' })).toEqual({ ok: false, raison: 'introuvable' });
  expect(poserLaRetranscriptionDUneVoix('s.m4a', { recu: ' ' })).toEqual({ ok: true, id, change: false });
  expect(etat()).toEqual([null, 0, 'rien']);
  expect(poserLaRetranscriptionDUneVoix(' s.m4a ', { recu: 'Un' })).toEqual({ ok: true, id, change: true });
  expect(etat()).toEqual(['Un', 0, null]);
  expect(poserLEtatDeLaRetranscription('s.m4a', 'enCours')).toEqual({ ok: true });
  expect(poserLaRetranscriptionDUneVoix('s.m4a', { recu: 'Deux' })).toEqual({ ok: true, id, change: false });
  expect(etat()).toEqual(['Un', 0, null]);
  poserLaRetranscriptionDUneVoix('s.m4a', { recu: 'Deux', mode: 'suite' });
  expect(etat()).toEqual(['Un\nDeux', 1, null]);
  poserLaRetranscriptionDUneVoix('s.m4a', { recu: 'Trois', mode: 'remplacer' });
  expect(etat()).toEqual(['Trois', 0, null]);
  expect(poserLEtatDeLaRetranscription('t.m4a', 'panne')).toEqual({ ok: false });
  expect(poserLEtatDeLaRetranscription('', 'panne')).toEqual({ ok: false, raison: 'sans-son' });
});

test('a deleted trace comes back as it was', () => {
  const livreId = unLivre();
  const id = garder(livreId, { type: 'voix', son: 's', photo: 'p', onde: [1, 0.25], themes: ['Mer', 'Nuit', 'Été'] });
  garder(livreId, { type: 'note', texte: 'x', themes: ['Nuit'] });
  const avant = toutesLesLignes();
  const { ok, photo, fichiers, souvenir } = supprimerDuCarnet(id);
  expect({ ok, photo, fichiers }).toEqual({ ok: true, photo: 'p', fichiers: ['p', 's'] });
  expect(combienDeTraces(livreId)).toBe(1);
  expect(rendreUneTrace(souvenir)).toEqual({ ok: true });
  expect(toutesLesLignes()).toEqual(avant);
  expect(rendreUneTrace(souvenir)).toEqual({ ok: true });
  expect(toutesLesLignes()).toEqual(avant);
  // Rows of any other table would be lost.
  expect(tablesQuiPartentAvec('carnet')).toEqual(['carnet_theme']);
});

test('a trace comes back without the theme that has gone, but not without its book', () => {
  const livreId = unLivre();
  const id = garder(livreId, { type: 'note', texte: 'x', themes: ['Mer', 'Nuit'] });
  const { souvenir } = supprimerDuCarnet(id);
  retirerUnThemeDuCarnet(themesDuCarnet().find(({ nom }) => nom === 'Mer')!.id);
  rendreUneTrace(souvenir);
  expect(chargerUneTrace(id)!.themes).toEqual(['Nuit']);

  const encore = supprimerDuCarnet(id).souvenir;
  viderLaBibliotheque();
  expect(rendreUneTrace(encore)).toEqual({ ok: false, raison: 'livre-parti' });
  expect(rendreUneTrace(null)).toEqual({ ok: false, raison: 'sans-souvenir' });
  expect(supprimerDuCarnet(id)).toEqual({ ok: false, photo: '', fichiers: [], souvenir: null });
});

test('the newest trace comes first, and traces of one instant keep their order', () => {
  const livreId = unLivre();
  for (const [id, dateCreation] of [
    ['C1', '2026-01-01'],
    ['C3', '2026-01-02'],
    ['C2', '2026-01-02'],
  ]) {
    remettreLaLigne('carnet', { id, livreId, type: 'note', texte: 'x', dateCreation });
  }
  for (const traces of [chargerToutLeCarnet(), listerLeCarnet()]) {
    expect(traces.map(({ id }) => id)).toEqual(['C3', 'C2', 'C1']);
  }
});

test('a trace deleted while the notebook is open keeps its words until the screen asks again', () => {
  const id = garder(unLivre(), { type: 'note', texte: 'Un phare.' });
  const [trace] = chargerToutLeCarnet();
  supprimerDuCarnet(id);
  expect(trace).toMatchObject({ id, texte: 'Un phare.', themes: [], livre: { titre: '', auteurs: [] } });
});

test.each<[string | null, number[]]>([
  ['[0.5, "a", null, "2"]', [0.5, 0, 0, 2]],
  ['{"a":1}', []],
  ['[0.5', []],
  ['', []],
  [null, []],
])('the wave %s', (texte, onde) => {
  expect(ondeDepuisJson(texte)).toEqual(onde);
});

test('books are offered for a trace with what they have; wishes are not', () => {
  const lu = unLivre({ titre: 'Zone', statut: 'En cours' });
  const parti = unLivre({ titre: 'L’Aube', statut: 'Lu', auteur: 'Bo Lin' });
  changerLaLigne('livres', parti, { plusChezMoi: '{"quoi":"donne"}' });
  changerLaLigne('livres', unLivre({ titre: 'Envie' }), { etatLecture: 'envie' });
  garder(lu, { type: 'photo', photo: 'p' });
  garder(lu, { type: 'voix', son: 's' });
  garder(lu, { type: 'note', texte: 'x' });
  expect(livresPourLeCarnet()).toEqual([
    { id: parti, titre: 'L’Aube', couverture: null, auteurs: ['Bo Lin'], entrees: 0, enCours: false },
    { id: lu, titre: 'Zone', couverture: null, auteurs: ['Ana Sol'], entrees: 3, enCours: true },
  ]);
  expect(lesTracesQuiPartent(lu)).toEqual({ total: 3, photos: 1, voix: 1 });
  expect(lesTracesQuiPartent(parti)).toEqual({ total: 0, photos: 0, voix: 0 });
});

test('a search through a thousand books for a trace finds one by its author, with all that its row shows', () => {
  const id = unLivre({ titre: 'Zone', auteur: 'Léa Hugo' });
  garder(id, { type: 'note', texte: 'x' });
  base.executer(`WITH RECURSIVE suite(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM suite WHERE n < 1000)
    INSERT INTO livres (id, titre, triTitre) SELECT 'B' || n, 'Tome ' || n, 'tome ' || n FROM suite`);
  expect(livresDuChoix(livresPourLeCarnet(), 'hugo zone')).toEqual([
    {
      id,
      titre: 'Zone',
      couverture: null,
      auteurs: ['Léa Hugo'],
      entrees: 1,
      enCours: false,
    },
  ]);
});

test('a theme renamed is renamed on every trace', () => {
  const id = garder(unLivre(), { type: 'note', texte: 'x', themes: ['Mer'] });
  renommerUnThemeDuCarnet(themesDuCarnet()[0]!.id, 'Océan');
  expect(chargerUneTrace(id)!.themes).toEqual(['océan']);
});
