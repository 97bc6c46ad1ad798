import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { logREAnalytics } from '@/account/recommendationEvents';
import { EngagementCounter } from '@/account/engagementCounter';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getRowType } from '@/components/title/card/rowTypes';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { CardDivider } from '@/components/ui/CardDivider';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import { REVIEW_TYPE } from '@/constants/articleTypes';
import type { CriticReviewRecord, TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { publisherLogoByName } from '@/utils/publisherLogos';
import { joinWithSlashes } from '@/utils/text';
import { getAllGenresNames, getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { isEmptyArray } from '@/utils/values';
import { getCriticReviewTarget } from './criticReviewTarget';

export type CriticReviewListProps = {
  criticsData: readonly CriticReviewRecord[];
  /** Whether the list is on a white sheet, and needs dark text. */
  watchlistMovieShow?: boolean;
  /** The page that shows the list. Determines the text colours, and whether an empty list has a message. */
  pageName: string;
  /** The reviewed title. */
  selectedItem: TitleRecord;
  /** If the list is in a sheet, the key of the Home row that the user opened it from. */
  section?: string;
  /** Closes the sheet before another page of the app opens. */
  closeSheet?: () => void;
};

export function CriticReviewList({
  criticsData,
  watchlistMovieShow = false,
  pageName,
  selectedItem: title,
  section = '',
  closeSheet,
}: CriticReviewListProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();

  useEffect(() => {
    if (isEmptyArray(title.reviews)) return;
    void analyticsTracker.screenView(
      joinWithSlashes('/moviedetails/reviews/critics', title.name, getPrimaryLanguage(title)),
      joinWithSlashes(
        '/moviedetails/reviews/critics',
        JSON.stringify(getAllGenresNames(title)),
        getTitleId(title),
      ),
    );
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once, when the list is first shown
  }, []);

  const openReview = (review: CriticReviewRecord) => {
    const id = review.strimzo_id || review.critic_review?.strimzo_id;
    void EngagementCounter('review', id);
    logREAnalytics('review_click', {
      strimzo_id: id,
      page_name: routeName,
      event_location: `${routeName.toLowerCase()}_critics_reviews`,
      title_strimzo_id: '',
    });
    const target = getCriticReviewTarget(review);
    if (!target) return;
    if ('webUrl' in target) {
      void openInAppBrowser(target.webUrl);
      return;
    }
    closeSheet?.();
    // Use `push`, because this title's page may itself have been opened from a review.
    navigation.push('ReviewDetails', {
      seoUrl: target.seoUrl,
      item: { ...review.critic_review, ...review },
      rating: review.rating,
      contentType: REVIEW_TYPE.SYNDICATED,
      pageName: SCREENS.CRITIC_REVIEWS,
    });
  };

  if (criticsData.length === 0)
    return pageName === SCREENS.CRITIC_REVIEWS ? (
      <AppText
        text={`Sorry, we are working to get reviews for ${title.name ?? ''}`}
        style={styles.emptyMessage}
      />
    ) : null;
  const colors = getTextColors(watchlistMovieShow, pageName);
  return (
    <View>
      {criticsData.map((review, index) => (
        <CriticReviewCard
          key={`key${index}`}
          review={review}
          colors={colors}
          // By design, logos have a ring if the sheet was opened from a row of wide cards on Home.
          hasLogoRing={getRowType(section).isWide}
          onPress={() => openReview(review)}
        />
      ))}
    </View>
  );
}

type TextColors = { score: string; headline: string; publisher: string };

function getTextColors(isOnWhiteSheet: boolean, pageName: string): TextColors {
  if (isOnWhiteSheet)
    return { score: color.headingOnWhite, headline: color.headingOnWhite, publisher: color.headingOnWhite };
  const [headline, publisher] =
    pageName === SCREENS.MOVIE_DETAIL ? [color.white, color.captionText] : [color.captionText, color.white];
  return { score: color.activeText, headline, publisher };
}

type CriticReviewCardProps = {
  review: CriticReviewRecord;
  colors: TextColors;
  hasLogoRing?: boolean;
  onPress: () => void;
};

function CriticReviewCard({ review, colors, hasLogoRing, onPress }: CriticReviewCardProps) {
  const { source, headline, rating } = review;
  const score = parseFloat(String(rating));
  return (
    <Touchable onPress={onPress}>
      <View style={styles.card}>
        <View style={styles.logoAndScore}>
          <View style={hasLogoRing && styles.ring}>
            <PlaceholderImage
              source={publisherLogoByName(source?.name, source?.logo_url ?? '')}
              contentFit="contain"
              borderRadius={moderateScale(4)}
              style={hasLogoRing ? styles.logoInRing : styles.logo}
            />
          </View>
          {score > 0 && (
            <View style={styles.scoreRow}>
              <AppText
                text={score.toFixed(1)}
                fontStyle="semiBold"
                style={[styles.score, { color: colors.score }]}
              />
              <Image
                source={IMAGES.star_review_2x}
                tintColor="#FFBF00"
                contentFit="contain"
                style={styles.star}
              />
            </View>
          )}
        </View>
        <View style={styles.textColumn}>
          {!!headline && (
            <AppText
              text={headline}
              numberOfLines={3}
              style={[styles.headline, { color: colors.headline }]}
            />
          )}
          {!!source?.name && (
            <AppText
              text={source.name}
              fontStyle="semiBold"
              style={[styles.publisher, { color: colors.publisher }]}
            />
          )}
        </View>
      </View>
      <CardDivider />
    </Touchable>
  );
}

const LOGO_SIZE = moderateScale(38);

const styles = StyleSheet.create({
  emptyMessage: {
    margin: moderateScale(30),
    color: color.white,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  card: { flexDirection: 'row' },
  logoAndScore: { flex: 1, alignItems: 'center', gap: moderateScale(6) },
  logo: { width: LOGO_SIZE, height: LOGO_SIZE },
  ring: {
    alignItems: 'center',
    justifyContent: 'center',
    width: LOGO_SIZE,
    height: LOGO_SIZE,
    borderWidth: 1,
    borderRadius: LOGO_SIZE / 2,
    borderColor: color.lineOnWhite,
  },
  // The largest square that fits in the ring.
  logoInRing: { width: LOGO_SIZE * 0.68, height: LOGO_SIZE * 0.68, backgroundColor: color.white },
  scoreRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(3) },
  score: { fontSize: moderateScale(13) },
  star: { width: moderateScale(11), height: moderateScale(11) },
  textColumn: { flex: 4, gap: moderateScale(6), paddingLeft: moderateScale(6) },
  headline: { fontSize: moderateScale(14), lineHeight: moderateScale(19) },
  publisher: { fontSize: moderateScale(11) },
});
