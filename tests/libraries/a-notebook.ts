import { base } from '../../src/store/database/base';
import { ajouterAuCarnet, type TraceNeuve } from '../../src/store/notebook/traces';
import { PHOTO_DU_CARNET, VOIX_DU_CARNET } from '../notebook-files';
import { quelquesLivres } from './some-books';

const ONDE = Array.from({ length: 40 }, (_, rang) => 0.2 + ((rang * 7) % 10) / 14);

const TRACES: readonly [titre: string, quand: string, trace: TraceNeuve][] = [
  [
    'Bel-Ami',
    '2025-01-01',
    { type: 'note', texte: '=SOMME(A1) ; "il monte"\net ne s’arrête plus.', themes: ['ambition'] },
  ],
  ['Bel-Ami', '2025-01-02', { type: 'note', texte: `Lu ici : https://exemple.fr/${'chemin'.repeat(40)}` }],
  [
    'Germinal',
    '2026-02-01',
    { type: 'photo', photo: PHOTO_DU_CARNET, repere: '212', texte: 'La fosse, dans la marge' },
  ],
  ['Germinal', '2026-02-02', { type: 'photo', photo: 'file:///documents/photo-perdue.jpg' }],
  [
    'Germinal',
    '2026-02-03',
    { type: 'note', texte: 'La faim est un personnage.', repere: 'ch. 2', themes: ['faim', 'nuit'] },
  ],
  ['Germinal', '2026-02-04', { type: 'voix', son: 'file:///documents/voix-perdue.m4a', dureeSon: 4000 }],
  [
    'Germinal',
    '2026-03-09',
    {
      type: 'voix',
      son: VOIX_DU_CARNET,
      dureeSon: 65_000,
      onde: ONDE,
      repere: '9',
      retranscription: 'Il marche dans le noir.',
    },
  ],
  [
    'Germinal',
    '2026-03-10',
    {
      type: 'citation',
      repere: '590',
      texte: 'Des hommes poussaient, une armée noire, vengeresse, qui germait lentement dans les sillons.',
      themes: ['nuit'],
    },
  ],
];

/** Eleven traces of every kind in three books. The phone holds their files only once a test has put them there. */
export function unCarnet(): void {
  quelquesLivres();
  for (const [titre, jour, trace] of TRACES) {
    const ajout = ajouterAuCarnet(
      base.premiere<{ id: string }>('SELECT id FROM livres WHERE titre = ?', titre)!.id,
      trace,
    );
    if (!ajout.ok) throw new Error(`The trace was refused: ${ajout.raison}`);
    base.lancer('UPDATE carnet SET dateCreation = ? WHERE id = ?', `${jour}T07:30:00.000Z`, ajout.id);
  }
}
