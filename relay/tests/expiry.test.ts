import { expect, test } from 'vitest';
import { oublierCeQuiEstPerime } from '../src/expiry';
import { JOUR } from '../src/limits';
import { ANA, LEA, unAppelant, unRelais } from './phone';

test('codes, daily counts and unused sessions go by themselves, each in its time', async () => {
  const relais = unRelais();
  const debut = Date.UTC(2026, 2, 10, 12);
  relais.maintenant = () => debut;
  const { appeler } = unAppelant(relais, relais.ouvrirUneSession(LEA));
  await appeler('/lire-couverture', { image: '/9j/AAAA' });
  await appeler('/connexion/email-otp/send-verification-otp', { email: ANA, type: 'sign-in' });

  const gardesApres = (jours: number) => {
    relais.maintenant = () => debut + jours * JOUR;
    oublierCeQuiEstPerime(relais);
    return ['codes', 'demandes_a_l_ia', 'sessions'].filter((table) => relais.base.premiere(`SELECT 1 FROM ${table}`));
  };
  expect([0, 2, 401, 402].map(gardesApres)).toEqual([
    ['codes', 'demandes_a_l_ia', 'sessions'],
    ['sessions'],
    ['sessions'],
    [],
  ]);
});

test('a clock that is years ahead for a moment signs nobody out', async () => {
  const relais = unRelais();
  const debut = Date.UTC(2026, 2, 10, 12);
  relais.maintenant = () => debut;
  const [lea, ana] = [LEA, ANA].map((adresse) => unAppelant(relais, relais.ouvrirUneSession(adresse)));
  const etatApres = async (jours: number, appelant = lea!) => {
    relais.maintenant = () => debut + jours * JOUR;
    oublierCeQuiEstPerime(relais);
    return (await appelant.appeler('/sauvegarde/etat')).statut;
  };
  expect([await etatApres(2000), await etatApres(1), await etatApres(3000), await etatApres(2)]).toEqual(
    Array(4).fill(200),
  );
  // Used while the clock was ahead, Léa's session ends in its time all the same.
  for (const jours of [403, 404])
    oublierCeQuiEstPerime(Object.assign(relais, { maintenant: () => debut + jours * JOUR }));
  expect([await etatApres(404), await etatApres(404, ana)]).toEqual([401, 401]);
});
