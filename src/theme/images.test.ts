import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

// A missing file would break the build of the whole app.
test('finds a file for every image', () => {
  const files = readdirSync('src/assets/images').map((name) => name.replace(/@\dx/, ''));
  const matches = [...readFileSync('src/theme/images.ts', 'utf8').matchAll(/assets\/images\/([^']+)'/g)];
  expect(matches.map(([, name]) => name).filter((name) => !files.includes(name))).toEqual([]);
});
