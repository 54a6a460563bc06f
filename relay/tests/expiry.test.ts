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
  expect([0, 2, 401].map(gardesApres)).toEqual([['codes', 'demandes_a_l_ia', 'sessions'], ['sessions'], []]);
});
