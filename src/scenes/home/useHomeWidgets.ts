import { useEffect, useReducer, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { useWidgetReloads } from '@/components/widget/useWidgetReloads';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { restoreHome } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { useLoad } from '@/platform/useLoad';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { logIfBug } from '@/utils/caughtErrors';
import { useBecameTrueCount } from '@/utils/useBecameTrueCount';
import { checkIfOutOfDate, isReloadRequested, hasHomeWidgets, loadHomeWidgets } from './homeList';

/**
 * Returns Home's list of widgets: the one stored on the device, then the server's. Checks whether it is out of date at
 * the start, on a pull to refresh, and whenever the user returns to the app. The old list stays until a newer one
 * arrives.
 */
export function useHomeWidgets() {
  const widgets = useContextStore(({ home }) => home.widgets.data);
  const [isRestored, noteRestored] = useReducer(() => true, false);
  /** Another page has requested a new Home, such as after a change of languages, and no list has arrived since. */
  const isAwaited = useRef(isReloadRequested());
  useEffect(() => {
    // Restore it even offline, when nothing else loads.
    void restoreHome().then(noteRestored);
    // Widgets that mount now already reflect what has changed.
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
  }, []);
  const [pulls, refresh] = useReducer((count: number) => count + 1, 0);
  const isAsked = useSelector(isReloadRequested);
  const calls = useBecameTrueCount(useIsFocused() && isAsked) + useAppReturnCount() + pulls;
  const { loadCount, loadAnew } = useWidgetReloads(pulls);
  const failure = useRef<unknown>(undefined);
  const [isEmpty, setIsEmpty] = useState(false);

  const bringUpToDate = async () => {
    await restoreHome();
    if (isReloadRequested()) {
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
      isAwaited.current = true;
      loadAnew();
    }
    const isOld = isAwaited.current || (await checkIfOutOfDate());
    if (hasHomeWidgets() && !isOld) return isOld === false;
    const wasMissing = !hasHomeWidgets();
    try {
      const isThere = await loadHomeWidgets();
      setIsEmpty(!isThere);
      if (!isThere) return false;
    } catch (error) {
      logIfBug(error);
      failure.current = error;
      setIsEmpty(false);
      return false;
    }
    isAwaited.current = false;
    // With the first list, all widgets have only just mounted.
    if (wasMissing) dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
    return true;
  };
  const { state, tryAgain } = useLoad(bringUpToDate, calls);

  return {
    widgets,
    loadCount,
    isMissing: widgets.length === 0 && isRestored && state === 'missing',
    /** The server has sent an empty list. */
    isEmpty,
    failure: String(failure.current),
    tryAgain,
    refresh,
  };
}
