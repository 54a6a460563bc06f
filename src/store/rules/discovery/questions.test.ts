import { expect, test } from 'vitest';
import { REPONSES_VIDES, reponsesDeLaFiche, toucherUneReponse } from './questions';

test.each<[string, unknown, object]>([
  ['nothing', null, {}],
  ['a text', 'leger', {}],
  ['a list', ['leger'], {}],
  [
    'options out of order, or of another question',
    { envie: ['drole', 'court', 'leger'] },
    { envie: ['leger', 'drole'] },
  ],
  ['"Peu importe" among others', { ou: ['asie', 'peuImporte'] }, { ou: ['peuImporte'] }],
  ['a length that does not exist', { longueur: 'toString', livreId: '  ' }, {}],
  ['a model', { longueur: 'long', livreId: 'B-1', autre: 1 }, { longueur: 'long', livreId: 'B-1' }],
])('answers read back: %s', (_, valeur, reponses) => {
  expect(reponsesDeLaFiche(valeur)).toEqual({ ...REPONSES_VIDES, ...reponses });
});

test('each touch changes the answers, one after another', () => {
  const touches: [question: string, option: string, apres: object][] = [
    ['ou', 'asie', { ou: ['asie'] }],
    ['ou', 'peuImporte', { ou: ['peuImporte'] }],
    ['ou', 'asie', { ou: ['asie'] }],
    ['ou', 'afrique', { ou: ['afrique', 'asie'] }],
    ['longueur', 'court', { longueur: 'court' }],
    ['longueur', 'moyen', { longueur: 'moyen' }],
    ['longueur', 'moyen', { longueur: null }],
    ['envie', 'court', { envie: [] }],
    ['livreId', 'B-1', { livreId: null }],
  ];
  let reponses = reponsesDeLaFiche(null);
  for (const [question, option, apres] of touches) {
    reponses = toucherUneReponse(reponses, question, option);
    expect(reponses, `${question} ${option}`).toMatchObject(apres);
  }
});
