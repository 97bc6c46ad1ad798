import {
  useCallback,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Animated,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import type { ScrollOffsetEvent } from '@/components/ui/scroll/useScrollThresholds';
import { schedulePositionChecks } from '@/components/ui/scroll/useWindowRectListener';
import { RefreshControl } from '@/platform/RefreshControl';
import { isContentServerDown, onContentServerRecovery } from '@/platform/serverHealth';
import type { VerticalRange } from './createWidgetViewTracker';
import { WidgetsOrError } from './widgetOutcomes';

export type WidgetListHandle = { scrollToTop(): void };

export type WidgetListProps<Widget> = {
  /** The widgets rendered so far. */
  widgets: readonly Widget[];
  isFirstBatchRendered: boolean;
  renderWidget: (widget: Widget, index: number) => ReactNode;
  widgetStyle?: (widget: Widget, index: number) => StyleProp<ViewStyle>;
  footer?: ReactNode;
  /** Returns whether the user has scrolled far enough for more widgets. */
  shouldRenderMore: (viewport: VerticalRange, contentHeight: number) => boolean;
  onRenderMore: () => void;
  /** Called when the widgets or the viewport move, and when another page covers them. */
  onPositionsChange: (
    widgetPositions: readonly (VerticalRange | undefined)[],
    viewport: VerticalRange | 'covered',
  ) => void;
  scrollOffset: Animated.Value;
  onScroll: (event: ScrollOffsetEvent) => void;
  onRefresh: () => void;
  /** Names the page in the analytics event for "Try Again", see `WidgetsOrError`. */
  errorKey: string;
  /** Increases each time the widgets must reload. */
  loadCount?: number;
  ref?: Ref<WidgetListHandle>;
};

/** In milliseconds. New widgets take a moment to lay out. */
const LAYOUT_DELAY = 100;

export function WidgetList<Widget>({
  widgets,
  isFirstBatchRendered,
  renderWidget,
  widgetStyle,
  footer,
  shouldRenderMore,
  onRenderMore,
  onPositionsChange,
  scrollOffset,
  onScroll,
  onRefresh,
  errorKey,
  loadCount,
  ref,
}: WidgetListProps<Widget>) {
  const list = useRef<ScrollView>(null);
  const viewport = useRef<VerticalRange>({ y: 0, height: 0 });
  const contentHeight = useRef(Infinity);
  const widgetPositions = useRef<VerticalRange[]>([]);
  const isFailing = useRef(false);

  const isInFront = useRef(false);
  useFocusEffect(
    useCallback(() => {
      isInFront.current = true;
      return () => {
        isInFront.current = false;
        onPositionsChange([], 'covered');
      };
    }, [onPositionsChange]),
  );

  const updateForViewport = useCallback(
    ({ isScrolling } = { isScrolling: false }) => {
      schedulePositionChecks();
      if (isInFront.current) onPositionsChange(widgetPositions.current, viewport.current);
      // Failed widgets leave empty space. Don't fill it with more widgets, because they would send even more requests
      // to a server that is down. Users who scroll still get more, because some widgets are saved on the phone.
      if (isFailing.current || (isContentServerDown() && !isScrolling)) return;
      if (shouldRenderMore(viewport.current, contentHeight.current)) onRenderMore();
    },
    [onPositionsChange, shouldRenderMore, onRenderMore],
  );
  useEffect(() => onContentServerRecovery(updateForViewport), [updateForViewport]);

  // Update after each new widget, because an empty one leaves room for another. Don't update behind another page,
  // where `onContentSizeChange` may not fire: with an outdated height, the list would render all widgets.
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(updateForViewport, LAYOUT_DELAY);
      return () => clearTimeout(timer);
      // eslint-disable-next-line react-hooks/exhaustive-deps -- each new widget is a reason to update
    }, [widgets.length, updateForViewport]),
  );

  const handleScroll = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrollOffset } } }], {
        useNativeDriver: true,
        listener(event: NativeSyntheticEvent<NativeScrollEvent>) {
          viewport.current.y = event.nativeEvent.contentOffset.y;
          onScroll(event);
          updateForViewport({ isScrolling: true });
        },
      }),
    [scrollOffset, onScroll, updateForViewport],
  );

  // A reloaded list starts at its top without a scroll event.
  useEffect(() => {
    scrollOffset.setValue(0);
    onScroll({ nativeEvent: { contentOffset: { y: 0 } } });
  }, [scrollOffset, onScroll]);

  useImperativeHandle(ref, () => ({ scrollToTop: () => list.current?.scrollTo({ y: 0, animated: true }) }));

  return (
    <WidgetsOrError
      isFirstBatchRendered={isFirstBatchRendered}
      onFailingChange={(value) => (isFailing.current = value)}
      errorKey={errorKey}
      loadCount={loadCount}
    >
      <Animated.ScrollView
        ref={list}
        onLayout={({ nativeEvent }: LayoutChangeEvent) => {
          viewport.current.height = nativeEvent.layout.height;
          // On a slow phone, this can be the last event before the page settles.
          updateForViewport();
        }}
        onContentSizeChange={(_width: number, height: number) => {
          contentHeight.current = height;
          updateForViewport();
        }}
        onScroll={handleScroll}
        scrollEventThrottle={16}
        removeClippedSubviews
        showsVerticalScrollIndicator={false}
        refreshControl={<RefreshControl refreshing={false} onRefresh={onRefresh} />}
      >
        {widgets.map((widget, index) => (
          <View
            key={index}
            onLayout={({ nativeEvent }) => {
              widgetPositions.current[index] = nativeEvent.layout;
              if (isInFront.current) onPositionsChange(widgetPositions.current, viewport.current);
            }}
            style={widgetStyle?.(widget, index)}
          >
            {renderWidget(widget, index)}
          </View>
        ))}
        {footer}
      </Animated.ScrollView>
    </WidgetsOrError>
  );
}
