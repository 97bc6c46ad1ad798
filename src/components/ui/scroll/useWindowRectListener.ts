import { useEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { createListenerList } from '@/utils/listenerList';

/** A view's rectangle in the coordinates of the window. */
export type WindowRect = { x: number; y: number; width: number; height: number };

/** Milliseconds. */
const CHECK_INTERVAL = 100;
/** Pages that slide in or have just become longer take a moment to settle. */
const CHECKS_PER_MOVE = 10;

const positionChecks = createListenerList();
let checksLeft = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function checkPositions() {
  positionChecks.notify();
  checksLeft -= 1;
  if (checksLeft > 0) return;
  clearInterval(timer);
  timer = undefined;
}

/**
 * Call this when something that contains views with `useWindowRectListener` scrolls or resizes. They aren't measured at rest.
 */
export function schedulePositionChecks(): void {
  checksLeft = CHECKS_PER_MOVE;
  timer ??= setInterval(checkPositions, CHECK_INTERVAL);
}

/** Reports the view's position while `isOn` is true, the page is focused and something moves. */
export function useWindowRectListener(
  view: RefObject<View | null>,
  onPlace: (place: WindowRect) => void,
  isOn = true,
): void {
  const isWatched = useIsFocused() && isOn;
  const latest = useRef(onPlace);
  useEffect(() => {
    latest.current = onPlace;
  }, [onPlace]);
  useEffect(() => {
    if (!isWatched) return;
    let isWatching = true;
    const stopLooking = positionChecks.add(() =>
      view.current?.measureInWindow((x, y, width, height) => {
        if (isWatching) latest.current({ x, y, width, height });
      }),
    );
    schedulePositionChecks();
    return () => {
      isWatching = false;
      stopLooking();
    };
  }, [view, isWatched]);
}
