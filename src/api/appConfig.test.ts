import { expect, test } from 'vitest';
import { formatVersionForApi } from './appConfig';

test.each([
  ['leaves the version of a release unchanged', '0.31.25(2)', '0.31.25(2)'],
  [
    'converts the version of a preprod build to lower case, and removes its prefix and spaces',
    'PreProd-0.31 (Preprod-2)',
    '0.31(preprod-2)',
  ],
  ['removes the prefix "stg-" from the version', 'stg-0.31 (B)', '0.31(B)'],
  ['keeps the prefix "STG-" in the version', 'STG-0.31 (B)', 'STG-0.31(B)'],
])('%s', (_case, version, formatted) => expect(formatVersionForApi(version)).toBe(formatted));
