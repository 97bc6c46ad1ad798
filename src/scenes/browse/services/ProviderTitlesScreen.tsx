import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { FeedSkeleton } from '@/components/feed/FeedSkeleton';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { NoMatchingTitles } from '@/components/filter/NoMatchingTitles';
import { QuickFilterBar } from '@/components/filter/QuickFilterBar';
import { resetLists } from '@/components/filter/listLoading';
import { useFilteredList } from '@/components/filter/useFilteredList';
import { ErrorView } from '@/components/page/error/ErrorView';
import { HeaderProfileButton } from '@/components/page/header/HeaderProfileButton';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { SCREENS } from '@/constants/screens';
import * as smartlook from '@/platform/analytics/smartlook';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';

const PAGE_NAME = SCREENS.FOR_YOU_SHOWS_AND_MOVIES;
const reactions = createReactionHandlers('service');

export function ProviderTitlesScreen() {
  const { name, title: noun = 'titles', isMovies = true, providerData } = usePageParams<'Providers'>();
  const service = useMemo(
    () => ({ ...providerData, name, listsShows: !isMovies }),
    [providerData, name, isMovies],
  );
  const { status, count, tryAgain, listKey, feed, clearFilter } = useFilteredList(PAGE_NAME, service);
  useEffect(() => smartlook.trackNavigation('Providers', 'enter'), []);
  // Reset the list when the user leaves. Otherwise, the next visit would start with the same filter and titles.
  useEffect(
    () => () => {
      clearFilter();
      resetLists(PAGE_NAME);
    },
    [clearFilter],
  );

  return (
    <ScreenBackground>
      <ScreenHeader title={getHeading(count, noun)}>
        <HeaderProfileButton />
      </ScreenHeader>
      <QuickFilterBar pageName={PAGE_NAME} selectedService={service} />
      <View style={styles.body}>
        {status === 'loading' && <FeedSkeleton filter />}
        {status === 'failed' && <ErrorView errorKey="recommendationsforyouerror" handleTryAgain={tryAgain} />}
        {status === 'empty' && <NoMatchingTitles />}
        {status === 'titles' && (
          <RecommendationFeedList key={listKey} hideBottomTab {...feed} {...reactions} />
        )}
      </View>
    </ScreenBackground>
  );
}

const getHeading = (count: number | undefined, noun: string) =>
  count === 1 ? `1 ${noun.replace(/s$/, '')}` : `${count || ''} ${noun}`.trim();

const styles = StyleSheet.create({
  body: { flex: 1, marginTop: moderateScale(10) },
});
