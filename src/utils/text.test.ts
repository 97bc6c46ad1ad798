import { expect, test } from 'vitest';
import { removeHTMLTags } from './text';

test.each([
  ['<p class="a">One <b>two</b>\n</p>', 'One two\n'],
  ['1 < 2', '1 < 2'],
])('%j without HTML tags is %j', (text, plainText) => expect(removeHTMLTags(text)).toBe(plainText));

test('returns false if the text is empty or missing', () =>
  expect(['', undefined].map(removeHTMLTags)).toEqual([false, false]));
