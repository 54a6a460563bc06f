import { expect, test } from 'vitest';
import { afficheDuWidget, couleursDuWidgetEnSeance, type EntreesDeLAffiche } from './poster';

const LIVRE = { id: 'B-1', titre: 'L’Œuvre', auteurs: ['Émile Zola', 'Paul Cézanne'], pageAtteinte: 1100, pages: 2200 };
const NAISSANCE = { jour: '2026-02-01', auteur: { nom: 'Anne Roux', annee: 1902, pourquoi: ' Pour sa prose. ' } };
const FIL = { cle: 'k', titre: 'Nord', auteur: 'Ida Blanc', annee: '1999', traits: ['Mer', '', 'Exil'] };
const PRIME = { livre: { cle: 'p', titre: 'Sud', prixRecu: { nom: 'prix Femina', annee: 2025 } } };
const SEANCE = {
  id: 'S-1',
  livreId: 'B-1',
  livre: LIVRE,
  debut: '2026-03-10T09:00:00.000Z',
  fin: null,
  pauseDepuis: null,
  secondesEnPause: 0,
  duree: null,
  pageDepart: null,
  pageFin: null,
  objectif: 20,
};

test.each<[string, EntreesDeLAffiche, string]>([
  ['a session comes before the choice', { choix: 'citation', seance: SEANCE }, 'seance'],
  ['unless it has ended', { seance: { ...SEANCE, fin: SEANCE.debut }, enCours: [LIVRE] }, 'livre'],
  ['an empty notebook says so', { choix: 'citation', enCours: [LIVRE] }, 'carnetSansCitation'],
  ['an author of an earlier day stays', { choix: 'naissance', auteurDuJour: NAISSANCE }, 'naissance'],
  ['no author gives way to the pile', { choix: 'naissance', pile: [LIVRE], envies: [LIVRE] }, 'pile'],
  ['a prize book comes before the thread', { choix: 'auFil', compte: true, auFil: FIL, prime: PRIME }, 'prime'],
  ['the thread needs consent', { choix: 'auFil', auFil: FIL, envies: [LIVRE] }, 'envies'],
  ['nothing at all', {}, 'pileVide'],
])('%s', (_, entrees, etat) => {
  expect(afficheDuWidget(entrees).etat).toBe(etat);
});

test('a session tells its goal once reached, but not while it is paused', () => {
  const a = (heure: string, pauseDepuis: string | null = null) => {
    const { seance, petit } = afficheDuWidget({
      seance: { ...SEANCE, pauseDepuis },
      maintenant: new Date(`2026-03-10T${heure}Z`),
    });
    return [seance, petit.bouton?.adresse];
  };
  expect(a('09:19:59')).toEqual(['enCours', 'pagelin://seance/pause?seance=S-1%2F0']);
  expect(a('09:20:00')).toEqual(['objectifAtteint', 'pagelin://seance/pause?seance=S-1%2F0']);
  expect(a('10:00:00', '2026-03-10T09:30:00.000Z')).toEqual([
    'enPause',
    'pagelin://seance/reprendre?seance=S-1%2F2026-03-10T09%3A30%3A00.000Z',
  ]);
});

test('the session’s greys are its ink over its colour', () => {
  expect(couleursDuWidgetEnSeance('#000000').nuit).toMatchObject({ gris: '#BDBAB4', trait: '#42413F' });
  expect(couleursDuWidgetEnSeance('brun').papier).toMatchObject({ gris: '#FFFBF3', trait: '#FFFBF3' });
});

test('the book being read, with more words on the medium widget', () => {
  const { moyen, petit } = afficheDuWidget({ enCours: [LIVRE] });
  expect(Object.keys(moyen)).toEqual(['toucher', 'bouton', 'image', 'titre', 'etiquette', 'auteur', 'progression']);
  expect(moyen).toMatchObject({
    bouton: { glyphe: 'lire', adresse: 'pagelin://demarrer/B-1' },
    image: { couverture: null, dos: { initiale: 'Œ' } },
    auteur: 'Émile Zola & Paul Cézanne',
    progression: { texte: 'p. 1\u202F100 sur 2\u202F200', pourcentage: '50\u00A0%', trait: 50 },
  });
  expect(petit.progression?.texte).toBe('p. 1\u202F100');
});

test('a writer born on the first of the month', () => {
  const { moyen, petit } = afficheDuWidget({ choix: 'naissance', auteurDuJour: NAISSANCE });
  expect(moyen).toMatchObject({ etiquette: 'Un 1er février naissait', phrase: 'Pour sa prose.', plume: true });
  expect(petit).toMatchObject({ etiquette: 'naissait, en 1902,', date: { nombre: '1er', mois: 'févr.' } });
});

test('the thread names its traits; a lost connection leads back to the account', () => {
  expect(afficheDuWidget({ choix: 'auFil', compte: true, auFil: FIL }).moyen).toMatchObject({
    auteur: 'Ida Blanc · 1999',
    phrase: 'Mer · Exil',
  });
  const { moyen, petit } = afficheDuWidget({ choix: 'auFil', prime: { ...PRIME, connexionPerdue: true } });
  expect(moyen).toMatchObject({ toucher: 'pagelin://decouverte/p', pied: { toucher: 'pagelin://reconnecter' } });
  expect(petit).toMatchObject({
    toucher: 'pagelin://reconnecter',
    prix: 'Femina 2025',
    pointSurLaCouverture: 'grenat',
  });
});
