import {
  createContext,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { Animated, Easing, StyleSheet, View, type LayoutChangeEvent, type ViewProps } from 'react-native';
import { CARD_CELL } from '@/platform/cardRemoval';

const CellPositionContext = createContext({ index: 0, top: 0 });

/** The cell of a `FlashList` with `SlidingRow`s. Tells its row where it is in the list. */
export function SlidingRowCell({ index, style, children, onLayout, ...cell }: ViewProps & { index: number }) {
  const top = Number(StyleSheet.flatten(style)?.top ?? 0);
  const place = useMemo(() => ({ index, top }), [index, top]);
  // Browsers measure a moment later. By then the list may have become shorter, and an outdated listener would look for
  // a missing position.
  const latest = useRef(onLayout);
  useLayoutEffect(() => void (latest.current = onLayout), [onLayout]);
  const tellSize = useCallback((event: LayoutChangeEvent) => latest.current?.(event), []);
  return (
    <View {...cell} {...CARD_CELL} onLayout={tellSize} style={style}>
      <CellPositionContext value={place}>{children}</CellPositionContext>
    </View>
  );
}

/** Slides up when an entry above it leaves the list. The list needs keys that are stable for each entry. */
export function SlidingRow({ entryKey: entry, children }: { entryKey?: string; children: ReactNode }) {
  const { index, top } = useContext(CellPositionContext);
  const [shift] = useState(() => new Animated.Value(0));
  const before = useRef({ entry, index, top });
  useLayoutEffect(() => {
    const { current: old } = before;
    before.current = { entry, index, top };
    // Cells are recycled for other entries, and move with them as the list scrolls.
    if (old.entry !== entry || index >= old.index || top >= old.top) return;
    shift.stopAnimation((rest) => {
      shift.setValue(rest + old.top - top);
      Animated.timing(shift, {
        toValue: 0,
        duration: 280,
        easing: Easing.out(Easing.cubic),
        useNativeDriver: true,
      }).start();
    });
  }, [entry, index, top, shift]);
  return <Animated.View style={{ transform: [{ translateY: shift }] }}>{children}</Animated.View>;
}
