import { expect, test } from 'vitest';
import { personnesDesEditions, type TablesDesPersonnes } from './edition-persons';

function demenager(tables: TablesDesPersonnes) {
  let compteur = 0;
  return personnesDesEditions(tables, (prefixe) => `${prefixe}-${++compteur}`);
}

test('two names in one text become two persons, ranked after those already there', () => {
  const { auteurs, liens, bilan } = demenager({
    editions: [{ id: 'E1', livreId: 'B1', traducteur: 'Anne Forêt et Luc de Vaux' }],
    edition_personne: [{ editionId: 'E1', auteurId: 'A0', role: 'Traducteur', ordre: 1 }],
  });
  expect(auteurs.map(({ id, prenom, nom, nomNormalise }) => [id, prenom, nom, nomNormalise])).toEqual([
    ['A-1', 'Anne', 'Forêt', 'foret anne'],
    ['A-2', 'Luc', 'de Vaux', 'vaux luc'],
  ]);
  expect(liens).toEqual([
    { editionId: 'E1', auteurId: 'A-1', role: 'Traducteur', ordre: 2 },
    { editionId: 'E1', auteurId: 'A-2', role: 'Traducteur', ordre: 3 },
  ]);
  expect(bilan.traducteurs).toBe(2);
});

test('a known person is linked, not made again, and told once', () => {
  const { auteurs, liens, bilan } = demenager({
    editions: [
      { id: 'E1', livreId: 'B1', narrateur: 'Anne Forêt' },
      { id: 'E2', livreId: 'B1', narrateur: 'anne foret' },
    ],
    auteurs: [{ id: 'A0', nom: 'Forêt', prenom: 'Anne', nomNormalise: null }],
  });
  expect(auteurs).toEqual([]);
  expect(liens.map(({ editionId, auteurId, role }) => [editionId, auteurId, role])).toEqual([
    ['E1', 'A0', 'Lecteur'],
    ['E2', 'A0', 'Lecteur'],
  ]);
  expect(bilan).toMatchObject({ narrateurs: 0, rattaches: ['Anne Forêt'] });
});

test('a person is known by a key that still holds its œ, and her namesake by her own', () => {
  const { auteurs, liens } = demenager({
    editions: [{ id: 'E1', livreId: 'B1', traducteur: 'Anne Lœb, Luc Noeud' }],
    auteurs: [
      { id: 'A0', nom: 'Lœb', prenom: 'Anne', nomNormalise: 'lœb anne' },
      { id: 'A1', nom: 'Noeud', prenom: 'Luc', nomNormalise: 'noeud luc' },
      { id: 'A2', nom: 'Nœud', prenom: 'Luc', nomNormalise: 'nœud luc' },
    ],
  });
  expect([auteurs, liens.map(({ auteurId }) => auteurId)]).toEqual([[], ['A0', 'A1']]);
});

test('a new name on two editions is one person', () => {
  const { auteurs, liens, bilan } = demenager({
    editions: [
      { id: 'E1', livreId: 'B1', traducteur: 'Zoé Lune' },
      { id: 'E2', livreId: 'B2', narrateur: 'Zoé Lune' },
    ],
  });
  expect(auteurs).toHaveLength(1);
  expect(liens).toHaveLength(2);
  expect(bilan).toMatchObject({ traducteurs: 1, narrateurs: 0, rattaches: [] });
});

test('the translator of a work moves to the chosen copy, and stays where there is no edition', () => {
  const liensDuLivre = ['B1', 'B2', 'B3'].map((livreId) => ({ livreId, auteurId: 'A0', role: 'Traducteur', ordre: 1 }));
  const { liens, retires, bilan } = demenager({
    livres: [
      { id: 'B1', exemplaireId: 'E2' },
      { id: 'B2', exemplaireId: 'disparue' },
      { id: 'B3', exemplaireId: null },
    ],
    editions: [
      { id: 'E4', livreId: 'B2' },
      { id: 'E3', livreId: 'B2' },
      { id: 'E1', livreId: 'B1' },
      { id: 'E2', livreId: 'B1' },
    ],
    livre_auteur: [...liensDuLivre, { livreId: 'B1', auteurId: 'A1', role: 'Auteur', ordre: 1 }],
  });
  expect(liens.map((lien) => lien.editionId)).toEqual(['E2', 'E3']);
  expect(retires).toEqual(liensDuLivre.slice(0, 2));
  expect(bilan).toMatchObject({ deplaces: 2, sansEdition: 1 });
});

test('the trial text is forgotten on its own edition only', () => {
  const { auteurs } = demenager({
    editions: [
      { id: 'E0061', livreId: 'B1', traducteur: ' jk ' },
      { id: 'E0062', livreId: 'B1', traducteur: 'jk' },
    ],
  });
  expect(auteurs.map((auteur) => auteur.nomAffichage)).toEqual(['jk']);
});
