import { useMemo, useSyncExternalStore } from 'react';
import type { TitleRecord } from '@/constants/records';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

const FLAGS = ['liked', 'disliked', 'hidden', 'addedToWatchList'] as const;
type TitleFlags = Record<(typeof FLAGS)[number], boolean>;

function subscribeToReactions(listener: () => void) {
  const stops = [contextStore.subscribe(listener), store.subscribe(listener)];
  return () => stops.forEach((stop) => stop());
}

/** Whether reactions have marked every title in a list. False for an empty list. */
export function useAreAllMarked(titles: readonly TitleRecord[], isMarked: (title: TitleRecord) => boolean) {
  const areMarked = () => titles.length > 0 && titles.every(isMarked);
  return useSyncExternalStore(subscribeToReactions, areMarked, areMarked);
}

/** The titles of a row that the user hasn't hidden. */
export function useVisibleTitles<Title extends TitleRecord>(titles: Title[]): Title[] {
  const marks = () => titles.map((title) => (title?.hidden ? '1' : '0')).join('');
  const now = useSyncExternalStore(subscribeToReactions, marks, marks);
  return useMemo(
    () => (now.includes('1') ? titles.filter((_title, place) => now[place] === '0') : titles),
    [titles, now],
  );
}

/**
 * What the user has done with a title. Reactions mark the record itself, so comparing lists or props wouldn't notice.
 * This compares the marks, so that only the cards of that title re-render.
 */
export function useTitleFlags(title: TitleRecord): TitleFlags {
  const marks = () => FLAGS.map((flag) => (title[flag] ? '1' : '0')).join('');
  const now = useSyncExternalStore(subscribeToReactions, marks, marks);
  return useMemo(
    () => Object.fromEntries(FLAGS.map((flag, place) => [flag, now[place] === '1'])) as TitleFlags,
    [now],
  );
}
