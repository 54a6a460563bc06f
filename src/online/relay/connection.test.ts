import { beforeEach, expect, test, vi } from 'vitest';
import { internetDe, RelaisDuBanc } from '../../../tests/relay';

const ADRESSE = 'lea@exemple.fr';
let relais: RelaisDuBanc;

async function lancer() {
  vi.resetModules();
  const [connexion, session, reglages] = await Promise.all([
    import('./connection'),
    import('./session'),
    import('../../store/app/settings'),
  ]);
  return { ...connexion, ...session, ...reglages };
}

async function seConnecter(app: Awaited<ReturnType<typeof lancer>>, adresse = ADRESSE) {
  await app.demanderUnCode(adresse);
  const oublierLaDerniere = () => app.ecrireLAdresseDuCompte('');
  expect(await app.donnerLeCode(adresse, relais.codeDe(adresse), oublierLaDerniere)).toMatchObject({ ok: true });
}

beforeEach(() => {
  relais = new RelaisDuBanc();
  vi.stubGlobal('fetch', internetDe(relais));
});

test('a phone goes from its first day to a lost connection, and back', async () => {
  const app = await lancer();
  const ecran = vi.fn(() => app.etatDeLaConnexionIci());
  app.abonnerALaConnexion(ecran);
  expect([app.etatDeLaConnexionIci(), app.adresseGardee()]).toEqual(['inconnue', '']);
  await app.lireLaSession();
  expect(ecran).toHaveLastReturnedWith('decouverte');
  app.marquerLEcranDuPrenomVu();
  await seConnecter(app);
  expect(ecran).toHaveLastReturnedWith('connectee');
  expect(app.lireLAdresseDuCompte()).toBe(ADRESSE);

  const demain = await lancer();
  expect(demain.etatDeLaConnexionIci()).toBe('inconnue');
  await demain.lireLaSession();
  expect(demain.etatDeLaConnexionIci()).toBe('connectee');
  relais.fermerLesSessions();
  await demain.appelerAvecLaSession('/sauvegarde/etat');
  await demain.oublierLaSession();
  expect([demain.etatDeLaConnexionIci(), demain.adresseGardee()]).toEqual(['perdue', ADRESSE]);
  await seConnecter(demain, 'lea@ailleurs.fr');
  expect([demain.etatDeLaConnexionIci(), demain.adresseGardee()]).toEqual(['connectee', 'lea@ailleurs.fr']);
});

test('an app installed anew doesn’t find the account of the one before', async () => {
  const { secrets, bases, ouvertes } = globalThis.__PAGELIN_DISQUE__!;
  const avant = await lancer();
  await seConnecter(avant);
  const nom = await avant.identifiantDuTelephone();
  bases.clear();
  ouvertes.clear();
  expect(secrets.size).toBe(2);
  const apres = await lancer();
  expect(await apres.lireLaSession()).toBeNull();
  expect(await apres.identifiantDuTelephone()).not.toBe(nom);
});
