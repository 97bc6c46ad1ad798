import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorView } from '@/components/page/error/ErrorView';
import { StreamingServicesWidget } from '@/components/service/StreamingServicesWidget';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { PosterStrip, PosterStripSkeleton } from './results/PosterStrip';
import { loadTrending } from './trending';

type SearchLandingViewProps = {
  onOpen: (item: SearchResultItem, index: number) => void;
  onOpenRecent: (item: SearchResultItem) => void;
};

/** What users see before they search: recent searches, trending titles and the streaming services. */
export function SearchLandingView({ onOpen, onOpenRecent }: SearchLandingViewProps) {
  const recentSearches = useSelector((state: RootState) => state.searchResults.searchResults.recentHistory);

  const clearRecentSearches = () => {
    analyticsTracker.track('clear_history', { eventAction: 'search' });
    store.dispatch({ type: 'CLEAR_RECENT_HISTORY', payload: [] });
  };

  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      automaticallyAdjustKeyboardInsets
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.page}
    >
      {recentSearches.length > 0 ? (
        <View style={styles.section}>
          <View style={styles.header}>
            <AppText text="Recent searches" heading="section" fontStyle="bold" style={styles.heading} />
            <Touchable
              accessibilityLabel="Clear recent searches"
              hitSlop={10}
              onPress={clearRecentSearches}
              style={styles.clearButton}
            >
              <AppText text={UI_TEXT.clear} style={styles.clearText} />
              <Image
                source={IMAGES.clearIconPink}
                contentFit="contain"
                tintColor={color.mutedText}
                style={styles.clearIcon}
              />
            </Touchable>
          </View>
          <PosterStrip data={recentSearches} onOpen={onOpenRecent} prefersImage />
        </View>
      ) : (
        <AppText text="No recent history" style={styles.emptyText} />
      )}
      <Suggestions onOpen={onOpen} />
    </ScrollView>
  );
}

/** Trending titles and the streaming services. */
function Suggestions({ onOpen }: Pick<SearchLandingViewProps, 'onOpen'>) {
  const trending = useSelector((state: RootState) => state.searchResults.searchResults.trending);
  // Load the trending titles even if the store already has some, because those may be yesterday's.
  const { status, tryAgain } = useLoad(loadTrending, useAppReturnCount());
  return (
    <>
      {trending.length === 0 && status === 'failed' && (
        <View style={styles.error}>
          <ErrorView errorKey="searcherror" handleTryAgain={tryAgain} />
        </View>
      )}
      {(trending.length > 0 || status === 'loading') && (
        <View>
          <View style={styles.header}>
            <AppText text="This is trending" heading="section" fontStyle="bold" style={styles.heading} />
          </View>
          {trending.length > 0 ? <PosterStrip data={trending} onOpen={onOpen} /> : <PosterStripSkeleton />}
        </View>
      )}
      <View style={styles.section}>
        <ErrorBoundary>
          <StreamingServicesWidget title="Streaming Services" section="Provider" source="searchPage" />
        </ErrorBoundary>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  page: { gap: moderateScale(14), paddingBottom: moderateScale(40) },
  error: { height: moderateScale(400) },
  section: { backgroundColor: color.block },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: PAGE_MARGIN,
    paddingVertical: moderateScale(10),
  },
  heading: { color: color.white, fontSize: moderateScale(16) },
  clearButton: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5) },
  clearText: { color: color.mutedText, fontSize: moderateScale(12) },
  clearIcon: { width: moderateScale(13), height: moderateScale(15) },
  emptyText: {
    marginTop: moderateScale(6),
    marginHorizontal: PAGE_MARGIN,
    color: color.captionText,
    fontSize: moderateScale(14),
  },
});
