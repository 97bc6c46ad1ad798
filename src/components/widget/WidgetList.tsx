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
import type { ScrolledTo } from '@/components/ui/scroll/useScrollThresholds';
import { tellOfMove } from '@/components/ui/scroll/useWindowPlace';
import { RefreshControl } from '@/platform/RefreshControl';
import { isSilent, onSilenceEnd } from '@/platform/silence';
import type { Place } from './viewedWidgets';
import { WidgetsOrError } from './widgetOutcomes';

export type WidgetListHandle = { scrollToTop(): void };

export type WidgetListProps<Entry> = {
  /** Those that are drawn. */
  widgets: readonly Entry[];
  /** All that are drawn to begin with are there. */
  areFirstDrawn: boolean;
  renderWidget: (entry: Entry, index: number) => ReactNode;
  widgetStyle?: (entry: Entry, index: number) => StyleProp<ViewStyle>;
  /** Stands below the last widget. */
  footer?: ReactNode;
  /** Whether somebody has come far enough down for more widgets. */
  isMoreDue: (view: Place, contentHeight: number) => boolean;
  onMoreDue: () => void;
  /** Hears where the widgets are, and which part of the list is shown: none of it while another page covers it. */
  onLookAround: (widgets: readonly (Place | undefined)[], view?: Place) => void;
  /** Follows the list. */
  scrolled: Animated.Value;
  onScroll: (event: ScrolledTo) => void;
  onRefresh: () => void;
  /** Names the page where none of the widgets could be had. */
  errorKey: string;
  /** How often the widgets have become out of date. Those that are there load anew. */
  loadCount?: number;
  ref?: Ref<WidgetListHandle>;
};

/** New widgets need a moment to take their room. */
const SETTLING = 100;

/** The widgets of a tab from top to bottom. */
export function WidgetList<Entry>({
  widgets,
  areFirstDrawn,
  renderWidget,
  widgetStyle,
  footer,
  isMoreDue,
  onMoreDue,
  onLookAround,
  scrolled,
  onScroll,
  onRefresh,
  errorKey,
  loadCount,
  ref,
}: WidgetListProps<Entry>) {
  const list = useRef<ScrollView>(null);
  const view = useRef<Place>({ y: 0, height: 0 });
  const contentHeight = useRef(Infinity);
  const places = useRef<Place[]>([]);
  const isFailing = useRef(false);

  const isInFront = useRef(false);
  useFocusEffect(
    useCallback(() => {
      isInFront.current = true;
      return () => {
        isInFront.current = false;
        onLookAround([]);
      };
    }, [onLookAround]),
  );

  const lookAround = useCallback(
    (isScrolling = false) => {
      tellOfMove();
      if (isInFront.current) onLookAround(places.current, view.current);
      // Widgets that failed leave room, but a server that is down is not asked for others. Whoever scrolls gets those that
      // the phone has kept.
      if (isFailing.current || (isSilent() && !isScrolling)) return;
      if (isMoreDue(view.current, contentHeight.current)) onMoreDue();
    },
    [onLookAround, isMoreDue, onMoreDue],
  );
  useEffect(() => onSilenceEnd(lookAround), [lookAround]);

  // Some widgets have nothing to show and bring the end no further away. A list out of sight may not hear how long it
  // has become, and would draw them all.
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(lookAround, SETTLING);
      return () => clearTimeout(timer);
      // eslint-disable-next-line react-hooks/exhaustive-deps -- each further widget is a reason to look
    }, [widgets.length, lookAround]),
  );

  const follow = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrolled } } }], {
        useNativeDriver: true,
        listener(event: NativeSyntheticEvent<NativeScrollEvent>) {
          view.current.y = event.nativeEvent.contentOffset.y;
          onScroll(event);
          lookAround(true);
        },
      }),
    [scrolled, onScroll, lookAround],
  );

  // A list that was loaded anew begins at its top, which no scroll event tells.
  useEffect(() => {
    scrolled.setValue(0);
    onScroll({ nativeEvent: { contentOffset: { y: 0 } } });
  }, [scrolled, onScroll]);

  useImperativeHandle(ref, () => ({ scrollToTop: () => list.current?.scrollTo({ y: 0, animated: true }) }));

  return (
    <WidgetsOrError
      areFirstDrawn={areFirstDrawn}
      onFailing={(isSo) => (isFailing.current = isSo)}
      errorKey={errorKey}
      loadCount={loadCount}
    >
      <Animated.ScrollView
        ref={list}
        onLayout={({ nativeEvent }: LayoutChangeEvent) => {
          view.current.height = nativeEvent.layout.height;
          // On a slow phone this can be the last that is heard of a page that has come to rest.
          lookAround();
        }}
        onContentSizeChange={(_width: number, height: number) => {
          contentHeight.current = height;
          lookAround();
        }}
        onScroll={follow}
        scrollEventThrottle={16}
        removeClippedSubviews
        showsVerticalScrollIndicator={false}
        refreshControl={<RefreshControl refreshing={false} onRefresh={onRefresh} />}
      >
        {widgets.map((entry, index) => (
          <View
            key={index}
            onLayout={({ nativeEvent }) => {
              places.current[index] = nativeEvent.layout;
              if (isInFront.current) onLookAround(places.current, view.current);
            }}
            style={widgetStyle?.(entry, index)}
          >
            {renderWidget(entry, index)}
          </View>
        ))}
        {footer}
      </Animated.ScrollView>
    </WidgetsOrError>
  );
}
