import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { layout } from '@/theme/layout';

/** Returns the width of a row. It starts as the screen's width, which changes when the user unfolds the phone. */
export function useRowWidth() {
  const [width, setWidth] = useState(layout.SCREEN_WIDTH);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const measured = nativeEvent.layout.width;
    // Phones round their measurements, and hidden rows have no width.
    if (measured > 0) setWidth((known) => (Math.abs(measured - known) < 1 ? known : measured));
  }, []);
  return { width, onLayout };
}
