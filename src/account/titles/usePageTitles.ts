import { useEffect, useId, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { markTitleFlags } from './markTitleFlags';

/**
 * Hands over titles that the page alone holds, so that the store marks them like those of its own lists: whatever the
 * person does with one of them, on whichever page. Draw the marks with `useTitleFlags`.
 */
export function useReactionsTo(shown?: TitleRecord | readonly TitleRecord[] | null): void {
  const page = useId();
  useEffect(() => {
    actionDispatch('HOLD_PAGE_TITLES', { page, titles: [shown ?? []].flat() });
    return () => actionDispatch('DROP_PAGE_TITLES', { page });
  }, [page, shown]);
}

/** The same for titles that have no marks yet. */
export function usePageTitles(titles: readonly TitleRecord[]): TitleRecord[] {
  const marked = useMemo(() => markTitleFlags(titles), [titles]);
  useReactionsTo(marked);
  return marked;
}
