import { memo } from 'react';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import type { ReviewRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { decodeHTMLEntities } from '@/utils/text';
import { ReviewCard } from './ReviewCard';

const webPageOf = ({ source, permalink, canonical_url }: ReviewRecord) =>
  source?.name === CONTENT_PUBLISHERS.STRIMZO && permalink
    ? `${config.WEB_APP_BASE_URL}/${permalink}`
    : canonical_url;

/** A review in a list of reviews. */
export const ReviewRow = memo(function ReviewRow({
  review,
  titleOfWidget,
}: {
  review: ReviewRecord;
  titleOfWidget?: string;
}) {
  const title = review.movies?.[0] ?? review.shows?.[0];
  return (
    <ReviewCard
      movieOrShowData={title}
      providers={title?.where_to_watch}
      newsHeading={decodeHTMLEntities(review.headline ?? '')}
      rating={review.rating || undefined}
      publisher={review.source?.name}
      primaryLanguage={review.languages?.[0]?.name}
      seoUrl={review.seo_url}
      openInWebview={review.is_open_in_webview}
      canonicalUrl={webPageOf(review)}
      urlLink={review.source?.url}
      titleOfWidget={titleOfWidget}
      item={review}
    />
  );
});
