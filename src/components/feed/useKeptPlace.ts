import { useCallback, useRef, type RefObject } from 'react';
import { useFocusEffect } from '@react-navigation/native';

type ScrolledList = {
  getAbsoluteLastScrollOffset(): number;
  scrollToOffset(to: { offset: number; animated: boolean }): void;
};

// In frames
const LONGEST_WAY_BACK = 30;
/** So long, a list that was covered may not have noticed that it lost its place. */
const UNAWARE = 10;

/**
 * Brings a list back to its place when the page over it has closed. In the browser a covered page has no size: the
 * list takes that for a change of its content and forgets where it was.
 */
export function useKeptPlace(list: RefObject<ScrolledList | null>): void {
  const place = useRef(0);
  useFocusEffect(
    useCallback(() => {
      const offset = place.current;
      let frame = 0;
      const comeBack = (count: number) => {
        frame = requestAnimationFrame(() => {
          if (!list.current) return;
          const isBack = Math.abs(list.current.getAbsoluteLastScrollOffset() - offset) <= 1;
          if (isBack && count > UNAWARE) return;
          list.current.scrollToOffset({ offset, animated: false });
          // The list may not have its size back yet, and then it stays where it is.
          if (count < LONGEST_WAY_BACK) comeBack(count + 1);
        });
      };
      if (offset > 0) comeBack(1);
      return () => {
        cancelAnimationFrame(frame);
        place.current = list.current?.getAbsoluteLastScrollOffset() ?? 0;
      };
    }, [list]),
  );
}
