import { REVIEW_TYPE } from '@/constants/articleTypes';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import type { CriticReviewRecord } from '@/constants/records';
import { config } from '@/platform/config';

/** What a tap on a review opens: a web page, or the review's page in the app. */
type ReviewTarget = { web: string } | { seoUrl: string } | undefined;

export function getCriticReviewTarget(review: CriticReviewRecord): ReviewTarget {
  const { critic_review: criticReview } = review;
  const webUrl =
    criticReview?.is_open_in_webview && getReviewUrl(criticReview, '/?isSubscribedFromApp=false');
  if (webUrl) return { web: webUrl };
  const seoUrl = review.seo_url || criticReview?.seo_url;
  if (review.content_type === REVIEW_TYPE.SYNDICATED && seoUrl) return { seoUrl };
  return review.source?.url ? { web: review.source.url } : undefined;
}

type ReviewLocation = Pick<CriticReviewRecord, 'source' | 'permalink' | 'canonical_url'>;

/** Returns the URL of a Strimzo review on our website, or of another review on its publisher's. */
export const getReviewUrl = ({ source, permalink, canonical_url }: ReviewLocation, suffix = '') =>
  source?.name === CONTENT_PUBLISHERS.STRIMZO && permalink
    ? `${config.WEB_APP_BASE_URL}/${permalink}${suffix}`
    : canonical_url;
