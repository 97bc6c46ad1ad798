import {
  startTransition,
  useCallback,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
  type Ref,
} from 'react';
import {
  Animated,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
} from 'react-native';
import { HOME_WIDGET_TEMPLATES } from '@/constants/homeWidgets';
import type { HomeWidgetEntry } from '@/constants/records';
import { RefreshControl } from '@/platform/RefreshControl';
import { HomeWidget } from './HomeWidget';
import { useWidgetImpressions } from './useWidgetImpressions';
import { isEndNear, type Place } from './viewedWidgets';

export type HomeWidgetListHandle = { scrollToTop(): void };

type HomeWidgetListProps = {
  widgets: HomeWidgetEntry[];
  syncRequired: boolean;
  isPremiumUser: boolean;
  /** Follows the list. */
  scrolled: Animated.Value;
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  onRefresh: () => void;
  ref: Ref<HomeWidgetListHandle>;
};

const FIRST_WIDGETS = 7;
const MORE_WIDGETS = 2;
/** New widgets need a moment to take their room. */
const SETTLING = 100;

/** The widgets from top to bottom. Those further down are drawn, and ask for their content, when one comes near. */
export function HomeWidgetList({
  widgets,
  syncRequired,
  isPremiumUser,
  scrolled,
  onScroll,
  onRefresh,
  ref,
}: HomeWidgetListProps) {
  const list = useRef<ScrollView>(null);
  const [count, setCount] = useState(FIRST_WIDGETS);
  const view = useRef<Place>({ y: 0, height: 0 });
  const contentHeight = useRef(Infinity);
  const places = useRef<Place[]>([]);
  const reportViews = useWidgetImpressions();

  const lookAround = useCallback(() => {
    reportViews(places.current, view.current);
    if (!isEndNear(view.current, contentHeight.current)) return;
    // As a transition, the new rows are drawn bit by bit between the frames of the scrolling.
    startTransition(() => setCount((now) => (now < widgets.length ? now + MORE_WIDGETS : now)));
  }, [reportViews, widgets.length]);

  // Some widgets have nothing to show and bring the end no further away.
  useEffect(() => {
    const timer = setTimeout(lookAround, SETTLING);
    return () => clearTimeout(timer);
  }, [count, lookAround]);

  const follow = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrolled } } }], {
        useNativeDriver: true,
        listener(event: NativeSyntheticEvent<NativeScrollEvent>) {
          view.current.y = event.nativeEvent.contentOffset.y;
          onScroll(event);
          lookAround();
        },
      }),
    [scrolled, onScroll, lookAround],
  );

  useImperativeHandle(ref, () => ({ scrollToTop: () => list.current?.scrollTo({ y: 0, animated: true }) }));

  return (
    <Animated.ScrollView
      ref={list}
      onLayout={({ nativeEvent }: LayoutChangeEvent) => {
        view.current.height = nativeEvent.layout.height;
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
      {widgets.slice(0, count).map(({ template_name, ad_code, ad_size, ...entry }, index) => (
        <View
          key={index}
          onLayout={({ nativeEvent }) => {
            places.current[index] = nativeEvent.layout;
          }}
          // A carousel at the top runs under the translucent header, everything else starts below it.
          style={
            index === 0 &&
            entry.content_type !== HOME_WIDGET_TEMPLATES.HOMESCREEN_FEATURED_WIDGET && { marginTop: 70 }
          }
        >
          <HomeWidget
            {...entry}
            template={template_name}
            adCode={ad_code}
            adSize={ad_size}
            syncRequired={syncRequired}
            isPremiumUser={isPremiumUser}
            routeName="home"
          />
        </View>
      ))}
    </Animated.ScrollView>
  );
}
