import { useEffect, useReducer, useRef } from 'react';
import { isHoursOld } from '@/context-store/homeSync';
import { listenerList } from '@/utils/listenerList';

// Home asks the server whether anything has changed. Each tab with widgets compares the answer with its own age.

const tabs = listenerList<[changedAt?: string]>();

/** Called when the server has answered Home, perhaps with the time of its last change. */
export const tellOfAnswer = tabs.tell;

/** Whether widgets that were loaded at this time must reload. */
export const areOutOfDate = (since: number, changedAt = ''): boolean =>
  isHoursOld(since) || Date.parse(changedAt) > since;

/**
 * Returns how often a tab's widgets have had to reload: because they were out of date, because of `loadAnew`, and for
 * each of the `wishes` that the tab counts itself.
 */
export function useWidgetAge(wishes: number) {
  const [ownCount, loadAnew] = useReducer((count: number) => count + 1, 0);
  const loadCount = wishes + ownCount;
  const since = useRef(0);
  useEffect(() => void (since.current = Date.now()), [loadCount]);
  useEffect(() => tabs.add((changedAt) => areOutOfDate(since.current, changedAt) && loadAnew()), []);
  return { loadCount, loadAnew };
}
