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
import { CARD_CELL_PROPS } from '@/platform/cardRemoval';

const CellPositionContext = createContext({ index: 0, top: 0 });

/** A `FlashList` cell that passes its position in the list to the `SlidingRow` inside. */
export function SlidingRowCell({
  index,
  style,
  children,
  onLayout,
  ...viewProps
}: ViewProps & { index: number }) {
  const top = Number(StyleSheet.flatten(style)?.top ?? 0);
  const position = useMemo(() => ({ index, top }), [index, top]);
  // Browsers report layouts with a delay. By then, the list may be shorter, and an outdated listener would look for an
  // index that no longer exists.
  const onLayoutRef = useRef(onLayout);
  useLayoutEffect(() => void (onLayoutRef.current = onLayout), [onLayout]);
  const handleLayout = useCallback((event: LayoutChangeEvent) => onLayoutRef.current?.(event), []);
  return (
    <View {...viewProps} {...CARD_CELL_PROPS} onLayout={handleLayout} style={style}>
      <CellPositionContext value={position}>{children}</CellPositionContext>
    </View>
  );
}

/** Slides up when an entry above it leaves the list. The list needs a stable key for each entry. */
export function SlidingRow({ entryKey, children }: { entryKey?: string; children: ReactNode }) {
  const { index, top } = useContext(CellPositionContext);
  const [offset] = useState(() => new Animated.Value(0));
  const previousRef = useRef({ entryKey, index, top });
  useLayoutEffect(() => {
    const previous = previousRef.current;
    previousRef.current = { entryKey, index, top };
    // Ignore cells recycled for another entry, because they jump to its position.
    if (previous.entryKey !== entryKey || index >= previous.index || top >= previous.top) return;
    offset.stopAnimation((currentOffset) => {
      offset.setValue(currentOffset + previous.top - top);
      Animated.timing(offset, {
        toValue: 0,
        duration: 280,
        easing: Easing.out(Easing.cubic),
        useNativeDriver: true,
      }).start();
    });
  }, [entryKey, index, top, offset]);
  return <Animated.View style={{ transform: [{ translateY: offset }] }}>{children}</Animated.View>;
}
