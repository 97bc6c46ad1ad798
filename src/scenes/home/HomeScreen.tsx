import { useCallback, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import type { WidgetListHandle } from '@/components/widget/WidgetList';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { getHeaderBlurStyle, MainHeader } from '@/components/page/header/MainHeader';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { useHasBeenFocused } from '@/components/page/useHasBeenFocused';
import { useScrollThresholds } from '@/components/ui/scroll/useScrollThresholds';
import { useContextStore } from '@/context-store/StoreProvider';
import { HomeOverlays } from './HomeOverlays';
import { HomeSkeleton } from './HomeSkeleton';
import { HomeWidgetList } from './HomeWidgetList';
import { PlanCancelBanner } from './plans/PlanCancelBanner';
import { useHomeVisit } from './useHomeVisit';
import { useHomeWidgets } from './useHomeWidgets';
import { useHomeImpressionTracker } from './useHomeImpressionTracker';

const noop = () => {};

export function HomeScreen() {
  useHomeVisit();
  const { widgets, loadCount, isListUnavailable, isServerListEmpty, failureReason, tryAgain, refresh } =
    useHomeWidgets();
  const isPremiumUser = useHasActiveOrLoadingPlan();
  const isCancelBannerShown = useContextStore((state) => state.planCancelSuccessBanner.show);
  const trackWidgetViews = useHomeImpressionTracker();
  const hasBeenFocused = useHasBeenFocused();
  const { handleScroll, showBackToTopButton, showHomeBanner } = useScrollThresholds();
  const list = useRef<WidgetListHandle>(null);
  const scrollOffset = useRef(new Animated.Value(0)).current;
  const [blurStyle] = useState(() => getHeaderBlurStyle(scrollOffset));

  const scrollToTop = useCallback(() => list.current?.scrollToTop(), []);

  const hasWidgets = widgets.length > 0;
  return (
    <ScreenBackground edges="bottom">
      {isListUnavailable && (
        <EmptyOrErrorView
          isEmpty={isServerListEmpty}
          errorKey="homeerror"
          reason={failureReason}
          handleTryAgain={tryAgain}
        />
      )}
      {!hasWidgets && !isListUnavailable && <HomeSkeleton />}
      {hasWidgets && (
        <HomeWidgetList
          ref={list}
          widgets={widgets}
          loadCount={loadCount}
          isPremiumUser={isPremiumUser}
          // Home mounts before the user first opens it. Until then, no widget counts as viewed.
          onPositionsChange={hasBeenFocused ? trackWidgetViews : noop}
          scrollOffset={scrollOffset}
          onScroll={handleScroll}
          onRefresh={refresh}
        />
      )}
      {hasWidgets && isCancelBannerShown && <PlanCancelBanner />}
      <HomeOverlays
        showHomeBanner={hasWidgets && showHomeBanner}
        showBackToTopButton={hasWidgets && showBackToTopButton}
        isPremiumUser={isPremiumUser}
        onBackToTop={scrollToTop}
      />
      <MainHeader screenName="HomeScreen" blurViewStyle={blurStyle} />
    </ScreenBackground>
  );
}
