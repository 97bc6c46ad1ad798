import { useEffect, useReducer, useRef } from 'react';
import { isOutdated } from '@/context-store/homeSync';
import { createListenerList } from '@/utils/listenerList';

// Home asks the server when its content last changed. Each tab with widgets then checks whether its own are older.

const reloadListeners = createListenerList<[changedAt?: string]>();

/** Home calls this after the server has responded, with the time of the last change if there is one. */
export const reloadOutdatedWidgets = reloadListeners.notify;

/** Whether widgets that were loaded at this time must reload. */
export const areWidgetsOutdated = (loadedAt: number, changedAt = ''): boolean =>
  isOutdated(loadedAt) || Date.parse(changedAt) > loadedAt;

/**
 * Counts the reloads of a tab's widgets: when they were outdated, when `reload` was called, and the
 * `tabReloadCount` that the tab counts itself.
 */
export function useWidgetReloads(tabReloadCount: number) {
  const [ownReloadCount, reload] = useReducer((count: number) => count + 1, 0);
  const loadCount = tabReloadCount + ownReloadCount;
  const loadedAt = useRef(0);
  useEffect(() => void (loadedAt.current = Date.now()), [loadCount]);
  useEffect(
    () => reloadListeners.add((changedAt) => areWidgetsOutdated(loadedAt.current, changedAt) && reload()),
    [],
  );
  return { loadCount, reload };
}
