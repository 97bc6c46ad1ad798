import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getCriticReviewTarget } from './criticReviewTarget';

const OPENS_ON_WEB = { is_open_in_webview: true };
const strimzoSource = { name: 'Strimzo' };
const otherSource = { url: 'https://quill.example/r' };

test.each([
  [
    'a Strimzo review on the web',
    { critic_review: { ...OPENS_ON_WEB, source: strimzoSource, permalink: 'reviews/r' } },
    { web: `${config.WEB_APP_BASE_URL}/reviews/r/?isSubscribedFromApp=false` },
  ],
  [
    'a Strimzo review without a path',
    { critic_review: { ...OPENS_ON_WEB, source: strimzoSource, canonical_url: 'https://s.example' } },
    { web: 'https://s.example' },
  ],
  [
    'a review on the web without a URL',
    { content_type: 'critics', seo_url: 'r/1', critic_review: OPENS_ON_WEB },
    { seoUrl: 'r/1' },
  ],
  [
    'a review with its key in the inner record',
    { content_type: 'critics', critic_review: { seo_url: 'r/2' } },
    { seoUrl: 'r/2' },
  ],
  [
    'a review of another type',
    { content_type: 'reviews', seo_url: 'r/3', source: otherSource },
    { web: otherSource.url },
  ],
  ['a review without a key', { content_type: 'critics', source: otherSource }, { web: otherSource.url }],
  ['an empty record', {}, undefined],
])('finds what a tap on %s opens', (_case, review, target) =>
  expect(getCriticReviewTarget(review)).toEqual(target),
);
