import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { TitleRecord } from '@/constants/records';

let inFront: TitleRecord | undefined;

/** Returns the title, match or tournament whose page is in front. */
export const titleInFront = () => inFront;

/** Called by the title's page. */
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
