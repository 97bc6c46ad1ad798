import { useMemo, useSyncExternalStore } from 'react';
import type { TitleRecord } from '@/constants/records';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

const FLAGS = ['liked', 'disliked', 'hidden', 'addedToWatchList'] as const;
type TitleFlags = Record<(typeof FLAGS)[number], boolean>;

function onReaction(listener: () => void) {
  const stops = [contextStore.subscribe(listener), store.subscribe(listener)];
  return () => stops.forEach((stop) => stop());
}

/** Whether reactions have marked every title of a list. There is nothing to mark in an empty one. */
export function useAreAllMarked(titles: readonly TitleRecord[], isMarked: (title: TitleRecord) => boolean) {
  const areMarked = () => titles.length > 0 && titles.every(isMarked);
  return useSyncExternalStore(onReaction, areMarked, areMarked);
}

/** The titles of a row that the person has not hidden. */
export function useShownTitles<Title extends TitleRecord>(titles: Title[]): Title[] {
  const marks = () => titles.map((title) => (title?.hidden ? '1' : '0')).join('');
  const now = useSyncExternalStore(onReaction, marks, marks);
  return useMemo(
    () => (now.includes('1') ? titles.filter((_title, place) => now[place] === '0') : titles),
    [titles, now],
  );
}

/**
 * What the person has done with a title. Reactions mark the record itself, which no comparison of lists or props
 * would notice; here the marks are compared, so that just the cards of that title draw again.
 */
export function useTitleFlags(title: TitleRecord): TitleFlags {
  const marks = () => FLAGS.map((flag) => (title[flag] ? '1' : '0')).join('');
  const now = useSyncExternalStore(onReaction, marks, marks);
  return useMemo(
    () => Object.fromEntries(FLAGS.map((flag, place) => [flag, now[place] === '1'])) as TitleFlags,
    [now],
  );
}
