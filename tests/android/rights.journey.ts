import { expect, test } from 'vitest';
import { laCarte } from '../map';
import { lancer } from './launch';

const REFUSEE = 'La caméra reste fermée';

test('a question about the camera that was dismissed comes once more', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', ecarte: ['camera'] });
  await tel.ouvrirLeScanner();
  await tel.montrerLeCode('9782040110109');
  await tel.voit('Le Phare de Brumeval');
});

test('who dismisses it again can still come back to the scanner, even another day', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', ecarte: ['camera', 'camera', 'camera', 'camera'] });
  await tel.ouvrirLeScanner();
  await tel.voit(REFUSEE);
  await tel.toucher('Fermer le scanner');
  await tel.ouvrirLeScanner();
  await tel.voit(REFUSEE);
  await tel.ouvrir();
  await tel.ouvrirLeScanner();
  await tel.montrerLeCode('9782040110109');
  await tel.voit('Le Phare de Brumeval');
});

test('who refuses the camera is asked again, then sent to the settings of the phone', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', refuse: ['camera'] });
  await tel.ouvrirLeScanner();
  expect(tel.texte()).not.toContain(REFUSEE);
  await tel.toucher('Continuer');
  await tel.toucher('Ouvrir les réglages');
});

test('a question that went away with the activity leaves no empty page in the place of the scanner', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', sansReponse: ['camera'] });
  await tel.ouvrirLeScanner();
  await tel.refaireLActivite();
  await tel.ouvrirLeScanner();
  await tel.toucher('Fermer le scanner');
});

test('who dismisses the question about their position types on without being asked again', async () => {
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    ecarte: ['position', 'position', 'position'],
    serveur: laCarte({ nom: 'Le Livre en fête', latitude: 48.86, longitude: 2.38, ville: 'Paris' }).serveur,
  });
  await tel.ouvrirLeScanner();
  await tel.montrerLeCode('9782040110109');
  await tel.toucher(/^Mes envies/);
  for (const frappe of ['Le Li', 'Le Livre', 'Le Livre en']) {
    await tel.taper('Où le trouver', frappe);
    await tel.attendre(1000);
  }
  await tel.toucher('Le Livre en fête, Paris');
  expect(tel.reglages.ecarte).toHaveLength(2);
});

test('the microphone and the reminders are asked for once more too', async () => {
  const tel = await lancer({ bibliotheque: 'quelques-livres', ecarte: ['micro', 'notifications'] });
  await tel.toucher(/^Carnet/);
  await tel.toucher(/^Garder une trace/);
  await tel.toucher(/^Voix\. /);
  await tel.voit(/Arrêter, /);
  await tel.toucher('Annuler');

  await tel.toucher('Accueil');
  await tel.toucher(/^Réglages/);
  await tel.toucher('Rappel, Éteint');
  await tel.basculer('Me rappeler de lire');
  await tel.voit(/Heure du rappel/);
});
