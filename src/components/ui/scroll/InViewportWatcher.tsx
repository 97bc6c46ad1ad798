import { useRef } from 'react';
import { Dimensions, View, type ViewProps } from 'react-native';
import { isWhollyInside } from './isWhollyInside';
import { useWindowPlace } from './useWindowPlace';

type InViewportWatcherProps = ViewProps & {
  /** Hears whether the content lies wholly inside the window: once at the start, then of every change. */
  onChange: (isVisible: boolean) => void;
};

export function InViewportWatcher({ onChange, ...box }: InViewportWatcherProps) {
  const view = useRef<View>(null);
  const lastValue = useRef<boolean>(undefined);

  useWindowPlace(view, (place) => {
    const isVisible = isWhollyInside(place, Dimensions.get('window'));
    if (isVisible === lastValue.current) return;
    lastValue.current = isVisible;
    onChange(isVisible);
  });
  return <View {...box} ref={view} collapsable={false} />;
}
