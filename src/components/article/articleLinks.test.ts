import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getArticleUrl } from './articleLinks';

const canonical_url = 'https://kolvar.example/rain';
const strimzoUrl = `${config.WEB_APP_BASE_URL_SUBS}/news/rain/?isSubscribedFromApp=`;

test.each([
  [
    'ours, for a subscriber',
    { publisher: 'Strimzo', permalink: 'news/rain', canonical_url },
    true,
    `${strimzoUrl}true`,
  ],
  [
    'ours, by its source alone',
    { publisherName: 'Strimzo', permalink: 'news/rain' },
    false,
    `${strimzoUrl}false`,
  ],
  ['ours without a page', { publisher: 'Strimzo', canonical_url }, true, canonical_url],
  [
    'of a partner',
    { publisher: 'Kolvar', publisherName: 'Strimzo', permalink: 'x', canonical_url },
    true,
    canonical_url,
  ],
  ['without any address', { publisher: 'Strimzo' }, true, undefined],
])('finds the web page of an article (%s)', (_kind, article, isPremium, address) =>
  expect(getArticleUrl({ coverImage: '', ...article }, isPremium)).toBe(address),
);
