import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import type { LivreAExporter } from '../../store/rules/records';
import { apercuDeLExportDeLaBibliotheque, tableurDeLaBibliotheque, texteDeLaBibliotheque } from './library-export';

const QUAND = new Date(2025, 2, 1);

const LIVRES: (Partial<LivreAExporter> & { id: string })[] = [
  {
    id: 'e',
    titre: 'Rêvé',
    triAuteur: 'z',
    etatLecture: 'envie',
    possession: 'Prêté',
    tiers: 'Ève',
    emplacement: 'Salon',
  },
  {
    id: 'p',
    titre: 'Parti',
    triAuteur: 'é',
    etatLecture: 'Abandonné',
    possession: 'Prêté',
    tiers: 'Ève',
    plusChezMoi: '{}',
  },
  {
    id: 'a',
    titre: 'Ancien',
    triAuteur: 'f',
    etatLecture: 'Lu',
    dateFin: '2023-01-01T12:00:00.000Z',
    precisionFin: 'annee',
    anneePublication: -50,
  },
  {
    id: 'B-La Brume',
    titre: 'La Brume',
    triAuteur: 'a',
    auteurs: ['Ana Sol', 'Paul Roc'],
    editeur: 'Lierre',
    anneeEdition: 2019,
    anneePublication: 1950,
    etatLecture: 'Lu',
    dateFin: '2024-03-02T23:30:00.000Z',
    precisionFin: 'jour',
    note: 4,
    impression: 'Beau.',
    possession: 'Emprunté',
    tiers: 'Ève',
    etageres: ['Mer', 'Nuit'],
  },
];

test('the table tells of each book what holds for it, and no day that nobody gave', () => {
  expect(tableurDeLaBibliotheque(LIVRES).split('\r\n').slice(1)).toEqual([
    'La Brume;Ana Sol / Paul Roc;;Lierre;;1950;2019;;;;Lu;2024-03-03;4;Emprunté;Ève;;Mer / Nuit;',
    'Parti;;;;;;;;;;Mis de côté;;;Plus chez moi;;;;',
    'Ancien;;;;;-50;;;;;Lu;2023;;;;;;',
    'Rêvé;;;;;;;;;;Envie;;;;;;;',
    '',
  ]);
});

test('the text gives two traces a book, and its preview three books', () => {
  const traces = [
    uneTrace({ texte: 'Trois', dateCreation: '2024-05-01T12:00:00Z' }),
    uneTrace({ type: 'photo', texte: 'Une légende' }),
    uneTrace({ type: 'citation', texte: 'Un', repere: '12' }),
    uneTrace({ texte: 'Deux' }),
  ];
  const texte = texteDeLaBibliotheque(LIVRES, 'Chez nous', traces, QUAND);
  expect(apercuDeLExportDeLaBibliotheque(texte, 'texte')).toBe(`# Pagelin

Chez nous · 4 livres · le 1er mars 2025

## La Brume
Ana Sol, Paul Roc
Lierre, 2019 · Lu, fini le 3 mars 2024
Note : 4/5
Avis : Beau.
— «\u00A0Un\u00A0» (p. 12)
— Deux
*Et une autre trace dans le carnet.*

## Parti
Mis de côté

## Ancien
-50 · Lu

…`);
  const lignes = (livres: typeof LIVRES) =>
    apercuDeLExportDeLaBibliotheque(tableurDeLaBibliotheque(livres), 'tableur').split('\n');
  expect(lignes(LIVRES).slice(4)).toEqual(['…']);
  expect(lignes(LIVRES.slice(1))).toHaveLength(4);
});
