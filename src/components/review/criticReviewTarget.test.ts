import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getCriticReviewTarget } from './criticReviewTarget';

const OPENS_IN_WEBVIEW = { is_open_in_webview: true };
const strimzoSource = { name: 'Strimzo' };
const otherSource = { url: 'https://quill.example/r' };

test.each([
  [
    'opens our own review on our website',
    { critic_review: { ...OPENS_IN_WEBVIEW, source: strimzoSource, permalink: 'reviews/r' } },
    { webUrl: `${config.WEB_APP_BASE_URL}/reviews/r/?isSubscribedFromApp=false` },
  ],
  [
    'opens the canonical URL of our own review if it has no permalink',
    { critic_review: { ...OPENS_IN_WEBVIEW, source: strimzoSource, canonical_url: 'https://s.example' } },
    { webUrl: 'https://s.example' },
  ],
  [
    'opens a syndicated review in the app if it has no web URL',
    { content_type: 'critics', seo_url: 'r/1', critic_review: OPENS_IN_WEBVIEW },
    { seoUrl: 'r/1' },
  ],
  [
    'finds the SEO URL of a syndicated review in its inner record',
    { content_type: 'critics', critic_review: { seo_url: 'r/2' } },
    { seoUrl: 'r/2' },
  ],
  [
    "opens another publisher's review on its website",
    { content_type: 'reviews', seo_url: 'r/3', source: otherSource },
    { webUrl: otherSource.url },
  ],
  [
    "opens a syndicated review on its publisher's website if it has no SEO URL",
    { content_type: 'critics', source: otherSource },
    { webUrl: otherSource.url },
  ],
  ['opens nothing for an empty record', {}, 'nothing'],
])('%s', (_case, review, target) => expect(getCriticReviewTarget(review) ?? 'nothing').toEqual(target));
