import { expect, test } from 'vitest';
import {
  choisirLaPhraseDuJour,
  etendueDesAnnees,
  type LivreDesPhrases,
  ligneDesSiecles,
  type MatiereDesPhrases,
  type PhraseDuJour,
  phrasesDuJour,
} from './day-sentences';

const MATIN = new Date(2026, 2, 10, 10);
const le = (annee: number, mois: number, jour: number, heure = 12) =>
  new Date(annee, mois - 1, jour, heure).toISOString();
const par = (nom: string) => ({ nom: `Anne ${nom}`, court: nom });

function livre(champs: Partial<LivreDesPhrases> = {}): LivreDesPhrases {
  const rien = { annee: null, genre: null, dateFin: null, precisionFin: null, page: null, pages: null, auteur: null };
  return { id: 'B', titre: 'La Mer', statut: 'À lire', lu: false, pays: [], ...rien, ...champs };
}
const lu = (champs: Partial<LivreDesPhrases>) => livre({ statut: 'Lu', lu: true, ...champs });
const lus = (fois: Record<string, number>) =>
  Object.entries(fois).flatMap(([genre, combien]) => Array.from({ length: combien }, () => lu({ genre })));
const notes = (combien: number) =>
  Array.from({ length: combien }, (_, rang) => ({
    type: 'note' as const,
    texte: 'Oui',
    dateCreation: le(2025, 12 - rang, 3),
    livreId: 'B',
  }));
const seances = (...quand: [jour: number, heure: number][]) =>
  quand.map(([jour, heure]) => ({ debut: le(2026, 3, jour, heure), livreId: 'B' }));

test.each<[string, Partial<MatiereDesPhrases>, string[]]>([
  [
    'the oldest book closed on this day',
    {
      livres: [
        lu({ titre: 'Le Pli', dateFin: le(2025, 3, 10) }),
        lu({ dateFin: le(2024, 3, 10) }),
        lu({ dateFin: le(2026, 3, 10) }),
      ],
    },
    ['Il y a deux ans, jour pour jour, tu refermais La Mer.', 'Deux ans, jour pour jour.'],
  ],
  [
    'three countries',
    { livres: [livre({ pays: ['France', 'Mali'] }), livre({ pays: ['Mali', 'Pérou'] })] },
    ['Aujourd’hui, ta bibliothèque fait entendre des voix venues de trois pays.', 'Trois pays t’attendent.'],
  ],
  ['two countries', { livres: [livre({ pays: ['France', 'Mali', ' '] })] }, []],
  [
    'from one author to another',
    { livres: [livre({ annee: 2020, auteur: par('Sol') }), livre({ annee: 1850, auteur: par('Émery') })] },
    ['Aujourd’hui, tes livres couvrent près de deux siècles, d’Émery à Sol.', 'Deux siècles de livres.'],
  ],
  [
    'names too long for the long form',
    { livres: [livre({ annee: 1900, auteur: par('H'.repeat(60)) }), livre({ annee: 1930, auteur: par('Sol') })] },
    ['Aujourd’hui, tes livres couvrent 30 ans.', '30 ans de livres.'],
  ],
  ['less than thirty years', { livres: [livre({ annee: 1900 }), livre({ annee: 1929 })] }, []],
  [
    'ten passages',
    { livres: [livre({ auteur: par('Sol') })], traces: notes(10) },
    ['Tu as gardé 10 passages depuis mars 2025\u00A0; le premier venait d’Anne Sol.', '10 passages gardés.'],
  ],
  ['nine passages and a photo', { traces: [...notes(9), { ...notes(1)[0]!, type: 'photo' }] }, []],
  [
    'evenings with one author',
    { livres: [livre({ auteur: par('Sol') })], seances: seances([1, 18], [1, 22], [2, 20], [2, 21]) },
    [
      'Ce mois-ci, tu as ouvert un livre deux soirs. Anne Sol t’a tenu compagnie le plus souvent.',
      'Deux soirs à lire.',
    ],
  ],
  [
    'one morning among them',
    { seances: seances([1, 8], [1, 22], [2, 20], [3, 21]) },
    ['Ce mois-ci, tu as ouvert un livre trois jours.', 'Trois jours à lire.'],
  ],
  ['four sessions on one day', { seances: seances([1, 8], [1, 9], [1, 10], [1, 11]) }, []],
  [
    'a genre and its runner-up',
    { livres: lus({ Poésie: 1, 'Polar & thriller': 5, 'Essai & documents': 2 }) },
    ['Tes lectures penchent vers le polar, avec quelques détours par l’essai.', 'Surtout du polar.'],
  ],
  [
    'two runners-up',
    { livres: lus({ Nouvelles: 4, Poésie: 2, Théâtre: 2 }) },
    ['Tes lectures penchent vers les nouvelles.', 'Surtout des nouvelles.'],
  ],
  ['two genres tied', { livres: lus({ Poésie: 4, Théâtre: 4 }) }, []],
  [
    'books half read',
    { livres: [30, 70, 71].map((page) => livre({ statut: 'En cours', page, pages: 100 })) },
    ['Aujourd’hui, deux livres t’attendent à mi-chemin.', 'Deux livres en route.'],
  ],
])('%s', (_, matiere, dites) => {
  expect(phrasesDuJour(matiere, MATIN).flatMap(({ texte, ligne }) => [texte, ligne])).toEqual(dites);
});

