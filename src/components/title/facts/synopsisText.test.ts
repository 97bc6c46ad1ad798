import { expect, test } from 'vitest';
import { truncateSynopsis, getPlainText } from './synopsisText';

const repeatWord = (count: number) => Array.from({ length: count }, () => 'four').join(' ');

test('cuts a long synopsis after a whole word, with room for "Read more"', () => {
  const text = repeatWord(60);
  const line = repeatWord(10) + ' ';
  const truncated = truncateSynopsis(text, [line, line, line]);
  expect(text.startsWith(truncated)).toBe(true);
  expect(truncated.endsWith('four')).toBe(true);
  expect(truncated.length).toBeLessThanOrEqual(3 * line.length - 25);
  expect(truncated.length).toBeGreaterThan(2 * line.length);
});

test.each([
  ['a synopsis that fits on one line', 'A short one', ['A short one']],
  ["a synopsis that isn't laid out yet", repeatWord(60), []],
  [
    'a short synopsis with a line break',
    'A heist in Goa.\nThen the boat leaves.',
    ['A heist in Goa.', 'Then the boat'],
  ],
  [
    'a synopsis with a single word on its first line',
    `Run!\n${repeatWord(60)}`,
    ['Run!', repeatWord(10), repeatWord(10)],
  ],
])("doesn't truncate %s", (_case, text, lines) => expect(truncateSynopsis(text, lines)).toBe(text));

test.each([
  ['<p>One.</p><p>Two.</p>', 'One. Two.'],
  ['One.<br>Two.<br />\r\nThree.', 'One. Two. Three.'],
  ['<i>Ek</i>, <b>do</b>, <span>teen</span>', 'Ek, do, teen'],
  ['Salt &amp; pepper, &lt;b&gt; and &amp;lt;', 'Salt & pepper, <b> and &lt;'],
])('converts %j to plain text', (html, text) => expect(getPlainText(html)).toBe(text));

test('returns an empty string for a synopsis that is missing or blank', () => {
  expect(getPlainText(undefined)).toBe('');
  expect(getPlainText('<p>&nbsp;</p>')).toBe('');
});
