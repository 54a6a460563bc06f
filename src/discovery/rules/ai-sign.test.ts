import { expect, test } from 'vitest';
import { parleDuSigneIA, porteLeSigneIA } from './ai-sign';

test('a text by the AI is announced as such', () => {
  expect(parleDuSigneIA()).toBe('Écrit par Pagelin pour toi. Proposé par Pagelin à partir de tes lectures.');
  expect(parleDuSigneIA(' Pour tes soirs. ')).toBe('Écrit par Pagelin pour toi. Pour tes soirs.');
  expect(parleDuSigneIA(' ')).toBe('Écrit par Pagelin pour toi');
});

test.each<[boolean, Parameters<typeof porteLeSigneIA>]>([
  [true, ['auFil', { auteur: { choisiPar: 'ia' } }]],
  [false, ['auFil', { auteur: { choisiPar: 'regle' }, etat: 'fiche' }]],
  [true, ['decouverte', { etat: 'fiche' }]],
  [false, ['decouverte', { etat: 'invitation' }]],
  [false, ['envies']],
])('%s for %j', (signe, fiche) => {
  expect(porteLeSigneIA(...fiche)).toBe(signe);
});
