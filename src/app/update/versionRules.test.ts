import { expect, test } from 'vitest';
import { compareVersions, getRequestedUpdate } from './versionRules';

test.each([
  ['3.1.0', 'the same as', '3.1.0', 0],
  ['3.1.0', 'older than', '3.2.0', -1],
  ['3.10.0', 'newer than', '3.9.0', 1],
  ['3.1.0', 'newer than', '3.1', 1],
  ['3.1', 'older than', '3.2.0', -1],
  ['3.1', 'not comparable with', '3.1.0', undefined],
  ['3.1.0', 'not comparable with', '3.1.0.1', undefined],
  ['0.31.25(2)', 'older than', '0.31.26', -1],
])('treats version %s as %s %s', (installed, _relation, other, result) =>
  expect(compareVersions(installed, other)).toBe(result),
);

const MINIMUM = 'force_upgrade_minimum_version';
test.each([
  [
    'forces an update below the minimum version',
    '3.1.9',
    { version: '3.2.0', type: MINIMUM, message: 'Time to move on' },
    'forced',
  ],
  ["doesn't force an update at the minimum version", '3.2.0', { version: '3.2.0', type: MINIMUM }, undefined],
  [
    'forces an update from the version that the rule names',
    '3.1.0',
    { version: '3.1.0', type: 'force_upgrade_specific_version' },
    'forced',
  ],
  [
    "doesn't force an update from a version that the rule doesn't name",
    '3.1.1',
    { version: '3.1.0', type: 'force_upgrade_specific_version' },
    undefined,
  ],
  [
    'offers an optional update to a newer version',
    '3.1.0',
    { version: '3.2.0', type: 'upgrade_option' },
    'optional',
  ],
  ['ignores a rule of an unknown type', '3.1.0', { version: '3.2.0', type: 'message' }, undefined],
  ['ignores a rule without a version', '3.1.0', { version: '', type: MINIMUM }, undefined],
])('%s', (_case, installed, rule, kind) => expect(getRequestedUpdate(rule, installed)?.kind).toBe(kind));
