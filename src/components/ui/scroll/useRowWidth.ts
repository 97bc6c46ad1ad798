import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { layout } from '@/theme/layout';

/** How wide a row is. That of the screen holds only until somebody unfolds the phone. */
export function useRowWidth() {
  const [width, setWidth] = useState(layout.SCREEN_WIDTH);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const measured = nativeEvent.layout.width;
    // Phones round what they measure, and a hidden row has no width.
    if (measured > 0) setWidth((known) => (Math.abs(measured - known) < 1 ? known : measured));
  }, []);
  return { width, onLayout };
}
