import { useEffectEvent, useLayoutEffect, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { useAllTitlesMatch } from '@/context-store/useTitleFlags';
import { isHeading, type HeadingEntry } from './feedEntries';
import { isExcludedFromList } from './isExcludedFromList';

type PagedFeed = { data: (TitleRecord | HeadingEntry)[]; pageName: string; handleLoadMore?: () => void };

/** Returns whether a list looks empty because the user has disliked or hidden all its titles. If so, loads more. */
export function useLoadMoreIfNoneLeft({ data, pageName, handleLoadMore }: PagedFeed): boolean {
  const titles = useMemo(() => data.filter((entry): entry is TitleRecord => !isHeading(entry)), [data]);
  const hasNoTitlesLeft = useAllTitlesMatch(titles, (title) => isExcludedFromList(title, pageName));
  // Without rows, the user can't scroll to load more.
  const loadMoreIfEmpty = useEffectEvent(() => hasNoTitlesLeft && handleLoadMore?.());
  useLayoutEffect(() => void loadMoreIfEmpty(), [hasNoTitlesLeft, titles]);
  return hasNoTitlesLeft;
}
