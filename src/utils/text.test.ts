import { expect, test } from 'vitest';
import { decodeHTMLEntities, removeHTMLTags } from './text';

test.each([
  ['Tom &amp; Jerry&#8217;s &lt;day&gt;', 'Tom & Jerry’s <day>'],
  ['Wait &hellip; &#8230; &constructor;', 'Wait &hellip; &#8230; &constructor;'],
  ['Salt & pepper &quot;hot&quot;', 'Salt & pepper "hot"'],
  ['&amp;lt;', '&lt;'],
])('the entities of %s', (text, decoded) => expect(decodeHTMLEntities(text)).toBe(decoded));

test.each([
  ['<p class="a">One <b>two</b>\n</p>', 'One two\n'],
  ['1 < 2', '1 < 2'],
  ['', false],
  [undefined, false],
])('%j without tags', (text, plain) => expect(removeHTMLTags(text)).toBe(plain));
