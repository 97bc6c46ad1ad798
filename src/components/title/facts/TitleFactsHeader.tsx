import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getContentType } from '@/utils/title/titleEvents';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparatedText } from './DotSeparatedText';
import { formatCertifications, formatRuntime, formatRating, formatEpisodeCounts } from './factText';
import { FactBoxes } from './FactBoxes';
import { getRowType } from '../card/rowTypes';

type TitleFactsHeaderProps = {
  data: TitleRecord;
  /** The key of the Home row that led here. If that row has wide images, the rating is left out. */
  section?: string;
  /** Dark text, for white pages. */
  watchlistMovieShow?: boolean;
  /** The logo of the service that plays the title. */
  providerImage?: string | null;
};

export const TitleFactsHeader = memo(function TitleFactsHeader({
  data: title,
  section = '',
  watchlistMovieShow = false,
  providerImage,
}: TitleFactsHeaderProps) {
  const rating = getRowType(section).isWide ? '' : formatRating(title.strimzo_rating);
  const facts = [
    [getPrimaryLanguage(title)],
    [title.release_year],
    getContentType(title.content_type) === 'show'
      ? formatEpisodeCounts(title.episodes)
      : [formatRuntime(title.run_time)],
    [formatCertifications(title)],
  ];
  return (
    <View>
      <DotSeparatedText
        contentType={title.content_type}
        genres={title.genres}
        watchlistMovieShow={watchlistMovieShow}
        providerImage={providerImage}
        contentTypeText={styles.contentType}
      />
      <FactBoxes facts={facts} isOnWhite={watchlistMovieShow}>
        {!!rating && (
          <View style={styles.rating}>
            <AppText text={rating} fontStyle="medium" style={styles.ratingValue} />
            <View>
              <AppText
                text={UI_TEXT.strimzoUpperCaseText}
                fontStyle="semiBold"
                style={styles.ratingCaption}
              />
              <AppText text={UI_TEXT.ratingUpperCaseText} fontStyle="semiBold" style={styles.ratingCaption} />
            </View>
          </View>
        )}
      </FactBoxes>
    </View>
  );
});

const styles = StyleSheet.create({
  contentType: { fontSize: moderateScale(15), lineHeight: moderateScale(18) },
  rating: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    height: moderateScale(30),
    paddingHorizontal: moderateScale(8),
    borderRadius: 5,
    backgroundColor: color.rating,
  },
  ratingValue: { color: color.white, fontSize: moderateScale(12) },
  ratingCaption: { color: color.white, fontSize: moderateScale(9), lineHeight: moderateScale(11) },
});
