import { useEffectEvent, useLayoutEffect, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useAreAllMarked } from '@/context-store/useTitleFlags';
import { isHeading, type HeadingEntry } from './feedEntries';

/** Whoever saves a title after a dislike wants to see it on the watchlist. */
export const isLeftOut = (
  { hidden, disliked }: Pick<TitleRecord, 'hidden' | 'disliked'>,
  pageName: string,
): boolean => !!hidden || (!!disliked && pageName !== SCREENS.WATCHLIST);

type List = { data: (TitleRecord | HeadingEntry)[]; pageName: string; handleLoadMore?: () => void };

/** Whether somebody has disliked or hidden all titles of a list. Then it goes on by itself, if it can. */
export function useHasNoTitleLeft({ data, pageName, handleLoadMore }: List): boolean {
  const titles = useMemo(() => data.filter((entry): entry is TitleRecord => !isHeading(entry)), [data]);
  const hasNoTitleLeft = useAreAllMarked(titles, (title) => isLeftOut(title, pageName));
  // Nobody can scroll on where there is no row.
  const goOn = useEffectEvent(() => hasNoTitleLeft && handleLoadMore?.());
  useLayoutEffect(() => void goOn(), [hasNoTitleLeft, titles]);
  return hasNoTitleLeft;
}
