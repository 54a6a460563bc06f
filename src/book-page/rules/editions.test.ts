import { expect, test } from 'vitest';
import type { PersonneLiee, PossessionStockee } from '../../store/rules/records';
import { ligneDeMonExemplaire, lignesDeLEdition, ouEstLExemplaire, premiereLigneDeLEtiquette } from './editions';

const MAINTENANT = new Date(2024, 5, 20, 0, 10);

const EDITION = {
  support: 'Papier',
  editeur: ' Les Ormes ',
  editeurId: 'M1',
  collection: 'Rivages',
  anneeEdition: 1998,
  langueEdition: 'Français',
  format: 'Poche',
  personnes: [] as PersonneLiee[],
  traducteur: '',
  narrateur: '',
  dureeMinutes: null as number | null,
  pages: 312 as number | null,
  isbn: '9782070360024' as string | null,
  possession: 'Possédé' as PossessionStockee,
  tiers: null as string | null,
  emplacement: null as string | null,
  pretDepuis: null as string | null,
};

const VIDE = { ...EDITION, editeur: null, collection: null, format: null };

function personne(nomAffichage: string, role: string): PersonneLiee {
  return { id: nomAffichage, nomAffichage, role } as PersonneLiee;
}

test.each([
  ['Les Ormes · Rivages · Poche', EDITION],
  ['Les Ormes · Audio · 2 h 05', { ...EDITION, support: 'Audio', dureeMinutes: 125 }],
  ['Audio', { ...VIDE, support: 'Audio' }],
  ['Numérique', { ...VIDE, support: 'Numérique' }],
  ['Papier', { ...VIDE, support: null }],
])('the label reads "%s"', (ligne, edition) => {
  expect(premiereLigneDeLEtiquette(edition)).toBe(ligne);
});

test.each<[string, Partial<typeof EDITION>, string?]>([
  ['Chez moi', {}],
  ['Chez moi · Salon', { emplacement: ' Salon ', tiers: 'Ève' }],
  [
    'Prêté à la médiathèque · depuis hier',
    { possession: 'Prêté', tiers: ' la médiathèque ', pretDepuis: '2024-06-19' },
  ],
  ['Prêté au voisin du 3e', { possession: 'Prêté', tiers: 'le voisin du 3e' }],
  ['Emprunté', { possession: 'Emprunté', pretDepuis: '2024-07-01' }],
  ['Plus chez moi · depuis 2024', { possession: 'Prêté', tiers: 'Ève' }, '2024'],
  ['Plus chez moi · depuis mars 2024', {}, '2024-03'],
  ['Plus chez moi · depuis le 1er mars 2024', {}, '2024-03-01'],
  ['Plus chez moi', {}, ''],
  ['Plus chez moi', {}, '2024-13'],
])('the copy is "%s"', (texte, situation, le) => {
  const parti = le === undefined ? null : { le };
  expect(ouEstLExemplaire({ ...EDITION, ...situation }, { parti, maintenant: MAINTENANT }).texte).toBe(texte);
});

test('a copy that has left says since when, and can’t be touched', () => {
  const ligne = (le: string) => ligneDeMonExemplaire(EDITION, { parti: { le } });
  expect(ligne('2024-03-05')).toMatchObject({ nom: 'Plus chez moi', valeur: 'depuis le 5 mars 2024', geste: null });
  expect(ligne('')).toMatchObject({ nom: 'Plus chez moi', valeur: 'Plus chez moi' });
  expect(ligneDeMonExemplaire(EDITION)).toMatchObject({ nom: 'Chez moi', valeur: 'Pas rangé', geste: 'chezMoi' });
});

function lignes(edition: Parameters<typeof lignesDeLEdition>[0]): string[] {
  return lignesDeLEdition(edition, MAINTENANT).map(({ nom, valeur, geste }) => `${nom}: ${valeur} (${geste})`);
}

test('an edition tells its facts, and where each leads', () => {
  expect(lignes({ ...EDITION, traducteur: 'Zoé Lang' })).toEqual([
    'Support: Papier (support)',
    'Maison d’édition: Les Ormes (maison)',
    'Collection: Rivages (collection)',
    'Année · langue: 1998 · Français (null)',
    'Format: Poche (null)',
    'Traduction: Zoé Lang (null)',
    'Pages: 312 (null)',
    'ISBN: 9782070360024 (null)',
    'Chez moi: Pas rangé (chezMoi)',
  ]);
});

test('an edition to listen to has a length and voices, and no page', () => {
  const personnes = [personne('Ali', 'Lecteur'), personne('Maud', 'Lecteur'), personne('Zoé', 'Traducteur')];
  const ecoutee = { ...VIDE, support: 'Audio', dureeMinutes: 90, anneeEdition: 0, isbn: null, personnes };
  expect(lignes(ecoutee)).toEqual([
    'Support: Audio (support)',
    'Langue: Français (null)',
    'Traduction: Zoé (personnes)',
    'Durée: 1 h 30 (null)',
    'Narration: Ali, Maud (personnes)',
    'Chez moi: Pas rangé (chezMoi)',
  ]);
});
