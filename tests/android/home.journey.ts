import { expect, test } from 'vitest';
import { lancer } from './launch';

const MINUTE = 60_000;

test('a session outlives the app and the change to summer time; then a screen reader moves a section', async () => {
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    moment: '2026-03-29T01:50:00+01:00',
  });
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
  expect(tel.appQuittee).toBe(false);
});
