import { expect, test } from 'vitest';
import { brancherLesCatalogues } from '../../../tests/catalogues-in-node';
import { unLivre } from '../../../tests/sample-books';
import { isbnsChezOpenLibrary } from '../../online/catalogues/open-library';
import { editionPrincipale } from '../../store/books/books';
import { ecrireUnObjet } from '../../store/database/setting-rows';
import { REGLAGE } from '../../store/rules/settings-keys';
import { ouvrirUneFileTardive } from './late-queue';
import { completerLesEditionsAttendues } from './late-records';
import { chercherLesResumesAttendus } from './late-summaries';

test('what was asked for without a network comes once there is one again', async () => {
  const catalogues = brancherLesCatalogues();
  const [mer, phare] = ['9782040110017', '9782040110109'];
  const trouve = (await isbnsChezOpenLibrary([mer!])).get(mer!);
  // As an older app kept them.
  ecrireUnObjet(REGLAGE.resumesAttendus, { [unLivre()]: trouve?.etat === 'trouve' && trouve.livre.resumeDe });
  ecrireUnObjet(REGLAGE.editionsACompleter, [
    editionPrincipale(unLivre({ titre: 'Le phare', auteur: 'Jeanne Dupont', isbn: phare }))!.id,
  ]);

  const reseau = { isConnected: false };
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__!.reponses!.network = reseau;
  catalogues.humeurs = { bnf: { panne: 'coupee' }, openLibrary: { panne: 'coupee' } };
  const completes = Promise.all([chercherLesResumesAttendus(), completerLesEditionsAttendues()]);
  await new Promise((suite) => setTimeout(suite, 3_600_000));
  reseau.isConnected = true;
  catalogues.humeurs = {};
  expect(await completes).toEqual([1, 1]);
});

test('silent catalogues are asked about three books; three that they always fail on hold up no other', async () => {
  const livres = ['a', 'b', 'c', 'd', 'e', 'f'];
  let muets = livres;
  const demandes: string[] = [];
  const file = ouvrirUneFileTardive('essai', async (id) => {
    demandes.push(id);
    return muets.includes(id) ? null : { ecrire: () => true };
  });
  file.noter(livres.map((id) => [id, null]));
  expect(await file.completer()).toBe(0);
  expect(demandes).toHaveLength(3);

  muets = demandes.slice();
  expect(await file.completer()).toBe(3);
});

test('a touch is answered while books are looked at that have gone from the library', async () => {
  const file = ouvrirUneFileTardive('essai', async () => ({ ecrire: () => false }));
  file.noter(['a', 'b', 'c'].map((id) => [id, null]));
  let touche = false;
  setTimeout(() => {
    touche = true;
  });
  await file.completer();
  expect(touche).toBe(true);
});
