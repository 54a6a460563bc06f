import { expect, test } from 'vitest';
import { versionCode } from '../../app.config';

test('each version can be installed over those before it', () => {
  const versions = ['1.0.0', '1.0.1', '1.0.10', '1.1.0', '1.10.0', '2.0.0'];
  const codes = versions.map(versionCode);
  expect(codes).toEqual([...new Set(codes)].sort((a, b) => a - b));
});

test.each(['1.0', '1.0.100', '1.0.0-beta'])('"%s", which would be counted wrong, stops the build', (version) => {
  expect(() => versionCode(version)).toThrow(version);
});
