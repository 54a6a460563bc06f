import { expect, test } from 'vitest';
import { lancer } from './launch';

const MINUTE = 60_000;

test('a Sunday: the letter, a session that outlives the app and the change of time, a section moved by a screen reader', async () => {
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    moment: '2026-03-29T01:50:00+01:00',
  });
  await tel.toucher(/une lettre de ton carnet/);
  await tel.voit(/^Noté le /);
  await tel.toucher('Fermer');
  await tel.neVoitPlus('Fermée, elle disparaît.');

  tel.sql('DELETE FROM seances');
  await tel.toucher('Reprendre Germinal');
  await tel.toucher('Commencer ma lecture');
  await tel.sAbsenter(40 * MINUTE);
  await tel.ouvrir();
  await tel.toucher(/Les pages t’emportent/);
  await tel.voit(/40:\d\d\. Masquer le temps/);
  await tel.retour();

  await tel.toucher('Arrêter la séance');
  await tel.toucher('Une page de plus');
  await tel.basculer('Me le rappeler demain, à 21:00');
  await tel.toucher('Garder cette séance');
  await tel.voit('Séance gardée · 40 min, 1 page');
  await tel.jusquA(() => tel.notifications.length === 29);

  await tel.agir('Cartographie', 'Monter');
  await tel.toucher('Tes envies', { pendant: 700 });
  await tel.voit('La cartographie de tes lectures, 2e sur');
  await tel.agir(/^Tes envies, 3e sur/, 'Retirer de l’accueil');
  await tel.voit('Rubrique retirée.');
  await tel.retour();
  await tel.neVoitPlus('Terminé');

  await tel.toucher(/^Période de mobilisation/);
  await tel.toucher('Garder Nous, les quais');
  await tel.toucher(/^Je le lis/);
  await tel.toucher('Commencer maintenant');
  await tel.jusquA(() => tel.liensOuverts.length === 1);
  await tel.retour();
  await tel.voit('Arrêter la séance');
  expect(tel.appQuittee).toBe(false);
});
