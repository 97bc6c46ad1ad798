import { memo, useEffect, useRef, useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { notifyPullToRefresh } from './retry';
import { detectPull } from './browser/detectPull';
import { color } from '@/theme/colors';

export type RefreshControlProps = {
  refreshing: boolean;
  onRefresh: () => void;
  /** `style` and `children` are set by the scroll view that gets this as its `refreshControl`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const REFRESH_DISTANCE = 60;

/** Pull-to-refresh by touch, mouse or wheel. */
export function RefreshControl({ refreshing, onRefresh, style, children }: RefreshControlProps) {
  const frameRef = useRef<View>(null);
  const [pullDistance, setPullDistance] = useState(0);
  const onRefreshRef = useRef(onRefresh);
  useEffect(() => {
    onRefreshRef.current = onRefresh;
  });

  useEffect(
    () =>
      detectPull(frameRef.current as unknown as HTMLElement, {
        onPull: (distance) => setPullDistance(Math.min(distance, REFRESH_DISTANCE * 1.4)),
        onRelease(distance) {
          setPullDistance(0);
          if (distance < REFRESH_DISTANCE) return;
          onRefreshRef.current();
          notifyPullToRefresh();
        },
      }),
    [],
  );

  return (
    <View ref={frameRef} style={[style, styles.frame]}>
      {children}
      <PullIndicator refreshing={refreshing} pullDistance={pullDistance} />
    </View>
  );
}

/**
 * Spins during a refresh, and once the user has pulled far enough to start one. Memoised, because lists re-render
 * `RefreshControl` for every new row.
 */
const PullIndicator = memo(function PullIndicator({
  refreshing,
  pullDistance,
}: {
  refreshing: boolean;
  pullDistance: number;
}) {
  const offset = refreshing ? REFRESH_DISTANCE : pullDistance;
  return (
    <View
      pointerEvents="none"
      aria-hidden={offset === 0}
      style={[
        styles.indicator,
        { opacity: offset / REFRESH_DISTANCE, transform: [{ translateY: offset - REFRESH_DISTANCE }] },
      ]}
    >
      {/* Even a stopped `ActivityIndicator` costs the browser work in every frame. */}
      {offset > 0 && (
        <ActivityIndicator
          accessibilityLabel={refreshing ? 'Refreshing' : undefined}
          animating={refreshing || pullDistance >= REFRESH_DISTANCE}
          hidesWhenStopped={false}
          size={22}
          color={color.loader}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  // `style` comes from the scroll view, but only the scroll view itself should scroll.
  frame: { overflowX: 'hidden', overflowY: 'hidden' } as ViewStyle,
  indicator: {
    position: 'absolute',
    top: 14,
    alignSelf: 'center',
    padding: 8,
    borderRadius: 20,
    backgroundColor: color.raisedButton,
  },
});
