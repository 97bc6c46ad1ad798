import { useEffect, useId, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { markTitleFlags } from './markTitleFlags';

/**
 * Registers titles that only this page holds, so that the store keeps their marks up to date like those in its own
 * lists, whichever page the user changes them on. Render the marks with `useTitleFlags`.
 */
export function useRegisterPageTitles(shown?: TitleRecord | readonly TitleRecord[] | null): void {
  const page = useId();
  useEffect(() => {
    actionDispatch('REGISTER_PAGE_TITLES', { page, titles: [shown ?? []].flat() });
    return () => actionDispatch('UNREGISTER_PAGE_TITLES', { page });
  }, [page, shown]);
}

/** Does the same for titles that have no marks yet. */
export function usePageTitles(titles: readonly TitleRecord[]): TitleRecord[] {
  const marked = useMemo(() => markTitleFlags(titles), [titles]);
  useRegisterPageTitles(marked);
  return marked;
}
