import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { choisirCeQueMontreLeWidget, garderLaMemoireDuWidget } from '../../store/app/settings';
import { ajouterAuCarnet } from '../../store/notebook/traces';
import { commencerUneSeance } from '../../store/reading/sessions';
import { ajouterEnvie } from '../../store/wishes/wishes';
import { afficheDuMoment } from './poster-of-the-moment';

beforeEach(() => {
  viderLaBibliotheque();
  choisirCeQueMontreLeWidget('livre');
  garderLaMemoireDuWidget(null);
});

test('a wish gives way to a book to read, that to a book being read, and that to a session', () => {
  const montre = (auRepos = false) => {
    const { etat, moyen } = afficheDuMoment(new Date(), { auRepos });
    return [etat, moyen.titre];
  };
  expect(montre()).toEqual(['pileVide', undefined]);
  ajouterEnvie({ titre: 'Nana' });
  expect(montre()).toEqual(['envies', 'Nana']);
  unLivre({ titre: 'Une vie', statut: 'À lire' });
  expect(montre()).toEqual(['pile', 'Une vie']);
  const livreId = unLivre({ titre: 'Germinal', statut: 'En cours' });
  expect(montre()).toEqual(['livre', 'Germinal']);
  commencerUneSeance({ livreId });
  expect([montre(), montre(true)]).toEqual([
    ['seance', 'Germinal'],
    ['livre', 'Germinal'],
  ]);
});

test('the quotation moves on with the days, even those on which the widget shows a book', () => {
  const livreId = unLivre({ titre: 'Germinal', auteur: 'Émile Zola' });
  for (const texte of ['Une.', 'Deux.', 'Trois.']) ajouterAuCarnet(livreId, { type: 'citation', texte, repere: '12' });
  afficheDuMoment(new Date(2026, 2, 10));
  for (const heure of [8, 20]) {
    expect(afficheDuMoment(new Date(2026, 2, 11, heure), { choix: 'citation' }).moyen).toMatchObject({
      citation: 'Deux.',
      auteur: 'Émile Zola',
      source: 'Germinal · p. 12',
    });
  }
});
