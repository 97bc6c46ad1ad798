import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getCriticReviewTarget } from './criticReviewTarget';

const OPENS_ON_WEB = { is_open_in_webview: true };
const strimzoSource = { name: 'Strimzo' };
const otherSource = { url: 'https://quill.example/r' };

test.each([
  [
    'a Strimzo review that should open on the web',
    { critic_review: { ...OPENS_ON_WEB, source: strimzoSource, permalink: 'reviews/r' } },
    { webUrl: `${config.WEB_APP_BASE_URL}/reviews/r/?isSubscribedFromApp=false` },
  ],
  [
    'a Strimzo review that should open on the web, but has no permalink',
    { critic_review: { ...OPENS_ON_WEB, source: strimzoSource, canonical_url: 'https://s.example' } },
    { webUrl: 'https://s.example' },
  ],
  [
    'a syndicated review that should open on the web, but has no URL',
    { content_type: 'critics', seo_url: 'r/1', critic_review: OPENS_ON_WEB },
    { seoUrl: 'r/1' },
  ],
  [
    'a syndicated review with its SEO URL in the inner record',
    { content_type: 'critics', critic_review: { seo_url: 'r/2' } },
    { seoUrl: 'r/2' },
  ],
  [
    'a review that is not syndicated',
    { content_type: 'reviews', seo_url: 'r/3', source: otherSource },
    { webUrl: otherSource.url },
  ],
  [
    'a syndicated review without an SEO URL',
    { content_type: 'critics', source: otherSource },
    { webUrl: otherSource.url },
  ],
  ['an empty record', {}, 'nothing'],
])('a tap on %s opens $2', (_case, review, target) =>
  expect(getCriticReviewTarget(review) ?? 'nothing').toEqual(target),
);
