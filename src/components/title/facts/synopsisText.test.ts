import { expect, test } from 'vitest';
import { truncateSynopsis, plainSynopsis } from './synopsisText';

const words = (count: number) => Array.from({ length: count }, () => 'four').join(' ');

test('cuts a long text at a word, with room for the link', () => {
  const text = words(60);
  const line = words(10) + ' ';
  const opening = truncateSynopsis(text, [line, line, line]);
  expect(text.startsWith(opening)).toBe(true);
  expect(opening.endsWith('four')).toBe(true);
  expect(opening.length).toBeLessThanOrEqual(3 * line.length - 25);
  expect(opening.length).toBeGreaterThan(2 * line.length);
});

test.each([
  ['on one line', 'A short one', ['A short one']],
  ['not laid out yet', words(60), []],
  [
    'with a break near its start',
    'A heist in Goa.\nThen the boat leaves.',
    ['A heist in Goa.', 'Then the boat'],
  ],
  ['with a first line of one word', `Run!\n${words(60)}`, ['Run!', words(10), words(10)]],
])('a text %s stays whole', (_when, text, lines) => expect(truncateSynopsis(text, lines)).toBe(text));

test.each([
  ['<p>One.</p><p>Two.</p>', 'One. Two.'],
  ['One.<br>Two.<br />\r\nThree.', 'One. Two. Three.'],
  ['<i>Ek</i>, <b>do</b>, <span>teen</span>', 'Ek, do, teen'],
  ['Salt &amp; pepper, &lt;b&gt; and &amp;lt;', 'Salt & pepper, <b> and &lt;'],
  ['<p>&nbsp;</p>', ''],
  [undefined, ''],
])('converts %j to plain text', (html, text) => expect(plainSynopsis(html)).toBe(text));
