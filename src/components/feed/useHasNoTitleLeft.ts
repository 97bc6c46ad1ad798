import { useEffectEvent, useLayoutEffect, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useAreAllMarked } from '@/context-store/useTitleFlags';
import { isHeading, type HeadingEntry } from './feedEntries';

/** A disliked title on the watchlist was saved after the dislike, so it stays. */
export const isLeftOut = (
  { hidden, disliked }: Pick<TitleRecord, 'hidden' | 'disliked'>,
  pageName: string,
): boolean => !!hidden || (!!disliked && pageName !== SCREENS.WATCHLIST);

type List = { data: (TitleRecord | HeadingEntry)[]; pageName: string; handleLoadMore?: () => void };

/** Returns whether the user has disliked or hidden all titles of a list. If so, also tries to load more. */
export function useHasNoTitleLeft({ data, pageName, handleLoadMore }: List): boolean {
  const titles = useMemo(() => data.filter((entry): entry is TitleRecord => !isHeading(entry)), [data]);
  const hasNoTitleLeft = useAreAllMarked(titles, (title) => isLeftOut(title, pageName));
  // Without rows, the user can't scroll to load more.
  const goOn = useEffectEvent(() => hasNoTitleLeft && handleLoadMore?.());
  useLayoutEffect(() => void goOn(), [hasNoTitleLeft, titles]);
  return hasNoTitleLeft;
}
