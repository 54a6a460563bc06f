import { expect, test } from 'vitest';
import { contrasteEntre, hexaDe, luminanceRelative, rvbDe } from './contrast';

test('a colour goes to hexadecimal and back', () => {
  expect(hexaDe({ r: 255, v: 0, b: 10 })).toBe('#FF000A');
  expect(rvbDe('#ff000a')).toEqual({ r: 255, v: 0, b: 10 });
});

test('what is no colour gives none', () => {
  expect([hexaDe({ r: 12.5, v: 0, b: 0 }), hexaDe({ r: 256, v: 0, b: 0 }), hexaDe(null)]).toEqual([null, null, null]);
  expect(['ff000a', '#ff000', '#ff000a0', '', null].map(rvbDe)).toEqual(Array(5).fill(null));
  expect([luminanceRelative('transparent'), contrasteEntre('#000000', 'noir')]).toEqual([null, null]);
});

test('contrast goes from 1 to 21, whichever colour comes first', () => {
  expect(contrasteEntre('#FFFFFF', '000000')).toBeCloseTo(21);
  expect(contrasteEntre('#777777', '#FFFFFF')).toBeCloseTo(4.48, 2);
  expect(contrasteEntre('#5F6B4C', '#5F6B4C')).toBe(1);
});
