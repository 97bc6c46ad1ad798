import { memo, useEffect, useRef, useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { reportPullToRefresh } from './retry';
import { watchPull } from './browser/pull';
import { color } from '@/theme/colors';

export type RefreshControlProps = {
  refreshing: boolean;
  onRefresh: () => void;
  /** `style` and `children` are set by the scroll view that gets this as its `refreshControl`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const REFRESH_DISTANCE = 60;

/** Pull-to-refresh with a finger, the mouse or the wheel. */
export function RefreshControl({ refreshing, onRefresh, style, children }: RefreshControlProps) {
  const frame = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  const refresh = useRef(onRefresh);
  useEffect(() => {
    refresh.current = onRefresh;
  });

  useEffect(
    () =>
      watchPull(frame.current as unknown as HTMLElement, {
        onPull: (distance) => setPulled(Math.min(distance, REFRESH_DISTANCE * 1.4)),
        onRelease(distance) {
          setPulled(0);
          if (distance < REFRESH_DISTANCE) return;
          refresh.current();
          reportPullToRefresh();
        },
      }),
    [],
  );

  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      <PullIndicator refreshing={refreshing} pulled={pulled} />
    </View>
  );
}

/** Spins once the pull is far enough. Memoised, as lists re-render their frame for every new row. */
const PullIndicator = memo(function PullMark({
  refreshing,
  pulled,
}: {
  refreshing: boolean;
  pulled: number;
}) {
  const shift = refreshing ? REFRESH_DISTANCE : pulled;
  return (
    <View
      pointerEvents="none"
      aria-hidden={shift === 0}
      style={[
        styles.mark,
        { opacity: shift / REFRESH_DISTANCE, transform: [{ translateY: shift - REFRESH_DISTANCE }] },
      ]}
    >
      {/* Even a stopped indicator costs the browser work in every frame. */}
      {shift > 0 && (
        <ActivityIndicator
          accessibilityLabel={refreshing ? 'Refreshing' : undefined}
          animating={refreshing || pulled >= REFRESH_DISTANCE}
          hidesWhenStopped={false}
          size={22}
          color={color.loader}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  // This shares the scroll view's style, but only the scroll view itself should scroll.
  frame: { overflowX: 'hidden', overflowY: 'hidden' } as ViewStyle,
  mark: {
    position: 'absolute',
    top: 14,
    alignSelf: 'center',
    padding: 8,
    borderRadius: 20,
    backgroundColor: color.raisedButton,
  },
});
