import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { ajouterLeLot } from '../../store/books/batch';
import { chargerLivres } from '../../store/books/books';
import { jeLAiDeNouveau, jeNeLAiPlus } from '../../store/books/copies';
import { chargerEtagere, creerEtagere, poserLesLivresDeLEtagere } from '../../store/shelves/shelves';
import { ajouterEnvie, compterEnvies } from '../../store/wishes/wishes';
import type { Lignes } from '../rules/batch-line';
import { basculerMonLivre, lignesDeLEtagere, resumeDeLEtagere } from '../rules/shelf-placement';
import { ecarter, mettreLeStatut, rangerLaLigne } from './barcode-lines';
import { rangerSurLEtagere } from './shelf-write';
import { lignesDeLaPile, recevoirLaRecherche, saisirLaTranche } from './spine-lines';

const STORE = { ajouterLeLot, chargerEtagere, poserLesLivresDeLEtagere };

let etagereId: string;

beforeEach(() => {
  viderLaBibliotheque();
  const etagere = creerEtagere({ nom: 'Le salon' });
  if (!etagere.ok) throw new Error(etagere.raison);
  etagereId = etagere.id;
});

/** A photo of books in this order; those that the library lacks are found in the catalogues. */
function photo(...titres: string[]): Lignes {
  const tranches = titres.map((titre) => ({ cle: titre, titre, auteur: '', complet: true }));
  const lignes = titres.reduce<Lignes>(
    (lignes, titre) => {
      const oeuvre = { titre, auteur: 'Ana Sol', annee: '', couverture: '', nbEditions: 1, cles: [], source: '' };
      return recevoirLaRecherche(lignes, titre, { reponse: { etat: 'trouve', oeuvres: [oeuvre], muets: [] } });
    },
    lignesDeLaPile([], tranches),
  );
  return lignesDeLEtagere(lignes);
}

function surLEtagere(): string[] {
  return chargerEtagere(etagereId)!.livres.map(({ titre }) => titre);
}

test('new books, wishes and books of the library stand as on the photo', () => {
  const [neige, mer] = ['Neige', 'Mer'].map((titre) => unLivre({ titre }));
  poserLesLivresDeLEtagere(etagereId, [neige!, mer!]);
  const lignes = mettreLeStatut(photo('Lierre', 'Neige', 'Phare', 'Mer', 'Sel'), 'Lierre', 'Lu');
  const rangees = rangerSurLEtagere(rangerLaLigne(lignes, 'Phare', 'envies'), etagereId, STORE);
  expect(rangees).toMatchObject({ ok: true, ranges: 4, entres: { livres: 1, editions: 0, envies: 1 } });
  expect(surLEtagere()).toEqual(['Lierre', 'Neige', 'Phare', 'Mer']);
  // "Sel" still needs a status.
  expect(rangees.lignes.filter(({ retiree }) => !retiree).map(({ cle }) => cle)).toEqual(['Sel']);
});

test('a book that has left home is neither ticked, placed nor counted, and doesn’t keep the summary open', () => {
  const neige = unLivre({ titre: 'Neige' });
  unLivre({ titre: 'Mer' });
  for (let fois = 1; fois <= 2; fois++) {
    jeNeLAiPlus(neige, { quoi: 'donne' });
    const lignes = photo('Neige', 'Mer');
    expect(basculerMonLivre(lignes, 'Neige')).toBe(lignes);
    expect(resumeDeLEtagere(lignes)).toMatchObject({ tesLivres: 1, aRanger: 1 });
    expect(rangerSurLEtagere(lignes, etagereId, STORE)).toMatchObject({ ok: true, ranges: 1, lignes: [] });
    expect(surLEtagere()).toEqual(['Mer']);

    jeLAiDeNouveau(neige);
    expect(rangerSurLEtagere(photo('Neige', 'Mer'), etagereId, STORE)).toMatchObject({ ranges: 2 });
    expect(surLEtagere()).toEqual(['Neige', 'Mer']);
  }
});

test.each<[string, (lignes: Lignes) => Lignes]>([
  ['not filed', (lignes) => lignes],
  ['a wish', (lignes) => rangerLaLigne(lignes, 'Lierre', 'envies')],
])(
  'a book that a second photo misread enters once, and stands where the first shows it: there it is %s',
  (_, classer) => {
    const lignes = saisirLaTranche(photo('Lierre', 'Neige', 'Sel', 'L1ERRE'), 'L1ERRE', {
      titre: 'Lierre',
      auteur: 'Ana Sol',
    });
    const classees = ['Neige', 'L1ERRE'].reduce(
      (avant, cle) => mettreLeStatut(avant, cle, 'Lu'),
      ecarter(lignes, 'Sel'),
    );
    // It was set aside, and has come in by another way since.
    unLivre({ titre: 'Sel' });
    expect(rangerSurLEtagere(classer(classees), etagereId, STORE)).toMatchObject({ ranges: 2, lignes: [] });
    expect(surLEtagere()).toEqual(['Lierre', 'Neige']);
  },
);

test('when only the placing fails, a second try writes nothing twice', () => {
  const lignes = rangerLaLigne(mettreLeStatut(photo('Lierre', 'Phare'), 'Lierre', 'Lu'), 'Phare', 'envies');
  const echec = rangerSurLEtagere(lignes, etagereId, {
    ...STORE,
    poserLesLivresDeLEtagere: () => {
      throw new Error('disque plein');
    },
  });
  expect(echec).toMatchObject({ ok: false, etape: 'etagere', entres: { livres: 1, envies: 1 } });
  expect(rangerSurLEtagere(echec.lignes, etagereId, STORE)).toMatchObject({
    ok: true,
    ranges: 2,
    entres: { livres: 0, envies: 0 },
    lignes: [],
  });
  expect([chargerLivres('titre').length, compterEnvies(), surLEtagere()]).toEqual([1, 1, ['Lierre', 'Phare']]);
});

test('a wish that cannot become a book stays on screen, and is pointed at', () => {
  ajouterEnvie({ titre: 'Lierre', auteur: 'Ana Sol' });
  unLivre({ titre: 'Autre chose', isbn: '9782040110017' });
  const lignes = mettreLeStatut(mettreLeStatut(photo('Lierre', 'Phare'), 'Lierre', 'Lu'), 'Phare', 'Lu').map((ligne) =>
    ligne.cle === 'Lierre' ? { ...ligne, isbn: '9782040110017' } : ligne,
  );
  const rangees = rangerSurLEtagere(lignes, etagereId, STORE);
  expect(rangees).toMatchObject({ ok: true, enCause: ['Lierre'], lignes: [{ statut: 'Lu' }, { retiree: true }] });
  expect(surLEtagere()).toEqual(['Phare']);
});

test('a refused batch leaves the shelf and the lines as they were', () => {
  unLivre({ titre: 'Autre chose', isbn: '9782040110017' });
  const lignes = mettreLeStatut(photo('Lierre', 'Autre chose'), 'Lierre', 'Lu').map((ligne) =>
    ligne.cle === 'Lierre' ? { ...ligne, isbn: '9782040110017' } : ligne,
  );
  const refus = rangerSurLEtagere(lignes, etagereId, STORE);
  expect(refus).toMatchObject({ ok: false, etape: 'lot', enCause: ['Lierre'] });
  expect(refus.lignes).toBe(lignes);
  expect(surLEtagere()).toEqual([]);
});
