import { useCallback, useImperativeHandle, useMemo, useRef, useState, type Ref } from 'react';
import {
  Animated,
  View,
  type FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import { HOME_WIDGET_TEMPLATES } from '@/constants/homeWidgets';
import type { HomeWidgetEntry } from '@/constants/records';
import { RefreshControl } from '@/platform/RefreshControl';
import { HomeWidget } from './HomeWidget';
import { useWidgetImpressions } from './useWidgetImpressions';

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

const keyOf = (_entry: HomeWidgetEntry, index: number) => `key${index}`;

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
  const list = useRef<FlatList<HomeWidgetEntry>>(null);
  const [count, setCount] = useState(FIRST_WIDGETS);
  const drawn = useMemo(() => widgets.slice(0, count), [widgets, count]);
  const impressions = useWidgetImpressions();
  const follow = useMemo(
    () =>
      Animated.event([{ nativeEvent: { contentOffset: { y: scrolled } } }], {
        useNativeDriver: true,
        listener: onScroll,
      }),
    [scrolled, onScroll],
  );

  useImperativeHandle(ref, () => ({
    scrollToTop: () => list.current?.scrollToOffset({ offset: 0, animated: true }),
  }));

  const renderWidget = useCallback(
    ({
      item: { template_name, ad_code, ad_size, ...entry },
      index,
    }: {
      item: HomeWidgetEntry;
      index: number;
    }) => {
      // A carousel at the top runs under the translucent header, everything else starts below it.
      const isBelowHeader =
        index === 0 && entry.content_type !== HOME_WIDGET_TEMPLATES.HOMESCREEN_FEATURED_WIDGET;
      return (
        <View style={isBelowHeader && { marginTop: 70 }}>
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
      );
    },
    [syncRequired, isPremiumUser],
  );

  return (
    <Animated.FlatList
      ref={list}
      data={drawn}
      renderItem={renderWidget}
      keyExtractor={keyOf}
      initialNumToRender={FIRST_WIDGETS}
      maxToRenderPerBatch={FIRST_WIDGETS}
      onEndReachedThreshold={1}
      onEndReached={() => setCount((now) => (now < widgets.length ? now + MORE_WIDGETS : now))}
      onScroll={follow}
      scrollEventThrottle={16}
      showsVerticalScrollIndicator={false}
      refreshControl={<RefreshControl refreshing={false} onRefresh={onRefresh} />}
      {...impressions}
    />
  );
}
