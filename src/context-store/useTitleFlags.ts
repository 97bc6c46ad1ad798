import { useMemo, useSyncExternalStore } from 'react';
import type { TitleRecord } from '@/constants/records';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

const FLAGS = ['liked', 'disliked', 'hidden', 'addedToWatchList'] as const;
type TitleFlags = Record<(typeof FLAGS)[number], boolean>;

function subscribeToBothStores(listener: () => void) {
  const unsubscribers = [contextStore.subscribe(listener), store.subscribe(listener)];
  return () => unsubscribers.forEach((unsubscribe) => unsubscribe());
}

export function useAllTitlesMatch(titles: readonly TitleRecord[], matches: (title: TitleRecord) => boolean) {
  const allMatch = () => titles.length > 0 && titles.every(matches);
  return useSyncExternalStore(subscribeToBothStores, allMatch, allMatch);
}

export function useVisibleTitles<Title extends TitleRecord>(titles: Title[]): Title[] {
  const getHiddenFlags = () => titles.map((title) => (title?.hidden ? '1' : '0')).join('');
  const hiddenFlags = useSyncExternalStore(subscribeToBothStores, getHiddenFlags, getHiddenFlags);
  return useMemo(
    () => (hiddenFlags.includes('1') ? titles.filter((_title, index) => hiddenFlags[index] === '0') : titles),
    [titles, hiddenFlags],
  );
}

/**
 * Returns whether the user has liked, disliked or hidden a title, or added it to the watchlist. Title actions change
 * the record itself, so comparing lists or props doesn't detect them. This compares the flags, so only the cards of
 * that title re-render.
 */
export function useTitleFlags(title: TitleRecord): TitleFlags {
  const getFlags = () => FLAGS.map((flag) => (title[flag] ? '1' : '0')).join('');
  const flags = useSyncExternalStore(subscribeToBothStores, getFlags, getFlags);
  return useMemo(
    () => Object.fromEntries(FLAGS.map((flag, index) => [flag, flags[index] === '1'])) as TitleFlags,
    [flags],
  );
}
