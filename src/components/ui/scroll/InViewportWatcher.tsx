import { useEffect, useRef } from 'react';
import { Dimensions, View, type ViewProps } from 'react-native';
import { isInViewport } from './isInViewport';
import { useWindowRectListener, type WindowRect } from './useWindowRectListener';

type InViewportWatcherProps = ViewProps & {
  /** Called with the result of `isInViewport`, first when the watcher is enabled, and then on every change. */
  onChange: (isVisible: boolean) => void;
  disabled?: boolean;
};

export function InViewportWatcher({ onChange, disabled = false, ...viewProps }: InViewportWatcherProps) {
  const view = useRef<View>(null);
  const lastValue = useRef<boolean>(undefined);

  useEffect(() => {
    lastValue.current = undefined;
  }, [disabled]);
  const handleRect = (rect: WindowRect) => {
    const isVisible = isInViewport(rect, Dimensions.get('window'));
    if (isVisible === lastValue.current) return;
    lastValue.current = isVisible;
    onChange(isVisible);
  };
  useWindowRectListener(view, handleRect, { isEnabled: !disabled });
  return <View {...viewProps} ref={view} collapsable={false} />;
}
