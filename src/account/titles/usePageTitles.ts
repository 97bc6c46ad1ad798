import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import type { TitleRecord } from '@/constants/records';
import { markTitleFlags } from './markTitleFlags';

/**
 * Titles that the page alone holds, with the person's marks. The stores do not know these records, so what somebody
 * has liked or saved on another page is looked up when they come back.
 */
export function usePageTitles(titles: readonly TitleRecord[]): TitleRecord[] {
  const [marked, setMarked] = useState(() => markTitleFlags(titles));
  useFocusEffect(
    useCallback(() => {
      // Dislikes stand on the records only.
      setMarked((before) =>
        markTitleFlags(titles).map((title, place) => ({ ...title, disliked: before[place]?.disliked })),
      );
    }, [titles]),
  );
  return marked;
}
