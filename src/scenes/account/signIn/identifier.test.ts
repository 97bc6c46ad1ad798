import { expect, test } from 'vitest';
import { identifierLeft, identifierTyped, NO_IDENTIFIER } from './identifier';

const type = (...texts: string[]) => texts.reduce(identifierTyped, NO_IDENTIFIER);

test.each([
  ['nine digits', type('987654321'), { isMobile: false, canContinue: false }],
  ['the tenth digit', type('987654321', '9876543210'), { isMobile: true, canContinue: true }],
  [
    'the tenth digit after a pause',
    identifierTyped(identifierLeft(type('987654321')), '9876543210'),
    { isMobile: true, errorText: null },
  ],
  ['a digit taken back', type('9876543210', '987654321'), { isMobile: true, canContinue: false }],
  ['everything taken back', type('9876543210', ''), NO_IDENTIFIER],
  ['the first letter', type('a'), { isMobile: false, canContinue: true }],
  [
    'a malformed address',
    identifierLeft(type('asha@')),
    { canContinue: false, errorText: 'Invalid email id. Please try again' },
  ],
  ['a good address', identifierLeft(type('asha@example.in')), { canContinue: true, errorText: '' }],
  [
    'a number with its country code',
    identifierLeft(type('+919876543210')),
    { isMobile: false, canContinue: false },
  ],
  ['an untouched field', identifierLeft(NO_IDENTIFIER), NO_IDENTIFIER],
])('%s', (_what, field, expected) => expect(field).toMatchObject(expected));
