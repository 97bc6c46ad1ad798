import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { TitleRecord } from '@/constants/records';

let currentTitle: TitleRecord | undefined;

/** Returns the title, match or tournament whose page is in front. */
export const getCurrentTitle = () => currentTitle;

/** Remembers the title while its page is in front, so that a link to the plans can bring the user back to it. */
export function useRegisterCurrentTitle(title?: TitleRecord): void {
  useFocusEffect(
    useCallback(() => {
      currentTitle = title;
      return () => {
        if (currentTitle === title) currentTitle = undefined;
      };
    }, [title]),
  );
}
