import { expect, test } from 'vitest';
import { removeHTMLTags } from './text';

test.each([
  ['<p class="a">One <b>two</b>\n</p>', 'One two\n'],
  ['1 < 2', '1 < 2'],
])('removes HTML tags, but nothing else: %j becomes %j', (text, plainText) =>
  expect(removeHTMLTags(text)).toBe(plainText),
);

test('returns false for an empty or missing text', () =>
  expect(['', undefined].map(removeHTMLTags)).toEqual([false, false]));
