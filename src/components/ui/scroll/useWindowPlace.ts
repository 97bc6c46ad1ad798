import { useEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { listenerList } from '@/utils/listenerList';

/** A view's rectangle in the coordinates of the window. */
export type WindowPlace = { x: number; y: number; width: number; height: number };

/** Milliseconds. */
const LOOK_EVERY = 100;
/** A page that slides in, and one that has just become longer, take a moment to come to rest. */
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

/** Whatever holds views with `useWindowPlace` tells when it scrolls or changes its size. At rest, nobody looks. */
export function tellOfMove(): void {
  looksLeft = LOOKS_PER_MOVE;
  timer ??= setInterval(lookAround, LOOK_EVERY);
}

/** Hears where the view stands, while `isOn`, its page is on top, and something moves. */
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
