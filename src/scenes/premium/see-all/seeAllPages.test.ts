import { expect, test } from 'vitest';
import { parseListLink } from './seeAllPages';

const QUERY = 'module_name=Subscription&limit=15&title=Top%20Picks&page=1&section=picks&randomId=4711';

test.each([
  [
    'to the website, with a tracking parameter',
    `https://www.strimzo.example/subs-see-all?${QUERY}&utm_source=mail`,
  ],
  ['to the app', `strimzo://amp/subs-see-all?${QUERY}`],
  ['to the app, with an overlong random ID and a fragment', `strimzo://subs-see-all?${QUERY}99#top`],
  ['without a page number', `strimzo://subs-see-all?${QUERY.replace('page=1&', '')}`],
])("reads a list's heading and page URLs from a link %s", (_case, link) => {
  const { title, getPageUrl } = parseListLink(link);
  expect(title).toBe('Top Picks');
  const { pathname, searchParams } = new URL(getPageUrl(2));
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
  const { title, getPageUrl } = parseListLink('strimzo://subs-see-all');
  expect(title).toBe('');
  expect(getPageUrl(1)).toMatch(/\/\?page=1&randomId=\d{4}$/);
});
