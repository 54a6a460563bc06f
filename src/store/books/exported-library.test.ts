import { expect, test } from 'vitest';
import { unLivre } from '../../../tests/sample-books';
import { remettreLaLigne } from '../database/row-writing';
import { noterLuEn } from '../reading/readings';
import { creerEtagere, poserLesLivresDeLEtagere } from '../shelves/shelves';
import { chargerLaBibliothequeAExporter } from './exported-library';

test('the exported library tells each book with its edition, its translators and its shelves', () => {
  const id = unLivre({ statut: 'Lu', editeur: 'Lierre', isbn: '1', traducteur: 'Yves Orsel, Bo Lin', pages: 300 });
  const [b, a] = ['B', 'A'].map((nom) => creerEtagere({ nom })).map((etagere) => etagere.ok && etagere.id);
  poserLesLivresDeLEtagere(a as string, [id]);
  poserLesLivresDeLEtagere(b as string, [id]);
  noterLuEn(id, { annee: 2019 });
  remettreLaLigne('livres', { id: 'envie', titre: 'Sans édition', etatLecture: 'envie' });
  const lignes = chargerLaBibliothequeAExporter();
  expect(lignes.find((livre) => livre.id === id)).toMatchObject({
    auteurs: ['Ana Sol'],
    traducteurs: ['Yves Orsel', 'Bo Lin'],
    etageres: ['A', 'B'],
    editeur: 'Lierre',
    isbn: '1',
    pages: 300,
    possession: 'Possédé',
    dateFin: '2019-01-01T12:00:00.000Z',
    precisionFin: 'annee',
  });
  expect(lignes.find((livre) => livre.id === 'envie')).toMatchObject({ isbn: null, traducteurs: [], etageres: [] });
});
