import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { unTelephone } from '../../../relay/tests/phone';
import { type App, copieEnLigne, LEA, lancer, refuserAuCoffre, unTelephoneNeuf } from '../../../tests/phone-in-node';
import { internetDe, RelaisDuBanc } from '../../../tests/relay';

let relais: RelaisDuBanc;
let app: App;

beforeEach(async () => {
  relais = new RelaisDuBanc();
  vi.stubGlobal('fetch', internetDe(relais));
  app = await unTelephoneNeuf();
  app.unLivre();
  await app.seConnecter(relais);
});
afterEach(() => relais.fermer());

async function toutEnvoyer() {
  expect(await app.sauvegarderMaintenant()).toMatchObject({ ok: true });
  await app.regarderLesFichiers({ maintenant: true });
}

const lAutrePrendLeRelais = () => unTelephone(relais, LEA, 'tel-autre').adopter();

/** Whether it is signed in, and whether its reader is offered to empty it. */
const ici = () => [app.laSessionEstLa(), app.unAutreTelephoneSuitLeCompte()];

async function relancer() {
  app = await lancer();
  await app.reprendreLaSauvegarde();
  await app.regarderLaSauvegarde();
}

test.each<[string, () => unknown]>([
  ['a change', () => [app.unLivre(), app.sauvegarderMaintenant()][1]],
  ['a look at the files', () => app.regarderLesFichiers({ maintenant: true })],
  ['an AI door', async () => app.choisirLAuteurDuJour({ candidats: [{}, {}] }, await app.reglageDuRelais())],
])('a phone learns from %s that another one goes on, and comes back as a new one', async (_, apprendre) => {
  await toutEnvoyer();
  const nom = await app.identifiantDuTelephone();
  await lAutrePrendLeRelais();
  await apprendre();
  expect([...ici(), app.laCopieEnLigneSuit()]).toEqual([false, true, false]);
  await relancer();
  expect(ici()).toEqual([false, true]);

  const enLigne = copieEnLigne(relais);
  app.viderLaBibliotheque();
  // As after an older copy of the relay's data was put back.
  relais.base.lancer('UPDATE comptes SET telephone = ?', nom);
  await app.seConnecter(relais);
  expect(app.unAutreTelephoneSuitLeCompte()).toBe(false);
  await app.sauvegarderMaintenant();
  expect(copieEnLigne(relais)).toEqual(enLigne);
});

test('a former phone lets go of a session that its secure storage had refused to erase', async () => {
  await toutEnvoyer();
  await lAutrePrendLeRelais();
  refuserAuCoffre('pagelin.session');
  await app.sauvegarderMaintenant();
  const demandes = relais.recues.length;
  for (const _ of ['this launch', 'the next one']) {
    await app.lireLaSession();
    expect([ici(), relais.recues.length]).toEqual([[false, true], demandes]);
    await relancer();
  }
});

test.each([
  ['answered to nobody', '/sauvegarde/commencer', 'apres'],
  ['never closed', '/sauvegarde/terminer', 'avant'],
] as const)('no phone is emptied whose first backup was %s before another one came', async (_, chemin, moment) => {
  relais.couper(chemin, moment);
  await app.sauvegarderMaintenant();
  expect(await unTelephone(relais, LEA, 'tel-autre').commencer()).toBe('neuve');
  await app.sauvegarderMaintenant();
  expect(ici()).toEqual([false, false]);

  // An older app had noted it.
  app.noterLAttente('releve');
  await relancer();
  expect([ici(), app.etapeDeLaSauvegarde()]).toEqual([[false, false], 'eteinte']);
});

test('the former phone counts forty books of a backup that the other one cut short, and not those before', async () => {
  await toutEnvoyer();
  for (let rang = 0; rang < 40; rang += 1) app.unLivre({ titre: `Tome ${rang}` });
  const { enAttente } = app.etatDeLaSauvegarde();
  expect(enAttente).toBeGreaterThanOrEqual(40);
  relais.couper('/sauvegarde/terminer', 'avant');
  await app.sauvegarderMaintenant();
  await lAutrePrendLeRelais();
  await app.sauvegarderMaintenant();
  expect([...ici(), app.etatDeLaSauvegarde().enAttente]).toEqual([false, true, enAttente]);
});

test('no phone is emptied that an older app left in the middle of a backup', async () => {
  await toutEnvoyer();
  app.unLivre({ titre: 'Le Ciel' });
  // It struck off what had left before the backup was closed.
  app.noterLAttente('cloture');
  app.rayerDuJournal(app.prochainLot().versions);
  await lAutrePrendLeRelais();
  await app.sauvegarderMaintenant();
  expect(ici()).toEqual([false, false]);
});
