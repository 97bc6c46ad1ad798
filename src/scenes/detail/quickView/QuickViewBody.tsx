import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { CriticsReviewsSection } from '@/components/review/CriticsReviewsSection';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { createTitleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import { getPlainText } from '@/components/title/facts/synopsisText';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { TitleFactsHeader } from '@/components/title/facts/TitleFactsHeader';
import { AppText } from '@/components/ui/text/AppText';
import { CalendarTitleFacts, CalendarServices } from './CalendarQuickViewParts';
import { QuickViewTrailerArea } from './QuickViewTrailerArea';

type QuickViewBodyProps = {
  title: TitleRecord;
  isFromCalendar: boolean;
  section?: string;
  /** The week of the calendar that lists the title. */
  timeSection?: string;
  sourceWidget?: string;
  onLike: () => void;
  closeSheet: () => void;
};

export function QuickViewBody({
  title,
  isFromCalendar,
  section,
  timeSection,
  sourceWidget,
  onLike,
  closeSheet,
}: QuickViewBodyProps) {
  const { reviews = [] } = title;
  const synopsis = title.full_synopsis || title.short_synopsis;
  return (
    <>
      <QuickViewTrailerArea title={title} isInset={isFromCalendar} />
      <View style={styles.facts}>
        <AppText text={title.name} heading="page" fontStyle="bold" style={styles.name} />
        {isFromCalendar ? (
          <CalendarTitleFacts title={title} />
        ) : (
          <TitleFactsHeader data={title} section={section} watchlistMovieShow />
        )}
      </View>
      <View style={styles.synopsis}>
        <ExpandableSynopsis
          shortSynopsis={getPlainText(synopsis)}
          fullSynopsis={synopsis}
          storyTitle={title.name}
          sourceName="MovieDetail"
          data={createTitleAnalyticsRecord(title)}
          watchlistMovieShow
        />
      </View>
      {isFromCalendar ? (
        <CalendarServices title={title} timeSection={timeSection} />
      ) : (
        <TitleActionRow
          isOnWhite
          data={title}
          onPressLike={onLike}
          section={section}
          sourceWidget={sourceWidget}
          closeSheet={closeSheet}
        />
      )}
      {!isFromCalendar && reviews.length > 0 && (
        <CriticsReviewsSection
          watchlistMovieShow
          criticsData={reviews.slice(0, 2)}
          selectedItem={title}
          pageName={SCREENS.MOVIE_DETAIL}
          section={section}
          sourceWidget={sourceWidget}
          closeSheet={closeSheet}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  facts: {
    gap: moderateScale(6),
    marginTop: moderateScale(16),
    marginBottom: moderateScale(10),
    marginHorizontal: PAGE_MARGIN,
  },
  name: { color: color.background, fontSize: moderateScale(18) },
  // Reserves three lines, so that nothing below moves when a long synopsis arrives from the server.
  synopsis: { minHeight: moderateScale(57) },
});
