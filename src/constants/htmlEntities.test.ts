import { expect, test } from 'vitest';
import { decodeHTMLEntities } from './htmlEntities';

test.each([
  ['Tom &amp; Jerry&#8217;s &lt;day&gt;', 'Tom & Jerry’s <day>'],
  ['Salt & pepper &quot;hot&quot;', 'Salt & pepper "hot"'],
  ['&amp;lt;', '&lt;'],
  ['It&#039;s &#x27;on&#X27;', "It's 'on'"],
])('decodes "%s" to "%s"', (text, decoded) => expect(decodeHTMLEntities(text)).toBe(decoded));

test('leaves unknown entities as they are', () => {
  const text = 'Wait &hellip; &#8230; &constructor;';
  expect(decodeHTMLEntities(text)).toBe(text);
});
