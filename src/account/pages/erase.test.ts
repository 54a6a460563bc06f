import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type App, copieEnLigne, LEA, unTelephoneNeuf } from '../../../tests/phone-in-node';
import { internetDe, RelaisDuBanc } from '../../../tests/relay';
import { DECONNEXION_REFUSEE, phraseDuRefusDeLaSuppression, phraseDuRefusDeToutSupprimer } from '../rules/erase-words';

let relais: RelaisDuBanc;
let app: App;
let livre: string;

beforeEach(async () => {
  relais = new RelaisDuBanc();
  vi.stubGlobal('fetch', internetDe(relais));
  app = await unTelephoneNeuf();
  livre = app.unLivre();
  app.uneTraceEnFichier(livre, 'voix-1.m4a');
  app.ecrirePrenom('Léa');
  app.ecrire(`${app.DOCUMENTS}profil-1.jpg`, 'her face');
  app.ecrire(`${app.DOCUMENTS}.du-telephone`, '');
  await app.seConnecter(relais);
  await app.sauvegarderMaintenant();
  await app.regarderLesFichiers({ maintenant: true });
});
afterEach(() => relais.fermer());

const tout = () => [app.bibliotheque(), app.documents(), app.laSessionEstLa()];

test('an emptied library is emptied online too, and the reader stays', async () => {
  expect(await app.viderMaBibliotheque()).toEqual({ ok: true, resistent: 0 });
  await vi.waitUntil(() => relais.sauvegardeDe(LEA)!.fichiers.length === 0, { timeout: 20_000 });
  expect(Object.keys(copieEnLigne(relais))).toEqual(['reglages']);
  expect([app.lirePrenom(), Object.keys(app.documents()).sort()]).toEqual(['Léa', ['.du-telephone', 'profil-1.jpg']]);
});

test('a library is not emptied under the file that is being made of it', async () => {
  for (const rang of [2, 3, 4]) app.uneTraceEnFichier(livre, `voix-${rang}.m4a`);
  const [fichier, vidage] = await Promise.all([app.partagerUneSauvegarde(), app.viderMaBibliotheque()]);
  expect([fichier, vidage]).toMatchObject([{ fichiers: 4, pasJoints: { voix: 0 } }, { ok: true }]);
});

test('signing out sends the last changes, then leaves nothing on the phone', async () => {
  app.unLivre({ titre: 'Le Ciel' });
  const bibliotheque = app.bibliotheque();
  const telephone = await app.identifiantDuTelephone();
  app.rangerLaBibliothequeDAvant();
  await app.partagerUneSauvegarde();

  expect(await app.seDeconnecterEtViderCeTelephone()).toEqual({ ok: true, resistent: 0 });
  expect(copieEnLigne(relais)).toEqual(bibliotheque);
  expect(tout()).toEqual([{}, { '.du-telephone': '' }, false]);
  expect([app.laBibliothequeRangee(), app.lister(app.CACHE), relais.connectees()]).toEqual([null, [], []]);
  expect(await app.identifiantDuTelephone()).not.toBe(telephone);
});

test('a deleted account leaves nothing on either side', async () => {
  expect(await app.supprimerMonCompteEtCeTelephone()).toMatchObject({ ok: true });
  expect([...tout(), relais.sauvegardeDe(LEA)]).toEqual([{}, { '.du-telephone': '' }, false, null]);
});

const lire = () => app.commencerUneSeance({ livreId: livre, pageDepart: 1 });
const SEANCE = phraseDuRefusDeToutSupprimer('seance');

test.each([
  ['a reading session', 'viderMaBibliotheque', lire, SEANCE],
  ['a reading session', 'seDeconnecterEtViderCeTelephone', lire, SEANCE],
  ['a reading session', 'supprimerMonCompteEtCeTelephone', lire, SEANCE],
  [
    'a change that can’t leave',
    'seDeconnecterEtViderCeTelephone',
    () => [app.unLivre(), relais.couper('/sauvegarde/envoyer', 'avant')],
    DECONNEXION_REFUSEE,
  ],
  [
    'a relay that doesn’t say yes',
    'supprimerMonCompteEtCeTelephone',
    () => relais.impose.set('/compte/supprimer', { statut: 200, corps: {} }),
    phraseDuRefusDeLaSuppression('relais'),
  ],
] as const)('%s stops %s before anything changes', async (_, effacer, empecher, phrase) => {
  empecher();
  const avant = tout();
  expect(await app[effacer]()).toMatchObject({ ok: false, phrase });
  expect(tout()).toEqual(avant);
});

test('a refused session deletes nothing, and signs the phone out', async () => {
  relais.fermerLesSessions();
  const [bibliotheque, documents] = tout();
  expect(await app.supprimerMonCompteEtCeTelephone()).toMatchObject({ ok: false, deconnectee: true });
  expect(tout()).toEqual([bibliotheque, documents, false]);
});

test.each<[string, () => unknown]>([
  ['emptied', () => app.viderMaBibliotheque()],
  [
    'replaced by a file',
    () => {
      app.rangerLaBibliothequeDAvant();
      const lue = app.relireLaBibliothequeRangee(app.laBibliothequeRangee()!.nom);
      if (lue.lisible) app.remplacerParLaSauvegardeLue({ ...lue, contenu: { ...lue.contenu, carnet: [] } });
    },
  ],
])('a library %s on a signed-out phone is not written over the account’s', async (_, changer) => {
  const enLigne = copieEnLigne(relais);
  await app.seDeconnecterDeCeTelephone();
  await changer();
  expect(app.bibliotheque()).not.toEqual(enLigne);
  await app.seConnecter(relais);
  await app.sauvegarderMaintenant();
  expect(copieEnLigne(relais)).toEqual(enLigne);
});
