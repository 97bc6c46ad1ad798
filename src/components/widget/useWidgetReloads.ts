import { useEffect, useReducer, useRef } from 'react';
import { isPastMaxAge } from '@/context-store/homeSync';
import { createListenerList } from '@/utils/listenerList';

// Home asks the server when the content last changed. Each tab then checks whether its widgets are older than that.

const reloadListeners = createListenerList<[changedAt?: string]>();

/** Home calls this after each response, with the time of the last change if the response contains it. */
export const reloadOutdatedWidgets = reloadListeners.notify;

/** Whether widgets that were loaded at this time must reload. */
export const areWidgetsOutdated = (loadedAt: number, changedAt = ''): boolean =>
  isPastMaxAge(loadedAt) || Date.parse(changedAt) > loadedAt;

/**
 * Returns a `loadCount` that increases each time the tab's widgets must reload: when they are outdated, when `reload`
 * is called, or when the tab increases `tabReloadCount`.
 */
export function useWidgetReloads(tabReloadCount: number) {
  const [extraReloadCount, reload] = useReducer((count: number) => count + 1, 0);
  const loadCount = tabReloadCount + extraReloadCount;
  const loadedAt = useRef(0);
  useEffect(() => void (loadedAt.current = Date.now()), [loadCount]);
  useEffect(
    () => reloadListeners.add((changedAt) => areWidgetsOutdated(loadedAt.current, changedAt) && reload()),
    [],
  );
  return { loadCount, reload };
}
