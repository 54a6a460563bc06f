import { expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { ficheAvecLApport } from '../../adding/rules/import-extras';
import { lireUnTableauImporte } from '../../adding/rules/import-table';
import { chargerLaBibliothequeAExporter } from '../../store/books/exported-library';
import { noterLuEn } from '../../store/reading/readings';
import { STATUTS_ORDRE } from '../../store/rules/reading/statuses';
import { ajouterEnvie } from '../../store/wishes/wishes';
import { tableurDeLaBibliotheque } from '../rules/library-export';

test('the library’s table, imported into an empty library, gives the same books', () => {
  viderLaBibliotheque();
  unLivre({ titre: '=Zéro ; "un"', auteur: 'Ana Sol', editeur: '@Lierre', isbn: '9782070360024', statut: 'Abandonné' });
  unLivre({ titre: 'À deux', auteur: 'Sempé et Goscinny' });
  unLivre({ titre: 'Lu un jour', auteur: 'Paul Roc', statut: 'Lu', note: 4, fin: '2024-03-03T12:00:00.000Z' });
  noterLuEn(unLivre({ titre: 'Lu un mois', auteur: 'Paul Roc', statut: 'Lu' }), { annee: 2023, mois: 3 });
  noterLuEn(unLivre({ titre: 'Lu une année', auteur: 'Paul Roc', statut: 'Lu' }), { annee: 2023, mois: null });
  for (const statut of STATUTS_ORDRE) unLivre({ titre: `Statut ${statut}`, auteur: 'Luc Or', statut });
  ajouterEnvie({ titre: 'Rêvé', auteur: 'Ève Lune' });
  const tableur = tableurDeLaBibliotheque(chargerLaBibliothequeAExporter());
  expect(tableur).toMatch(/;Lu;2024-03-03;4;.*;Lu;2023-03;.*;Lu;2023;/s);

  viderLaBibliotheque();
  for (const { cle: _, souhait, apport, ...livre } of lireUnTableauImporte(tableur).lignes) {
    if (souhait && 'statut' in souhait) unLivre(ficheAvecLApport({ ...livre, statut: souhait.statut }, apport));
    else ajouterEnvie(livre);
  }
  expect(tableurDeLaBibliotheque(chargerLaBibliothequeAExporter())).toBe(tableur);
});
