import { useEffect, useReducer, useRef } from 'react';
import { isHoursOld } from '@/context-store/homeSync';
import { listenerList } from '@/utils/listenerList';

// Home asks the server whether anything has changed. Whenever there is an answer, each tab with widgets compares its own.

const tabs = listenerList<[changedAt?: string]>();

/** The server has answered Home, maybe with the time of its last change. */
export const tellOfAnswer = tabs.tell;

/** Whether widgets that came at that time have to load anew. */
export const areOutOfDate = (since: number, changedAt = ''): boolean =>
  isHoursOld(since) || Date.parse(changedAt) > since;

/**
 * How often the widgets of a tab have had to load anew: when they were out of date, by `loadAnew`, and for each of the
 * `wishes` that the tab counts itself.
 */
export function useWidgetAge(wishes: number) {
  const [ownCount, loadAnew] = useReducer((count: number) => count + 1, 0);
  const loadCount = wishes + ownCount;
  const since = useRef(0);
  useEffect(() => void (since.current = Date.now()), [loadCount]);
  useEffect(() => tabs.add((changedAt) => areOutOfDate(since.current, changedAt) && loadAnew()), []);
  return { loadCount, loadAnew };
}
