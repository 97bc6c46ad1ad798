import { expect, test } from 'vitest';
import { parsePhoneNumberInput } from './phoneNumbers';

test.each([
  ['9876543210', '9876543210'],
  ['+91 98765-43210', '9876543210'],
  ['+919876543210', '9876543210'],
  ['0091 98765 43210', '9876543210'],
  ['09876543210', '9876543210'],
  ['9198765432', '9198765432'],
  ['98765432101', '9876543210'],
  ['९८७६५४३२१०', '9876543210'],
  ['+٩١ ٩٨٧٦٥٤٣٢١٠', '9876543210'],
  ['+91', ''],
])('a phone number field turns "%s" into "%s"', (text, number) =>
  expect(parsePhoneNumberInput(text)).toBe(number),
);
