import { memo } from 'react';
import type { ReviewRecord } from '@/constants/records';
import { getProviders } from '@/utils/title/showings';
import { reviewWebPage } from './criticReviewTarget';
import { ReviewCard } from './ReviewCard';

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
      providers={getProviders(title)}
      newsHeading={review.headline}
      rating={review.rating || undefined}
      publisher={review.source?.name}
      primaryLanguage={review.languages?.[0]?.name}
      seoUrl={review.seo_url}
      openInWebview={review.is_open_in_webview}
      canonicalUrl={reviewWebPage(review)}
      urlLink={review.source?.url}
      titleOfWidget={titleOfWidget}
      item={review}
    />
  );
});
