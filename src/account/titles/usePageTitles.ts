import { useEffect, useId, useMemo } from 'react';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { markTitleFlags } from './markTitleFlags';

/**
 * Registers titles that only this page has, so that the store updates their flags like those in its own lists. Read
 * the flags with `useTitleFlags`.
 */
export function useRegisterPageTitles(titles?: TitleRecord | readonly TitleRecord[] | null): void {
  const pageId = useId();
  useEffect(() => {
    actionDispatch('REGISTER_PAGE_TITLES', { page: pageId, titles: [titles ?? []].flat() });
    return () => actionDispatch('UNREGISTER_PAGE_TITLES', { page: pageId });
  }, [pageId, titles]);
}

/** Adds the user's flags, such as `liked`, to the titles, and registers them. */
export function usePageTitles(titles: readonly TitleRecord[]): TitleRecord[] {
  const flaggedTitles = useMemo(() => markTitleFlags(titles), [titles]);
  useRegisterPageTitles(flaggedTitles);
  return flaggedTitles;
}
