import { StyleSheet, View } from 'react-native';
import { ReviewCard } from '@/components/article/ReviewCard';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import type { ReviewRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { moderateScale } from '@/theme/scale';
import { decodeHTMLEntities } from '@/utils/text';

type ReviewListProps = { reviewsData: ReviewRecord[]; titleOfWidget: string };

const webPageOf = ({ source, permalink, canonical_url }: ReviewRecord) =>
  source?.name === CONTENT_PUBLISHERS.STRIMZO && permalink
    ? `${config.WEB_APP_BASE_URL}/${permalink}`
    : canonical_url;

export const ReviewList = ({ reviewsData, titleOfWidget }: ReviewListProps) => (
  <View style={styles.list}>
    {reviewsData.map((review, place) => {
      const [movie, show] = [review.movies?.[0], review.shows?.[0]];
      return (
        <ReviewCard
          key={review.strimzo_id ?? place}
          movieOrShowData={movie ?? show}
          providers={movie?.where_to_watch ?? show?.where_to_watch}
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
    })}
  </View>
);

const styles = StyleSheet.create({ list: { marginTop: moderateScale(15) } });
