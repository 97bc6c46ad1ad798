import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getArticleUrl } from './getArticleUrl';

const canonical_url = 'https://kolvar.example/rain';
const strimzoUrl = `${config.WEB_APP_BASE_URL_SUBS}/news/rain/?isSubscribedFromApp=`;

test.each([
  [
    'from our site, for a subscriber',
    { publisher: 'Strimzo', permalink: 'news/rain', canonical_url },
    true,
    `${strimzoUrl}true`,
  ],
  [
    'from our site by its `publisherName`, for a user without a plan',
    { publisherName: 'Strimzo', permalink: 'news/rain' },
    false,
    `${strimzoUrl}false`,
  ],
  ['from our site, without a permalink', { publisher: 'Strimzo', canonical_url }, true, canonical_url],
  [
    'from a partner',
    { publisher: 'Kolvar', publisherName: 'Strimzo', permalink: 'x', canonical_url },
    true,
    canonical_url,
  ],
])('returns the web page of an article %s: $3', (_case, article, isPremium, url) =>
  expect(getArticleUrl({ coverImage: '', ...article }, isPremium)).toBe(url),
);

test('returns no web page for an article without any URL', () =>
  expect(getArticleUrl({ coverImage: '', publisher: 'Strimzo' }, true)).toBeUndefined());
