import { useRef, useState } from 'react';
import { Animated } from 'react-native';
import { trackErrorEvent } from '@/analytics/analyticsParams';
import { ErrorView } from '@/components/ErrorView';
import { MainHeader } from '@/components/MainHeader';
import { ScreenBackground } from '@/components/ScreenBackground';
import { useScrollThresholds } from '@/components/useScrollThresholds';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { store } from '@/store/store';
import { Scale } from '@/theme/scale';
import { HomeOverlays } from './HomeOverlays';
import { HomeWidgetList, type HomeWidgetListHandle } from './HomeWidgetList';
import { PlanCancelBanner } from './PlanCancelBanner';
import { useHomeVisit } from './useHomeVisit';
import { useHomeWidgets } from './useHomeWidgets';

const isPremium = () => !!store.getState().userProfileReducer.userInfo.isPremiumUser;

export function HomeScreen() {
  useHomeVisit();
  const { widgets, isLoading, isWaiting, isOutOfDate, error, load, refresh } = useHomeWidgets();
  const [isPremiumUser] = useState(isPremium);
  const hasCancelledPlan = useContextStore((state) => state.planCancelSuccessBanner.show);
  const { handleScroll, ...thresholds } = useScrollThresholds();
  const list = useRef<HomeWidgetListHandle>(null);
  const scrolled = useRef(new Animated.Value(0)).current;
  const headerBlur = scrolled.interpolate({
    inputRange: [0, 100],
    outputRange: [0, platformName() === 'ios' ? 0.95 : 1],
    extrapolate: 'clamp',
  });

  const tryAgain = () => {
    void load();
    void trackErrorEvent('homeerror', 'Oops ! Something went wrong', String(error));
  };

  const isReady = !isWaiting && !isLoading;
  return (
    <ScreenBackground showSafeArea edges={Scale.isIPhoneX() ? 'top' : 'bottom'}>
      {isReady && error !== undefined && <ErrorView handleTryAgain={tryAgain} />}
      {isReady && error === undefined && widgets.length > 0 && (
        <>
          <HomeWidgetList
            ref={list}
            widgets={widgets}
            syncRequired={isOutOfDate}
            isPremiumUser={isPremiumUser}
            scrolled={scrolled}
            onScroll={handleScroll}
            onRefresh={refresh}
          />
          {hasCancelledPlan && <PlanCancelBanner />}
          <HomeOverlays
            {...thresholds}
            isPremiumUser={isPremiumUser}
            onBackToTop={() => list.current?.scrollToTop()}
          />
        </>
      )}
      {isReady && <MainHeader translucent screenName="HomeScreen" blurViewStyle={{ opacity: headerBlur }} />}
    </ScreenBackground>
  );
}
