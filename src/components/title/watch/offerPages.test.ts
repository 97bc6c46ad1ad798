import { expect, test } from 'vitest';
import { offerPages } from './offerPages';

const offer = (name: string) => ({ provider: { name }, subscription_type: 'free' });
const names = (pages: ReturnType<typeof offerPages>) =>
  pages.map((page) => page.map(({ provider }) => provider?.name).join());

test('free videos leave their place empty, and sports events keep them', () => {
  const offers = ['YouTube', 'B', 'YouTube', 'D', 'E'].map(offer);
  expect(names(offerPages(offers, {}, true))).toEqual(['B,D', 'E']);
  expect(names(offerPages(offers, {}, false))).toEqual(['B,D', 'E']);
  expect(names(offerPages(offers, { content_type: 'sport' }, false))).toEqual(['YouTube,B,YouTube,D', 'E']);
  expect(offerPages(Array(4).fill(offer('YouTube')), {}, false)).toEqual([[]]);
  expect(offerPages([], {}, false)).toEqual([]);
});
