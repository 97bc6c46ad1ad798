import { useEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { listenerList } from '@/utils/listenerList';

/** A view's rectangle in the coordinates of the window. */
export type WindowPlace = { x: number; y: number; width: number; height: number };

/** Milliseconds. */
const LOOK_EVERY = 100;
/** Pages that slide in or have just become longer take a moment to settle. */
const LOOKS_PER_MOVE = 10;

const looks = listenerList();
let looksLeft = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function lookAround() {
  looks.tell();
  looksLeft -= 1;
  if (looksLeft > 0) return;
  clearInterval(timer);
  timer = undefined;
}

/**
 * Call this when something that contains views with `useWindowPlace` scrolls or resizes. They aren't measured at rest.
 */
export function tellOfMove(): void {
  looksLeft = LOOKS_PER_MOVE;
  timer ??= setInterval(lookAround, LOOK_EVERY);
}

/** Reports the view's position while `isOn` is true, the page is focused and something moves. */
export function useWindowPlace(
  view: RefObject<View | null>,
  onPlace: (place: WindowPlace) => void,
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
    const stopLooking = looks.add(() =>
      view.current?.measureInWindow((x, y, width, height) => {
        if (isWatching) latest.current({ x, y, width, height });
      }),
    );
    tellOfMove();
    return () => {
      isWatching = false;
      stopLooking();
    };
  }, [view, isWatched]);
}
