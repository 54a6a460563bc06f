import { expect, test } from 'vitest';
import { longueurDuTexte } from '../design/rules/lettering';
import { partDuCorps, partDuTitre } from './book-card-size';
import { laCarteDUnLivre, laCarteDUnLivreTermine } from './book-plans';

const COURT = { titre: 'La Mer', auteurs: ['Ana Sol'], note: null, impression: '', anneePublication: null };

test('a card with little to say keeps its full size, and a long one stays readable', () => {
  expect(partDuCorps(laCarteDUnLivre(COURT))).toBe(1);
  const long = { ...COURT, titre: 'La Mer au plus près '.repeat(5), note: 5, impression: 'Beau livre. '.repeat(20) };
  const part = partDuCorps(laCarteDUnLivreTermine(long, { secondes: 600, seances: 2 }));
  expect(part).toBeGreaterThan(0.6);
  expect(part).toBeLessThan(0.8);
});

test('an opinion of five short lines takes the room of five lines', () => {
  const avis = (separateur: string) => Array(5).fill('Beau livre.').join(separateur);
  const part = (impression: string) =>
    partDuCorps(laCarteDUnLivre({ ...COURT, titre: 'La Mer au plus près du phare', note: 5, impression }));
  expect(part(avis('\n'))).toBeLessThan(part(avis(' ')));
});

test.each([
  ['La Mer', 'Mer', 1],
  ['Les Métamorphoses', 'Métamorphoses', 0.9],
  ['L’Extraordinaire Voyage', 'L’Extraordinaire', 0.9],
])('the title "%s" has whole words beside the cover of a square card, and hardly shrinks', (titre, mot, auMoins) => {
  const part = partDuTitre(titre);
  expect(part).toBeGreaterThanOrEqual(auMoins);
  const [carte, marges, couverture, ecart] = [1080, 2 * 84, 300, 56];
  expect(longueurDuTexte(mot, { corps: 72 * part })).toBeLessThanOrEqual(carte - marges - couverture - ecart);
});
