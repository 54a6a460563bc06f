import { expect, test } from 'vitest';
import { AUCUN_FILTRE, listeDemandee, PAR_AJOUT } from './library-filter';
import { choisirChezMoi } from './where-copies-are';

const AU_REPOS = { ...AUCUN_FILTRE, ...PAR_AJOUT };
const PARUS_EN_1920 = { libelle: 'Années 1920', ids: ['L1'], parPublication: true };

test.each<[string, Partial<Parameters<typeof listeDemandee>[0]>, object]>([
  ['at rest', {}, { tri: 'ajout', inverse: false, requete: { plusChezMoi: false, pret: null, ids: null } }],
  ['turned round', { tri: 'titre', sens: 'desc' }, { tri: 'titre', inverse: true, requete: { sens: 'desc' } }],
  [
    'lent books, the oldest loan first',
    { chezMoi: choisirChezMoi('pretes'), sens: 'desc' },
    { tri: 'pret', inverse: false, requete: { pret: 'Prêté', sens: 'asc', plusChezMoi: false } },
  ],
  [
    'lent books in an order of the reader’s',
    { chezMoi: { cle: 'pretes', parLePret: false }, tri: 'titre' },
    { tri: 'titre', possession: 'Prêté' },
  ],
  [
    'books brought by the statistics, gone ones too',
    { filtreDeLaCartographie: PARUS_EN_1920, chezMoi: { cle: 'tous', parLePret: false }, sens: 'desc' },
    { tri: 'annee', inverse: false, requete: { ids: ['L1'], sens: 'asc', plusChezMoi: 'aussi' } },
  ],
  ['a search finds gone books too', { recherche: 'mer' }, { requete: { plusChezMoi: 'aussi' } }],
  [
    'unless it looks among the lent ones',
    { recherche: 'mer', chezMoi: choisirChezMoi('pretes') },
    { requete: { plusChezMoi: false } },
  ],
  [
    'gone books alone',
    { chezMoi: choisirChezMoi('plusChezMoi') },
    { parLePret: false, requete: { plusChezMoi: true } },
  ],
])('%s', (_, filtre, demande) => {
  expect(listeDemandee({ ...AU_REPOS, ...filtre })).toMatchObject(demande);
});
