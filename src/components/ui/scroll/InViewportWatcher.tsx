import { useEffect, useRef } from 'react';
import { Dimensions, View, type ViewProps } from 'react-native';
import { isWhollyInside } from './isWhollyInside';
import { useWindowPlace } from './useWindowPlace';

type InViewportWatcherProps = ViewProps & {
  /** Hears whether the content lies wholly inside the window: once at the start, then of every change. */
  onChange: (isVisible: boolean) => void;
  /** Milliseconds between two looks. */
  delay?: number;
  disabled?: boolean;
};

const USUAL_DELAY = 100;

export function InViewportWatcher({
  onChange,
  delay = USUAL_DELAY,
  disabled = false,
  ...box
}: InViewportWatcherProps) {
  const view = useRef<View>(null);
  const lastValue = useRef<boolean>(undefined);

  useEffect(() => {
    lastValue.current = undefined;
  }, [disabled]);
  useWindowPlace(
    view,
    (place) => {
      const isVisible = isWhollyInside(place, Dimensions.get('window'));
      if (isVisible === lastValue.current) return;
      lastValue.current = isVisible;
      onChange(isVisible);
    },
    !disabled,
    delay || USUAL_DELAY,
  );
  return <View {...box} ref={view} collapsable={false} />;
}
