import { useEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { createListenerList } from '@/utils/listenerList';

/** A view's rectangle in window coordinates. */
export type WindowRect = { x: number; y: number; width: number; height: number };

/** In milliseconds. */
const CHECK_INTERVAL = 100;
/** A page that slides in or grows takes a moment to settle, so one check isn't enough. */
const CHECKS_PER_MOVE = 10;

const checkListeners = createListenerList();
let remainingChecks = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function checkPositions() {
  checkListeners.notify();
  remainingChecks -= 1;
  if (remainingChecks > 0) return;
  clearInterval(timer);
  timer = undefined;
}

/**
 * Call this when a container of views with `useWindowRectListener` scrolls or resizes. Otherwise, `onRect` misses their
 * new positions.
 */
export function schedulePositionChecks(): void {
  remainingChecks = CHECKS_PER_MOVE;
  timer ??= setInterval(checkPositions, CHECK_INTERVAL);
}

/**
 * While the page is focused, passes the view's position to `onRect`: several times at first, and again after each call
 * to `schedulePositionChecks`.
 */
export function useWindowRectListener(
  view: RefObject<View | null>,
  onRect: (rect: WindowRect) => void,
  { isEnabled }: { isEnabled: boolean },
): void {
  const isActive = useIsFocused() && isEnabled;
  const onRectRef = useRef(onRect);
  useEffect(() => {
    onRectRef.current = onRect;
  }, [onRect]);
  useEffect(() => {
    if (!isActive) return;
    let isSubscribed = true;
    const unsubscribe = checkListeners.add(() =>
      view.current?.measureInWindow((x, y, width, height) => {
        if (isSubscribed) onRectRef.current({ x, y, width, height });
      }),
    );
    schedulePositionChecks();
    return () => {
      isSubscribed = false;
      unsubscribe();
    };
  }, [view, isActive]);
}
