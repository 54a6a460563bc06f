import { expect, test } from 'vitest';
import { versionLisible } from './version';

test.each([
  ['a first release', '1.0.0', '1.0'],
  ['a correction', '1.2.3', '1.2.3'],
  ['a build number after a zero', '1.2.0.4', '1.2'],
  ['a major version alone', '2', '2'],
  ['nothing', '', ''],
])('%s', (_, version, lue) => {
  expect(versionLisible(version)).toBe(lue);
});
