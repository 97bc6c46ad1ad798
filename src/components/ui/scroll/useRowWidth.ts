import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { layout } from '@/theme/layout';

/**
 * Returns a row's width, and the `onLayout` that measures it. Until the first measurement, it returns the screen width.
 * Rows are measured again when the user unfolds the phone.
 */
export function useRowWidth() {
  const [width, setWidth] = useState(layout.SCREEN_WIDTH);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const newWidth = nativeEvent.layout.width;
    // Ignore differences that come from rounding, and hidden rows, which have no width.
    if (newWidth > 0) setWidth((current) => (Math.abs(newWidth - current) < 1 ? current : newWidth));
  }, []);
  return { width, onLayout };
}
