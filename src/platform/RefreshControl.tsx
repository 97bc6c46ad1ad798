import { memo, useEffect, useRef, useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { tellOfPull } from './askAgain';
import { watchPull } from './browser/pull';
import { color } from '@/theme/colors';

export type RefreshControlProps = {
  refreshing: boolean;
  onRefresh: () => void;
  /** `style` and `children` are set by the scroll view that gets this as its `refreshControl`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const FAR_ENOUGH = 60;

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
        onPull: (distance) => setPulled(Math.min(distance, FAR_ENOUGH * 1.4)),
        onRelease(distance) {
          setPulled(0);
          if (distance < FAR_ENOUGH) return;
          refresh.current();
          tellOfPull();
        },
      }),
    [],
  );

  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      <PullMark refreshing={refreshing} pulled={pulled} />
    </View>
  );
}

/** Spins once the pull is far enough. Memoised, as lists re-render their frame for every new row. */
const PullMark = memo(function PullMark({ refreshing, pulled }: { refreshing: boolean; pulled: number }) {
  const shift = refreshing ? FAR_ENOUGH : pulled;
  return (
    <View
      pointerEvents="none"
      aria-hidden={shift === 0}
      style={[styles.mark, { opacity: shift / FAR_ENOUGH, transform: [{ translateY: shift - FAR_ENOUGH }] }]}
    >
      {/* Even a stopped indicator costs the browser work in every frame. */}
      {shift > 0 && (
        <ActivityIndicator
          accessibilityLabel={refreshing ? 'Refreshing' : undefined}
          animating={refreshing || pulled >= FAR_ENOUGH}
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
