import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getArticleUrl } from './getArticleUrl';

const canonical_url = 'https://kolvar.example/rain';
const strimzoUrl = `${config.WEB_APP_BASE_URL_SUBS}/news/rain/?isSubscribedFromApp=`;

test.each([
  [
    'tells our site that the reader of an article has a plan',
    { publisher: 'Strimzo', permalink: 'news/rain', canonical_url },
    true,
    `${strimzoUrl}true`,
  ],
  [
    'recognises our article by `publisherName`, and tells our site that the reader has no plan',
    { publisherName: 'Strimzo', permalink: 'news/rain' },
    false,
    `${strimzoUrl}false`,
  ],
  [
    'returns the canonical URL of our own article if it has no permalink',
    { publisher: 'Strimzo', canonical_url },
    true,
    canonical_url,
  ],
  [
    "returns the canonical URL of another publisher's article",
    { publisher: 'Kolvar', publisherName: 'Strimzo', permalink: 'x', canonical_url },
    true,
    canonical_url,
  ],
])('%s', (_case, article, isPremiumUser, url) =>
  expect(getArticleUrl({ coverImage: '', ...article }, { isPremiumUser })).toBe(url),
);

test('returns no URL for an article without one', () =>
  expect(getArticleUrl({ coverImage: '', publisher: 'Strimzo' }, { isPremiumUser: true })).toBeUndefined());
