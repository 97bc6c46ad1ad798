import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { criticReviewTarget } from './criticReviewTarget';

const ON_THE_WEB = { is_open_in_webview: true };
const STRIMZO = { name: 'Strimzo' };
const source = { url: 'https://quill.example/r' };

test.each([
  [
    'our own page for the web',
    { critic_review: { ...ON_THE_WEB, source: STRIMZO, permalink: 'reviews/r' } },
    { web: `${config.WEB_APP_BASE_URL}/reviews/r/?isSubscribedFromApp=false` },
  ],
  [
    'ours without a path',
    { critic_review: { ...ON_THE_WEB, source: STRIMZO, canonical_url: 'https://s.example' } },
    { web: 'https://s.example' },
  ],
  [
    'for the web, but without any address',
    { content_type: 'critics', seo_url: 'r/1', critic_review: ON_THE_WEB },
    { seoUrl: 'r/1' },
  ],
  [
    'known by the inner key',
    { content_type: 'critics', critic_review: { seo_url: 'r/2' } },
    { seoUrl: 'r/2' },
  ],
  [
    'of another kind, in spite of its key',
    { content_type: 'reviews', seo_url: 'r/3', source },
    { web: source.url },
  ],
  ['without a key', { content_type: 'critics', source }, { web: source.url }],
  ['without anything', {}, undefined],
])('finds what a tap on a review opens (%s)', (_which, review, target) =>
  expect(criticReviewTarget(review)).toEqual(target),
);
