import { expect, test } from 'vitest';
import { ceQuUneSauvegardeApporte, phraseDesFichiersDeLaSauvegarde, phraseDesFichiersPasPoses } from './file-words';
import { lignesDuRetour, phraseDeLaBibliothequeRevenue, phraseDesManquants, phraseDuRemplacement } from './return';

test.each([
  [phraseDeLaBibliothequeRevenue({ livres: 1 }), '1 livre, 0 trace et 0 étagère a retrouvé sa place.'],
  [phraseDeLaBibliothequeRevenue({ livres: 1, voix: 1 }), /0 étagère et 1 voix ont retrouvé leur place\.$/],
  [
    phraseDuRemplacement({ enLigne: 12, ici: 1 }),
    /^Ta sauvegarde en ligne, 12 livres, prend leur place\. Le livre d’ici/,
  ],
  [phraseDuRemplacement({ enLigne: 1, ici: 0 }), /1 livre, prend leur place\. Ce qui est ici est d’abord rangé/],
  [phraseDesManquants({ photos: 0, voix: 0 }), /^$/],
  [phraseDesManquants({ photos: 1, voix: 1 }), /^1 photo et 1 voix ne sont pas revenues/],
  [phraseDesFichiersPasPoses({ voix: 1 }), 'Récupération partielle : 1 voix n’a pas pu se poser.'],
  [phraseDesFichiersDeLaSauvegarde(0, true), 'Ses photos et ses voix sont restées sur ce téléphone.'],
  [phraseDesFichiersDeLaSauvegarde(1204), '(1\u202F204 fichiers).'],
  [ceQuUneSauvegardeApporte({ livres: 2, envies: 0, entrees: 1 }), /^2 livres · 1 trace$/],
  [ceQuUneSauvegardeApporte({ entrees: 3 }), /^$/],
])('"%s"', (phrase, attendue) => {
  expect(phrase).toMatch(attendue);
});

test('photos and voices are only under way once the books and traces are counted', () => {
  const lignes = (fichiersEnCours: boolean) =>
    lignesDuRetour({ livres: 2, traces: 1, avecLesFichiers: true, fichiersEnCours }).map((l) => `${l.etat} ${l.texte}`);
  expect(lignes(false)).toEqual(['en-cours Les livres', 'a-venir Les traces', 'a-venir Photos et voix']);
  expect(lignes(true)).toEqual(['fait 2 livres', 'fait 1 trace', 'en-cours Photos et voix']);
});
