import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

// A missing file would break the build of the whole app.
test('every image has a file', () => {
  const files = readdirSync('src/assets/images').map((name) => name.replace(/@\dx/, ''));
  const matches = [...readFileSync('src/theme/images.ts', 'utf8').matchAll(/assets\/images\/([^']+)'/g)];
  expect(matches.map(([, name]) => name).filter((name) => !files.includes(name))).toEqual([]);
});
