import { useEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';

/** A view's rectangle in the coordinates of the window. */
export type WindowPlace = { x: number; y: number; width: number; height: number };

/** Milliseconds. */
const LOOK_EVERY = 100;

/**
 * Asks again and again where the view stands, while `isOn` and while its page is on top. No event tells of scrolling in
 * some page around it.
 */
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
    const timer = setInterval(() => {
      view.current?.measureInWindow((x, y, width, height) => {
        if (isWatching) latest.current({ x, y, width, height });
      });
    }, LOOK_EVERY);
    return () => {
      isWatching = false;
      clearInterval(timer);
    };
  }, [view, isWatched]);
}
