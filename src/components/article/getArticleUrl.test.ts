import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getArticleUrl } from './getArticleUrl';

const canonical_url = 'https://kolvar.example/rain';
const strimzoUrl = `${config.WEB_APP_BASE_URL_SUBS}/news/rain/?isSubscribedFromApp=`;

test.each([
  [
    'an article from our site, for a subscriber',
    { publisher: 'Strimzo', permalink: 'news/rain', canonical_url },
    true,
    `${strimzoUrl}true`,
  ],
  [
    'an article that only names us in `publisherName`, for a user without a plan',
    { publisherName: 'Strimzo', permalink: 'news/rain' },
    false,
    `${strimzoUrl}false`,
  ],
  [
    'an article from our site, without a permalink',
    { publisher: 'Strimzo', canonical_url },
    true,
    canonical_url,
  ],
  [
    'an article from a partner',
    { publisher: 'Kolvar', publisherName: 'Strimzo', permalink: 'x', canonical_url },
    true,
    canonical_url,
  ],
])('returns the URL of %s: $3', (_case, article, isPremiumUser, url) =>
  expect(getArticleUrl({ coverImage: '', ...article }, { isPremiumUser })).toBe(url),
);

test('returns no URL for an article without one', () =>
  expect(getArticleUrl({ coverImage: '', publisher: 'Strimzo' }, { isPremiumUser: true })).toBeUndefined());
