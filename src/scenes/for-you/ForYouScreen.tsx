import { useCallback, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { trackErrorEvent } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { FeedSkeleton } from '@/components/feed/FeedSkeleton';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { NoMatchingTitles } from '@/components/filter/NoMatchingTitles';
import { QuickFilterBar } from '@/components/filter/QuickFilterBar';
import { useFilteredList } from '@/components/filter/useFilteredList';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { MainHeader } from '@/components/page/header/MainHeader';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { AppButton } from '@/components/ui/button/AppButton';
import { MainButton } from '@/components/ui/button/MainButton';
import { Loader } from '@/components/ui/loading/Loader';
import { SCREENS } from '@/constants/screens';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useForYouUpdates } from './useForYouUpdates';

const ERROR_KEY = 'recommendationsforyouerror';
const EMPTY_TEXT = 'Allow us some time to serve you the best recommendations';

const reactions = createReactionHandlers('forYou');

export function ForYouScreen() {
  // Requests include the user's preferences, which must be restored from storage first.
  const isReady = useContextStore((state) => state.onboardUser.isAppStateRetrived);
  return (
    <ScreenBackground edges="bottom">
      <MainHeader screenName="HomeScreen" />
      {isReady ? <ForYouFeed /> : <FeedSkeleton filter />}
    </ScreenBackground>
  );
}

function ForYouFeed() {
  const list = useFilteredList(SCREENS.FOR_YOU);
  const { status, isNarrowed, listKey, feed, tryAgain } = list;
  const scrollOffset = useRef(0);
  const { isUpdateDue, isUpdating, update, dismissUpdate } = useForYouUpdates(
    list,
    () => scrollOffset.current > 0,
  );
  const { handleOnRefresh: refresh } = feed;
  const handleOnRefresh = useCallback(() => {
    dismissUpdate();
    void refresh();
    analyticsTracker.trackAppsFlyerEvents('searched');
  }, [dismissUpdate, refresh]);

  const reportAndRetry = () => {
    tryAgain();
    trackErrorEvent(ERROR_KEY, EMPTY_TEXT, 'there is no data found for the selected Preference');
  };
  // Without any titles, there is nothing to filter.
  const hasFilterBar = isNarrowed || status === 'loading' || status === 'titles';

  return (
    <View style={styles.page}>
      {hasFilterBar && <QuickFilterBar pageName={SCREENS.FOR_YOU} />}
      <View style={styles.body}>
        {status === 'loading' && <FeedSkeleton filter />}
        {status === 'failed' && (
          <ErrorView errorKey={ERROR_KEY} reason="Undefined" handleTryAgain={tryAgain} />
        )}
        {status === 'empty' && isNarrowed && <NoMatchingTitles />}
        {status === 'empty' && !isNarrowed && (
          <EmptyMessage text={EMPTY_TEXT}>
            <MainButton isSecondary text="Retry" onPress={reportAndRetry} style={styles.retryButton} />
          </EmptyMessage>
        )}
        {status === 'titles' && (
          <RecommendationFeedList
            key={listKey}
            pageName={SCREENS.FOR_YOU}
            {...feed}
            handleOnRefresh={handleOnRefresh}
            scrollOffset={scrollOffset}
            {...reactions}
          />
        )}
      </View>
      {isUpdateDue && (
        <AppButton
          text="Tap to update"
          onClick={update}
          disabled={isUpdating}
          renderRight={() => isUpdating && <Loader size={12} style={styles.updateLoader} />}
          buttonStyle={styles.updateButton}
          textStyle={styles.updateText}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  body: { flex: 1, marginTop: moderateScale(10) },
  retryButton: { width: moderateScale(200) },
  updateButton: {
    position: 'absolute',
    bottom: 10,
    alignSelf: 'center',
    height: moderateScale(30),
    borderWidth: 1,
    borderRadius: moderateScale(15),
    borderColor: color.activeText,
  },
  updateLoader: { marginLeft: moderateScale(6) },
  updateText: { color: color.activeText, fontSize: moderateScale(11) },
});
