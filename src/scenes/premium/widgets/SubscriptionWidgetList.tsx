import { memo, useEffect, useReducer, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { useWidgetsToRender } from '@/components/widget/useWidgetsToRender';
import { isAtEnd, isNearEnd, type VerticalRange } from '@/components/widget/createWidgetViewTracker';
import { WidgetList, type WidgetListHandle } from '@/components/widget/WidgetList';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { MAIN_HEADER_HEIGHT } from '@/components/page/header/MainHeader';
import { ScrollToTopButton } from '@/components/ui/button/ScrollToTopButton';
import { useScrollThresholds } from '@/components/ui/scroll/useScrollThresholds';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { store } from '@/store/store';
import { moderateScale } from '@/theme/scale';
import { WidgetListFooterShimmer } from '@/scenes/premium/skeletons';
import { SubscriptionWidgetSection } from './SubscriptionWidgetSection';
import { usePremiumImpressionTracker } from './usePremiumImpressionTracker';

type SubscriptionWidgetListProps = {
  widgets: PremiumWidgetEntry[];
  /** Changes whenever the widgets must reload. */
  loadCount: number;
  /** Receives the list's scroll offset. */
  scrollOffset: Animated.Value;
  onRefresh: () => void;
};

const getFirstBatchSize = () => (hasActiveOrLoadingPlan(store.getState()) ? 5 : 4);

/** Only renders ahead once the user has scrolled. Before that, it renders just enough widgets to fill the screen. */
const shouldRenderMore = (viewport: VerticalRange, contentHeight: number) =>
  isAtEnd(viewport, contentHeight) || (viewport.y > 0 && isNearEnd(viewport, contentHeight));

/** The widgets of the Premium tab. Two more render whenever the user gets near the end. */
export const SubscriptionWidgetList = memo(function SubscriptionWidgetList({
  widgets,
  loadCount,
  scrollOffset,
  onRefresh,
}: SubscriptionWidgetListProps) {
  const { top } = useSafeAreaInsets();
  const [firstBatchSize] = useState(getFirstBatchSize);
  const { renderedWidgets, isFirstBatchRendered, renderMore } = useWidgetsToRender(widgets, firstBatchSize);
  const { handleScroll, showBackToTopButton } = useScrollThresholds();
  const trackWidgetViews = usePremiumImpressionTracker(widgets);
  const list = useRef<WidgetListHandle>(null);
  const [emptyWidgetCount, changeEmptyWidgetCount] = useReducer(
    (count: number, change: number) => count + change,
    0,
  );

  return (
    <>
      <WidgetList
        ref={list}
        widgets={renderedWidgets}
        loadCount={loadCount}
        isFirstBatchRendered={isFirstBatchRendered}
        renderWidget={(widget) => (
          // The key resets the section if a new list has a different widget at this position.
          <ErrorBoundary key={`${widget.template_name} ${widget.section}`}>
            <SubscriptionWidgetSection item={widget} changeEmptyWidgetCount={changeEmptyWidgetCount} />
          </ErrorBoundary>
        )}
        widgetStyle={({ order }, index) => [
          index === 0 && { marginTop: MAIN_HEADER_HEIGHT + top },
          // The first widget is usually the slides, which need no gap, because the dots below them have their own
          // margin.
          order !== 1 && styles.gap,
        ]}
        footer={renderedWidgets.length < widgets.length && <WidgetListFooterShimmer />}
        shouldRenderMore={shouldRenderMore}
        onRenderMore={renderMore}
        onPositionsChange={trackWidgetViews}
        scrollOffset={scrollOffset}
        onScroll={handleScroll}
        onRefresh={onRefresh}
        errorKey="premiumerror"
      />
      {emptyWidgetCount === widgets.length && (
        <View pointerEvents="none" style={StyleSheet.absoluteFill}>
          <EmptyMessage />
        </View>
      )}
      <SlidingScrollToTopButton isShown={showBackToTopButton} onPress={() => list.current?.scrollToTop()} />
    </>
  );
});

function SlidingScrollToTopButton({ isShown, onPress }: { isShown: boolean; onPress: () => void }) {
  const translateY = useRef(new Animated.Value(120)).current;
  useEffect(() => {
    Animated.spring(translateY, { toValue: isShown ? 0 : 120, useNativeDriver: true }).start();
  }, [translateY, isShown]);
  return (
    <Animated.View aria-hidden={!isShown} style={[styles.scrollToTopButton, { transform: [{ translateY }] }]}>
      <ScrollToTopButton onPress={onPress} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  gap: { marginBottom: moderateScale(20) },
  scrollToTopButton: { position: 'absolute', right: moderateScale(14), bottom: 20 },
});
