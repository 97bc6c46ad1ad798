import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { canOfferPlans } from '@/account/plans/planCoverage';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFutureStartDate } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { Carousel } from '@/components/ui/scroll/Carousel';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { UnavailableNotice } from './UnavailableNotice';
import { WhereToWatchCard } from './WhereToWatchCard';

type WhereToWatchSectionProps = {
  movieData: TitleRecord;
  /** In display order. */
  providers: WhereToWatchEntry[];
  sectionTitle?: string;
  /** Whether the page has no button to play the title or buy a plan for it. If so, the list starts expanded. */
  isOnlyWayToWatch?: boolean;
  /** The page that shows the section. */
  source?: string;
  /** Whether the page's own YouTube player is in use. If so, the cards don't say "Watch Now". */
  isVisiblePlayer?: boolean;
  /** Where the user came from, for analytics. */
  redirectFromScreen?: string;
};

/** The services that have a title. If plans may include the title, the list usually starts collapsed. */
export function WhereToWatchSection({
  movieData: title,
  providers: watchOptions,
  sectionTitle = 'More options to watch',
  isOnlyWayToWatch = false,
  source = '',
  isVisiblePlayer = false,
  redirectFromScreen,
}: WhereToWatchSectionProps) {
  const [isExpanded, setIsExpanded] = useState(
    () => isOnlyWayToWatch || source === 'ForYou' || !canOfferPlans({ where_to_watch: watchOptions }),
  );
  const [pageIndex, setPageIndex] = useState(0);
  const [selectedId, setSelectedId] = useState<string>();

  const pages = splitIntoPages(watchOptions);
  // The title has services, but none of them is still active.
  if (!watchOptions.length && title.where_to_watch?.length) return <UnavailableNotice />;
  return (
    <View style={styles.section}>
      <Touchable aria-expanded={isExpanded} onPress={() => setIsExpanded(!isExpanded)} style={styles.header}>
        <SectionTitle text={sectionTitle} style={styles.heading} />
        <Image
          source={isExpanded ? IMAGES.forwordArrowIconforSettings_active : IMAGES.down_arrow_iconNew}
          contentFit="contain"
          style={styles.arrow}
        />
      </Touchable>
      {/* `every` is true for an empty list, so this also shows for a match that has no services yet. */}
      {watchOptions.every((watchOption) => getFutureStartDate(watchOption, title)) && (
        <View style={styles.comingSoon}>
          <Image source={IMAGES.check_in} contentFit="contain" style={styles.comingSoonIcon} />
          <AppText text={UI_TEXT.comingSoon} fontStyle="bold" style={styles.comingSoonText} />
        </View>
      )}
      {isExpanded && pages.length > 0 && (
        <View style={styles.watchOptions}>
          <Carousel
            data={pages}
            startIndex={pageIndex}
            onIndexChange={setPageIndex}
            renderItem={(optionsOnPage) => (
              <View style={styles.page}>
                {optionsOnPage.map((watchOption, index) => (
                  <WhereToWatchCard
                    key={watchOption.id || watchOption._id || index}
                    item={watchOption}
                    index={index}
                    movieData={title}
                    selectedId={selectedId}
                    handleWatchNow={({ id }) => setSelectedId(id)}
                    source={source}
                    redirectFromScreen={redirectFromScreen}
                    isVisiblePlayer={isVisiblePlayer}
                  />
                ))}
              </View>
            )}
          />
          <CarouselDots activeIndex={pageIndex} dotsLength={pages.length} dotStyle={styles.dot} />
        </View>
      )}
    </View>
  );
}

const PAGE_SIZE = 4;

function splitIntoPages(watchOptions: readonly WhereToWatchEntry[]): WhereToWatchEntry[][] {
  const pages = [];
  for (let start = 0; start < watchOptions.length; start += PAGE_SIZE)
    pages.push(watchOptions.slice(start, start + PAGE_SIZE));
  return pages;
}

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(16), backgroundColor: color.card },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 50,
    paddingHorizontal: PAGE_MARGIN,
  },
  heading: { fontSize: moderateScale(16) },
  arrow: { width: 15, height: 9 },
  comingSoon: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    paddingBottom: moderateScale(10),
    paddingHorizontal: PAGE_MARGIN,
  },
  comingSoonIcon: { width: moderateScale(13), height: moderateScale(13) },
  comingSoonText: { color: color.white, fontSize: moderateScale(14) },
  watchOptions: { paddingBottom: moderateScale(10) },
  page: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: PAGE_MARGIN - moderateScale(4) },
  dot: { width: 8, height: 8, marginTop: moderateScale(10), marginHorizontal: 4, borderRadius: 4 },
});
