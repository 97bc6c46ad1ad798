import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { TitleRecord } from '@/constants/records';

let inFront: TitleRecord | undefined;

/** The title, match or tournament whose page somebody looks at. */
export const titleInFront = () => inFront;

/** For its page. */
export function useTitleInFront(title?: TitleRecord): void {
  useFocusEffect(
    useCallback(() => {
      inFront = title;
      return () => {
        if (inFront === title) inFront = undefined;
      };
    }, [title]),
  );
}
