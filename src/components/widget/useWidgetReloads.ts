import { useEffect, useReducer, useRef } from 'react';
import { isOutdated } from '@/context-store/homeSync';
import { createListenerList } from '@/utils/listenerList';

// Home asks the server whether anything has changed. Each tab with widgets compares the answer with its own age.

const reloadListeners = createListenerList<[changedAt?: string]>();

/** Called when the server has answered Home, perhaps with the time of its last change. */
export const reloadOutdatedWidgets = reloadListeners.notify;

/** Whether widgets that were loaded at this time must reload. */
export const areWidgetsOutdated = (since: number, changedAt = ''): boolean =>
  isOutdated(since) || Date.parse(changedAt) > since;

/**
 * Returns how often a tab's widgets have had to reload: because they were out of date, because of `loadAnew`, and for
 * each of the `wishes` that the tab counts itself.
 */
export function useWidgetReloads(wishes: number) {
  const [ownCount, loadAnew] = useReducer((count: number) => count + 1, 0);
  const loadCount = wishes + ownCount;
  const since = useRef(0);
  useEffect(() => void (since.current = Date.now()), [loadCount]);
  useEffect(
    () => reloadListeners.add((changedAt) => areWidgetsOutdated(since.current, changedAt) && loadAnew()),
    [],
  );
  return { loadCount, loadAnew };
}
