import { expect, test } from 'vitest';
import { removeHTMLTags } from './text';

test.each([
  ['<p class="a">One <b>two</b>\n</p>', 'One two\n'],
  ['1 < 2', '1 < 2'],
  ['', false],
  [undefined, false],
])('removes HTML tags from %j: %j', (text, plain) => expect(removeHTMLTags(text)).toBe(plain));
