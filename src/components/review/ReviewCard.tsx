import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { EngagementCounter } from '@/account/engagementCounter';
import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable } from '@/components/ui/button/Touchable';
import type { ReviewRecord, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { NO_IMAGE } from '@/utils/imageUrls';
import { getProviders } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { CardDivider } from '@/components/ui/CardDivider';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { PublisherLanguageLine } from '@/components/article/PublisherLanguageLine';
import { getReviewUrl } from './criticReviewTarget';
import { ReviewServices } from './ReviewServices';

type ReviewCardProps = { review: ReviewRecord; titleOfWidget?: string };

const NO_TITLE: TitleRecord = {};

/** A critic's review with the title's poster and services, for lists of reviews or articles. */
export const ReviewCard = memo(function ReviewCard({ review, titleOfWidget }: ReviewCardProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { seo_url: seoUrl, source } = review;
  const title = review.movies?.[0] ?? review.shows?.[0] ?? NO_TITLE;
  const rating = review.rating || '';
  const numericRating = Number(rating);
  const watchOptions = getProviders(title);

  const openReview = () => {
    reportReviewClick(title, routeName, titleOfWidget || 'review');
    const webUrl = review.is_open_in_webview && getReviewUrl(review);
    if (webUrl) void openInAppBrowser(webUrl);
    else if (seoUrl)
      navigation.push('ReviewDetails', {
        pageName: 'Home',
        seoUrl,
        rating,
        movieOrShowData: title,
        item: review,
      });
    else if (source?.url) void openInAppBrowser(source.url);
  };

  return (
    <Touchable onPress={openReview} style={styles.card}>
      <View style={styles.row}>
        <View>
          <PosterImage
            source={title.posters?.[0] ?? NO_IMAGE}
            width={moderateScale(66)}
            height={moderateScale(97)}
            borderRadius={moderateScale(5)}
            placeholderSize={styles.placeholder}
          />
          {numericRating > 0 && (
            <View pointerEvents="none" style={styles.badge}>
              <AppText text={numericRating.toFixed(1)} fontStyle="semiBold" style={styles.rating} />
              <Image source={IMAGES.review_star_icon} contentFit="contain" style={styles.star} />
            </View>
          )}
        </View>
        <View style={styles.textColumn}>
          <AppText text={review.headline} fontStyle="medium" numberOfLines={4} style={styles.headline} />
          <PublisherLanguageLine label={review.languages?.[0]?.name} publisher={source?.name} />
          {watchOptions.length > 0 && <ReviewServices watchOptions={watchOptions} />}
        </View>
      </View>
      <CardDivider />
    </Touchable>
  );
});

function reportReviewClick(title: TitleRecord, routeName: string, widget: string): void {
  const page = routeName === 'NewsRoom' ? 'homescreen_seeall' : routeName;
  logREAnalytics('review_click', {
    strimzo_id: title._id,
    page_name: routeName,
    formatted_id: title._id,
    event_location: `${page}_${widget}`,
    title_strimzo_id: title.strimzo_id,
  });
  void EngagementCounter('review', title.strimzo_id);
  analyticsTracker.trackAppsFlyerEvents('review_click');
}

const styles = StyleSheet.create({
  card: { marginHorizontal: PAGE_MARGIN },
  row: { flexDirection: 'row', gap: moderateScale(12) },
  placeholder: { width: moderateScale(40), height: moderateScale(40) },
  badge: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(3),
    paddingHorizontal: moderateScale(5),
    paddingVertical: moderateScale(2),
    borderTopRightRadius: moderateScale(5),
    borderBottomLeftRadius: moderateScale(5),
    backgroundColor: withOpacity(color.background, 0.85),
  },
  rating: { color: color.white, fontSize: moderateScale(11) },
  star: { width: moderateScale(9), height: moderateScale(9) },
  textColumn: { flex: 1, justifyContent: 'center', gap: moderateScale(7) },
  headline: { color: color.white, fontSize: moderateScale(14), lineHeight: moderateScale(19) },
});
