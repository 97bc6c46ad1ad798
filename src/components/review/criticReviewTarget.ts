import { REVIEW_TYPE } from '@/constants/articleTypes';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import type { CriticReviewRecord } from '@/constants/records';
import { config } from '@/platform/config';

/** What a tap on a review opens: a web page, or our own page for the review. */
type ReviewTarget = { web: string } | { seoUrl: string } | undefined;

export function criticReviewTarget(review: CriticReviewRecord): ReviewTarget {
  const { critic_review: original } = review;
  const webPage = original?.is_open_in_webview && reviewWebPage(original, '/?isSubscribedFromApp=false');
  if (webPage) return { web: webPage };
  const seoUrl = review.seo_url || original?.seo_url;
  if (review.content_type === REVIEW_TYPE.SYNDICATED && seoUrl) return { seoUrl };
  return review.source?.url ? { web: review.source.url } : undefined;
}

type WebPage = Pick<CriticReviewRecord, 'source' | 'permalink' | 'canonical_url'>;

/** Returns the review's page on our website, or else on its publisher's. */
export const reviewWebPage = ({ source, permalink, canonical_url }: WebPage, ending = '') =>
  source?.name === CONTENT_PUBLISHERS.STRIMZO && permalink
    ? `${config.WEB_APP_BASE_URL}/${permalink}${ending}`
    : canonical_url;
