import { expect, test } from 'vitest';
import { showingPages } from './showingPages';

const showing = (name: string) => ({ provider: { name }, subscription_type: 'free' });
const names = (pages: ReturnType<typeof showingPages>) =>
  pages.map((page) => page.map(({ provider }) => provider?.name).join());

test('free videos leave their place empty, and sports events keep them', () => {
  const showings = ['YouTube', 'B', 'YouTube', 'D', 'E'].map(showing);
  expect(names(showingPages(showings, {}, true))).toEqual(['B,D', 'E']);
  expect(names(showingPages(showings, {}, false))).toEqual(['B,D', 'E']);
  expect(names(showingPages(showings, { content_type: 'sport' }, false))).toEqual([
    'YouTube,B,YouTube,D',
    'E',
  ]);
  expect(showingPages(Array(4).fill(showing('YouTube')), {}, false)).toEqual([[]]);
  expect(showingPages([], {}, false)).toEqual([]);
});
