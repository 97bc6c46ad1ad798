import { useCallback, useEffect, useImperativeHandle, useMemo, useRef, type Ref } from 'react';
import {
  Animated,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
} from 'react-native';
import type { ScrolledTo } from '@/components/ui/useScrollThresholds';
import { HOME_WIDGET_TEMPLATES } from '@/constants/homeWidgets';
import type { HomeWidgetEntry } from '@/constants/records';
import { RefreshControl } from '@/platform/RefreshControl';
import { HomeWidget } from './HomeWidget';
import { useHeaderRoom } from './useHeaderRoom';
import type { useWidgetImpressions } from './useWidgetImpressions';
import { isEndNear, type Place } from './viewedWidgets';

export type HomeWidgetListHandle = { scrollToTop(): void };

type HomeWidgetListProps = {
  widgets: HomeWidgetEntry[];
  syncRequired: boolean;
  isPremiumUser: boolean;
  /** How many widgets are drawn. */
  count: number;
  onEndNear: () => void;
  onLookAround: ReturnType<typeof useWidgetImpressions>;
  /** Follows the list. */
  scrolled: Animated.Value;
  onScroll: (event: ScrolledTo) => void;
  onRefresh: () => void;
  ref: Ref<HomeWidgetListHandle>;
};

/** New widgets need a moment to take their room. */
const SETTLING = 100;

/** The widgets from top to bottom. Those further down are drawn, and ask for their content, when one comes near. */
export function HomeWidgetList({
  widgets,
  syncRequired,
  isPremiumUser,
  count,
  onEndNear,
  onLookAround,
  scrolled,
  onScroll,
  onRefresh,
  ref,
}: HomeWidgetListProps) {
  const headerRoom = useHeaderRoom();
  const list = useRef<ScrollView>(null);
  const view = useRef<Place>({ y: 0, height: 0 });
  const contentHeight = useRef(Infinity);
  const places = useRef<Place[]>([]);

  const lookAround = useCallback(() => {
    onLookAround(places.current, view.current);
    if (isEndNear(view.current, contentHeight.current)) onEndNear();
  }, [onLookAround, onEndNear]);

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

  // A list that was loaded anew begins at its top, which no scroll event tells.
  useEffect(() => {
    scrolled.setValue(0);
    onScroll({ nativeEvent: { contentOffset: { y: 0 } } });
  }, [scrolled, onScroll]);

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
            entry.content_type !== HOME_WIDGET_TEMPLATES.HOMESCREEN_FEATURED_WIDGET && {
              marginTop: headerRoom,
            }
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
