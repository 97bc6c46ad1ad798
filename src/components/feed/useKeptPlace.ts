import { useCallback, useRef, type RefObject } from 'react';
import { useFocusEffect } from '@react-navigation/native';

type ScrolledList = {
  getAbsoluteLastScrollOffset(): number;
  scrollToOffset(to: { offset: number; animated: boolean }): void;
};

/**
 * Brings a list back to its place when the page over it has closed. In the browser a covered page has no size: the
 * list takes that for a change of its content and forgets where it was.
 */
export function useKeptPlace(list: RefObject<ScrolledList | null>): void {
  const place = useRef(0);
  useFocusEffect(
    useCallback(() => {
      const offset = place.current;
      const frame = requestAnimationFrame(() => {
        if (list.current && Math.abs(list.current.getAbsoluteLastScrollOffset() - offset) > 1)
          list.current.scrollToOffset({ offset, animated: false });
      });
      return () => {
        cancelAnimationFrame(frame);
        place.current = list.current?.getAbsoluteLastScrollOffset() ?? 0;
      };
    }, [list]),
  );
}
