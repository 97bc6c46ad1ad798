import { expect, test } from 'vitest';
import { parseClientId } from './clientId';

test.each([
  ['plain text', 'kx-77a', 'kx-77a'],
  ['JSON', '"kx-77a"', 'kx-77a'],
  ['a number too long to parse', '90071992547409931234', '90071992547409931234'],
  ['broken JSON', '"kx', '"kx'],
])('reads a client ID saved as %s', (_case, savedId, id) => expect(parseClientId(savedId)).toBe(id));

test.each([
  ['an empty string', ''],
  ['an empty JSON string', '""'],
  ['a missing value', undefined],
])('returns an empty client ID for %s', (_case, savedId) => expect(parseClientId(savedId)).toBe(''));
