import { expect, test } from 'vitest';
import { typedNumber } from './phoneNumbers';

test.each([
  ['9876543210', '9876543210'],
  ['+91 98765-43210', '9876543210'],
  ['+919876543210', '9876543210'],
  ['0091 98765 43210', '9876543210'],
  ['09876543210', '9876543210'],
  ['9198765432', '9198765432'],
  ['98765432101', '9876543210'],
  ['+91', ''],
])('%s is typed as %s', (text, number) => expect(typedNumber(text)).toBe(number));
