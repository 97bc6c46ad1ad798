import { expect, test } from 'vitest';
import { openingOf, plainSynopsis } from './synopsisText';

const words = (count: number) => Array.from({ length: count }, () => 'four').join(' ');

test('a long text stops at a word, early enough for the link', () => {
  const text = words(60);
  const line = words(10) + ' ';
  const opening = openingOf(text, [line, line, line]);
  expect(text.startsWith(opening)).toBe(true);
  expect(opening.endsWith('four')).toBe(true);
  expect(opening.length).toBeLessThanOrEqual(3 * line.length - 25);
  expect(opening.length).toBeGreaterThan(2 * line.length);
});

test.each([
  ['on one line', 'A short one', ['A short one']],
  ['not laid out yet', words(60), []],
  ['with a first line of one word', `Run!\n${words(60)}`, ['Run!', words(10), words(10)]],
])('a text %s stays whole', (_when, text, lines) => expect(openingOf(text, lines)).toBe(text));

test('paragraphs do not run into each other', () => {
  expect(plainSynopsis('<p>One.</p><p>Two.</p>')).toBe('One. Two.');
  expect(plainSynopsis(undefined)).toBe('');
});
