import { useState } from 'react';
import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';

const NO_TITLES: TitleRecord[] = [];

const titlesIn = (key: string) =>
  (contextStore.getState().home.widgets.sections[key]?.data as TitleRecord[] | undefined) ?? NO_TITLES;

/**
 * A row's titles. While new ones are on their way the row goes on showing those it had, be it from the last start;
 * `keepTitles` has to be called before the request empties them.
 */
export function useSectionSlot(key: string) {
  const slot = useContextStore((state) => state.home.widgets.sections[key]);
  const [kept, setKept] = useState(NO_TITLES);
  const titles = slot?.loading ? kept : ((slot?.data as TitleRecord[] | undefined) ?? NO_TITLES);
  return {
    titles,
    keepTitles: () => setKept((before) => (titlesIn(key).length ? titlesIn(key) : before)),
  };
}
