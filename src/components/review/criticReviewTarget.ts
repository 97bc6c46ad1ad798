import { REVIEW_TYPE } from '@/constants/articleTypes';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import type { CriticReviewRecord } from '@/constants/records';
import { config } from '@/platform/config';

/** What a tap on a review opens: a web page, the review's page in the app, or nothing. */
type ReviewTarget = { webUrl: string } | { seoUrl: string } | undefined;

export function getCriticReviewTarget(review: CriticReviewRecord): ReviewTarget {
  const { critic_review: innerReview } = review;
  const webUrl = innerReview?.is_open_in_webview && getReviewUrl(innerReview, '/?isSubscribedFromApp=false');
  if (webUrl) return { webUrl };
  const seoUrl = review.seo_url || innerReview?.seo_url;
  if (review.content_type === REVIEW_TYPE.SYNDICATED && seoUrl) return { seoUrl };
  return review.source?.url ? { webUrl: review.source.url } : undefined;
}

type ReviewUrlFields = Pick<CriticReviewRecord, 'source' | 'permalink' | 'canonical_url'>;

/** Returns the URL of our own review on our website, followed by `suffix`, or else the review's canonical URL. */
export const getReviewUrl = ({ source, permalink, canonical_url }: ReviewUrlFields, suffix = '') =>
  source?.name === CONTENT_PUBLISHERS.STRIMZO && permalink
    ? `${config.WEB_APP_BASE_URL}/${permalink}${suffix}`
    : canonical_url;
