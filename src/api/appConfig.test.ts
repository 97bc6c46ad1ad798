import { expect, test } from 'vitest';
import { formatVersionForApi } from './appConfig';

test.each([
  ['unchanged for a release', '0.31.25(2)', '0.31.25(2)'],
  [
    'in lower case and without the first prefix for a preprod build',
    'PreProd-0.31 (Preprod-2)',
    '0.31(preprod-2)',
  ],
  ['without a lower-case staging prefix', 'stg-0.31 (B)', '0.31(B)'],
  ['with an upper-case staging prefix', 'STG-0.31 (B)', 'STG-0.31(B)'],
])('sends the version %s', (_case, version, sent) => expect(formatVersionForApi(version)).toBe(sent));
