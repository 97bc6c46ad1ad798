import { expect, test } from 'vitest';
import { extractDigits, toAsciiDigits } from './digits';

test.each([
  ['480190', '480190'],
  ['480 190', '480190'],
  ['480-190', '480190'],
  ['४८०१९०', '480190'],
  ['৪৮০১৯০', '480190'],
  ['٤٨٠١٩٠', '480190'],
  ['۴۸۰۱۹۰', '480190'],
  ['Your code is 480190.', '480190'],
])('extracts the code from "%s"', (text, code) => expect(extractDigits(text)).toBe(code));

test('converts only the digits of an email address', () =>
  expect(toAsciiDigits('आशा९@example.in')).toBe('आशा9@example.in'));
