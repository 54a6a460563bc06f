import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { chercherLivres } from '../../store/books/books';
import { jeNeLAiPlus } from '../../store/books/copies';
import { AUCUN_FILTRE, listeDemandee, PAR_AJOUT } from '../rules/library-filter';
import type { CleChezMoi } from '../rules/where-copies-are';
import { compterPourAffiner } from './shown-books';

beforeEach(viderLaBibliotheque);

test.each<[string, string, CleChezMoi, number]>([
  ['without a search', '', 'tous', 1],
  ['in a search, which finds the books that have left too', 'mer', 'tous', 2],
  ['in a search among the loans', 'mer', 'pretes', 2],
])('"Tous mes livres" counts the books that it shows %s', (_, recherche, cle, combien) => {
  unLivre({ titre: 'La Mer' });
  jeNeLAiPlus(unLivre({ titre: 'La Mère' }), { quoi: 'donne' });
  const demander = (chezMoi: CleChezMoi) =>
    listeDemandee({ ...AUCUN_FILTRE, ...PAR_AJOUT, recherche, chezMoi: { cle: chezMoi, parLePret: false } });
  const { tri, requete } = demander('tous');
  expect(chercherLivres(recherche, tri, requete)).toHaveLength(combien);
  expect(compterPourAffiner(recherche, demander(cle)).combiensChezMoi).toMatchObject({ tous: combien, plusChezMoi: 1 });
});
