import { expect, test } from 'vitest';
import type { PossessionStockee } from '../../store/rules/records';
import {
  combiensDeChezMoi,
  ligneChezMoi,
  ligneDuPretEnListe,
  lignesDuGroupeChezMoi,
  possessionAEnregistrer,
  pretsParLivre,
  trierParLePret,
} from './loans';
import { choisirChezMoi, possessionDeChezMoi } from './where-copies-are';

test('a copy tells where it is, and what is still to be said', () => {
  const maintenant = new Date(2025, 5, 20);
  const ligne = (
    possession: PossessionStockee,
    tiers: string | null,
    emplacement: string | null,
    pretDepuis: string | null,
  ) => ligneChezMoi({ possession, tiers, emplacement, pretDepuis }, maintenant);
  expect(ligne('Possédé', 'Ève', ' Salon ', null)).toMatchObject({ nom: 'Chez moi', valeur: 'Salon', teinte: null });
  expect(ligne('Possédé', null, '', null)).toMatchObject({ valeur: 'Pas rangé', teinte: 'gris' });
  expect(ligne('Prêté', ' ', 'Salon', null)).toEqual({
    cle: 'chezMoi',
    nom: 'Prêté à',
    valeur: 'À qui ?',
    geste: 'chezMoi',
    teinte: 'ocre',
  });
  expect(ligne('Emprunté', 'la médiathèque', null, '2025-06-19')).toMatchObject({
    depuis: 'depuis hier',
    parle: 'Emprunté à la médiathèque depuis hier. Modifier.',
  });
  expect(ligne('Prêté', 'le voisin du 3e', null, '2025-06-19')).toMatchObject({
    nom: 'Prêté à',
    valeur: 'le voisin du 3e',
    parle: 'Prêté au voisin du 3e depuis hier. Modifier.',
  });
});

test('a book with several copies out names each borrower once, the oldest loan first', () => {
  const prets = pretsParLivre([
    { livreId: 'B-1', tiers: 'Ali', pretDepuis: null },
    { livreId: 'B-1', tiers: 'Maud', pretDepuis: '2025-03-02' },
    { livreId: 'B-1', tiers: ' Ève ', pretDepuis: '2025-03-01' },
    { livreId: 'B-1', tiers: 'Maud', pretDepuis: '2025-04-01' },
    { livreId: 'B-2', tiers: '', pretDepuis: '2024-01-01' },
    { livreId: 'B-3', tiers: 'Ali', pretDepuis: 'jadis' },
  ]);
  const maintenant = new Date(2025, 5, 20);
  expect(ligneDuPretEnListe(prets.get('B-1'), maintenant)).toEqual({
    noms: 'Ève, Maud et Ali',
    depuis: 'depuis le 1er mars',
  });
  expect(ligneDuPretEnListe(prets.get('B-3'), maintenant)).toEqual({ noms: 'Ali', depuis: '' });
  expect(ligneDuPretEnListe(undefined, maintenant)).toBeNull();

  const livres = [{ id: 'B-0' }, { id: 'B-3' }, { id: 'B-1' }, { id: 'B-2' }];
  expect(trierParLePret(livres, prets).map(({ id }) => id)).toEqual(['B-2', 'B-1', 'B-0', 'B-3']);
});

test('a book that has left is counted nowhere else', () => {
  const livres = [{ id: '1' }, { id: '2', plusChezMoi: '{"quoi":"perdu"}' }, { id: '3', plusChezMoi: 'abîmé' }];
  expect(combiensDeChezMoi(livres, { pretes: new Set(['1', '2']), empruntes: new Map([['3', 1]]) })).toEqual({
    tous: 2,
    pretes: 1,
    empruntes: 1,
    plusChezMoi: 1,
  });
});

test('the groups show when there is a choice to make', () => {
  const cles = (choisie: string, combiens = {}) =>
    lignesDuGroupeChezMoi({ choisie, combiens }).map(({ cle, combien }) => `${cle} ${combien}`);
  expect(cles('tous', { tous: 12 })).toEqual([]);
  expect(cles('pretes', { tous: 12 })).toEqual(['tous 12', 'pretes 0']);
  expect(cles('tous', { tous: 12, plusChezMoi: 1 })).toEqual(['tous 12', 'plusChezMoi 1']);
});

test('choosing the loans orders them by their day', () => {
  expect(choisirChezMoi('pretes')).toEqual({ cle: 'pretes', parLePret: true });
  expect(choisirChezMoi('plusChezMoi')).toEqual({ cle: 'plusChezMoi', parLePret: false });
  expect(choisirChezMoi('ailleurs')).toEqual({ cle: 'tous', parLePret: false });
  expect(possessionDeChezMoi('empruntes')).toBe('Emprunté');
});

test('a lent copy keeps its place, and one that is home forgets who had it', () => {
  const edition = { emplacement: 'Salon · Étagère 2' };
  expect(possessionAEnregistrer(edition, { possession: 'Prêté', valeur: ' Ève ', depuis: '2025-06-19' })).toEqual({
    possession: 'Prêté' as const,
    emplacement: 'Salon · Étagère 2',
    tiers: 'Ève',
    pretDepuis: '2025-06-19',
  });
  expect(possessionAEnregistrer(edition, { possession: 'Possédé', valeur: ' Bureau ' })).toMatchObject({
    emplacement: 'Bureau',
    tiers: '',
  });
});
