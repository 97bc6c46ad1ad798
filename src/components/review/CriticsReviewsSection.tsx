import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { actionDispatch } from '@/context-store/contextStore';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleId } from '@/utils/title/titleFacts';
import { CriticReviewList, type CriticReviewListProps } from './CriticReviewList';
import { UserReviewsList } from './UserReviewsList';

type CriticsReviewsSectionProps = CriticReviewListProps & {
  tab?: 'critics' | 'users';
  /** Asks guests to sign in. */
  toggleDisplayModal?: () => void;
  sourceWidget?: string;
};

/** A title's reviews on its own page, on the reviews page, and in the quick view, which is a white sheet. */
export const CriticsReviewsSection = memo(function CriticsReviewsSection({
  tab = 'critics',
  toggleDisplayModal,
  sourceWidget,
  ...listProps
}: CriticsReviewsSectionProps) {
  const navigation = useAppNavigation();
  const { selectedItem: title } = listProps;
  const isCriticsTab = tab === 'critics';

  const seeAll = () => {
    listProps.closeSheet?.();
    actionDispatch('UPDATE_MOVIE_TRAILER_BUTTON', false);
    navigation.push('MovieDetail', {
      id: getTitleId(title),
      seoKey: title.seo_url || '',
      contentType: title.content_type || 'movie',
      name: title.name || '',
      source: 'New Details Page',
      sourceWidget,
    });
  };

  return (
    <View style={styles.section}>
      {listProps.watchlistMovieShow ? (
        <View style={styles.header}>
          <AppText
            text={UI_TEXT.criticsReviews}
            heading="section"
            fontStyle="medium"
            style={styles.sheetHeading}
          />
          <Touchable
            accessibilityLabel={`${UI_TEXT.seeAll} ${UI_TEXT.criticsReviews}`}
            hitSlop={8}
            onPress={seeAll}
            style={styles.seeAllButton}
          >
            <AppText text={UI_TEXT.seeAll} style={styles.seeAllText} />
          </Touchable>
        </View>
      ) : (
        <AppText
          text={UI_TEXT.criticsReviews}
          heading="section"
          fontStyle={isCriticsTab ? 'semiBold' : 'light'}
          style={isCriticsTab ? styles.heading : styles.dimmedHeading}
        />
      )}
      <View style={[styles.underline, isCriticsTab && styles.activeUnderline]} />
      {isCriticsTab ? (
        <CriticReviewList {...listProps} />
      ) : (
        <UserReviewsList title={title} toggleDisplayModal={toggleDisplayModal} />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22), marginHorizontal: PAGE_MARGIN },
  heading: { color: color.white, fontSize: moderateScale(18) },
  dimmedHeading: { color: color.captionText, fontSize: moderateScale(14) },
  header: { flexDirection: 'row' },
  sheetHeading: { color: color.headingOnWhite, fontSize: moderateScale(16) },
  seeAllButton: { flex: 1, alignItems: 'flex-end', justifyContent: 'flex-end' },
  seeAllText: { color: color.headingOnWhite, fontSize: moderateScale(12) },
  underline: {
    height: moderateScale(2),
    marginTop: moderateScale(10),
    marginBottom: moderateScale(14),
  },
  activeUnderline: { backgroundColor: color.highlight },
});