test('a book read "en 2019" was not closed on New Year’s Day', () => {
  const familles = (precisionFin: LivreDesPhrases['precisionFin']) =>
    phrasesDuJour({ livres: [lu({ dateFin: le(2019, 1, 1), precisionFin })] }, new Date(2026, 0, 1)).map(
      ({ cle }) => cle,
    );
  expect([familles('annee'), familles('mois'), familles('jour')]).toEqual([[], [], ['anniversaire']]);
});

test.each([
  [100, 'un siècle', 'Un siècle de livres.'],
  [149, 'plus d’un siècle', 'Un siècle de livres.'],
  [200, 'deux siècles', 'Deux siècles de livres.'],
  [320, 'plus de trois siècles', 'Trois siècles de livres.'],
  [350, 'près de 4 siècles', '4 siècles de livres.'],
])('%i years', (annees, etendue, ligne) => {
  expect([etendueDesAnnees(annees), ligneDesSiecles(annees)]).toEqual([etendue, ligne]);
});

const AUJOURD_HUI = { jour: '2026-03-10', cle: 'pays', veille: 'genres' };

test.each<[string, string[], typeof AUJOURD_HUI, string, string]>([
  ['neither the last one nor yesterday’s', ['pays', 'mois', 'genres'], AUJOURD_HUI, 'mois', 'genres'],
  ['yesterday’s rather than the last one', ['genres', 'pays'], AUJOURD_HUI, 'genres', 'genres'],
  ['the only one, again', ['pays'], AUJOURD_HUI, 'pays', 'genres'],
  [
    'on a new day, the last one becomes yesterday’s',
    ['genres', 'pays'],
    { ...AUJOURD_HUI, jour: '2026-03-09' },
    'genres',
    'pays',
  ],
  [
    'an anniversary every time',
    ['anniversaire', 'mois'],
    { ...AUJOURD_HUI, cle: 'anniversaire' },
    'anniversaire',
    'genres',
  ],
  ['nothing to say', [], AUJOURD_HUI, 'sans', 'genres'],
])('the sentence chosen: %s', (_, familles, memoire, cle, veille) => {
  const phrases = familles.map((famille) => ({ cle: famille }) as PhraseDuJour);
  expect(choisirLaPhraseDuJour(phrases, memoire, MATIN, () => 1)).toMatchObject({
    phrase: { cle },
    memoire: { jour: '2026-03-10', cle, veille },
  });
});
