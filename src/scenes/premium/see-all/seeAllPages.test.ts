import { expect, test } from 'vitest';
import { parseListLink } from './seeAllPages';

const QUERY = 'module_name=Subscription&limit=15&title=Top%20Picks&page=1&section=picks&randomId=4711';

test.each([
  ['the web site', `https://www.strimzo.example/subs-see-all?${QUERY}&utm_source=mail`],
  ['the app', `strimzo://amp/subs-see-all?${QUERY}`],
  ['the app, in short', `strimzo://subs-see-all?${QUERY}99#top`],
  ['without a page', `strimzo://subs-see-all?${QUERY.replace('page=1&', '')}`],
])('reads the list and its pages from a link (%s)', (_where, link) => {
  const { title, addressOf } = parseListLink(link);
  expect(title).toBe('Top Picks');
  const { pathname, searchParams } = new URL(addressOf(2));
  expect(pathname).toMatch(/v2\.1\/mobile\/ranking\/$/);
  expect(Object.fromEntries(searchParams)).toEqual({
    module_name: 'Subscription',
    limit: '15',
    title: 'Top Picks',
    section: 'picks',
    page: '2',
    randomId: '4711',
  });
});

test('accepts a link without parameters', () => {
  const { title, addressOf } = parseListLink('strimzo://subs-see-all');
  expect(title).toBe('');
  expect(addressOf(1)).toMatch(/\/\?page=1&randomId=\d{4}$/);
});
