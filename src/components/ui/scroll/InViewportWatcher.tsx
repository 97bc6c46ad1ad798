import { useEffect, useRef } from 'react';
import { Dimensions, View, type ViewProps } from 'react-native';
import { isFullyVisible } from './isFullyVisible';
import { useWindowRectListener, type WindowRect } from './useWindowRectListener';

type InViewportWatcherProps = ViewProps & {
  /** Called with whether the content is fully inside the window: once at the start, and then on every change. */
  onChange: (isVisible: boolean) => void;
  disabled?: boolean;
};

export function InViewportWatcher({ onChange, disabled = false, ...box }: InViewportWatcherProps) {
  const view = useRef<View>(null);
  const lastValue = useRef<boolean>(undefined);

  useEffect(() => {
    lastValue.current = undefined;
  }, [disabled]);
  const tellOfChange = (place: WindowRect) => {
    const isVisible = isFullyVisible(place, Dimensions.get('window'));
    if (isVisible === lastValue.current) return;
    lastValue.current = isVisible;
    onChange(isVisible);
  };
  useWindowRectListener(view, tellOfChange, !disabled);
  return <View {...box} ref={view} collapsable={false} />;
}
