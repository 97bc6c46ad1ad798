import { expect, test } from 'vitest';
import { formatVersionForApi } from './appConfig';

test.each([
  ['0.31.25(2)', '0.31.25(2)'],
  ['PreProd-0.31 (Preprod-2)', '0.31(preprod-2)'],
  ['stg-0.31 (B)', '0.31(B)'],
  ['STG-0.31 (B)', 'STG-0.31(B)'],
])('formats version %s for the content server as %s', (version, sent) =>
  expect(formatVersionForApi(version)).toBe(sent),
);
