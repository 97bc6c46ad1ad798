import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { layout } from '@/theme/layout';

/**
 * Returns a row's width, and the `onLayout` that measures it. The width is the screen's until the first measurement, and
 * changes when the phone is unfolded.
 */
export function useRowWidth() {
  const [width, setWidth] = useState(layout.SCREEN_WIDTH);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const newWidth = nativeEvent.layout.width;
    // Phones round their measurements, and hidden rows have no width.
    if (newWidth > 0) setWidth((current) => (Math.abs(newWidth - current) < 1 ? current : newWidth));
  }, []);
  return { width, onLayout };
}
