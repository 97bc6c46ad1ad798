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
import { useReloadRequestCount } from '@/utils/useReloadRequestCount';
import { checkListAndReloadWidgets, isReloadRequested, hasHomeWidgets, loadHomeWidgetList } from './homeList';

/**
 * Returns Home's list of widgets: first the one saved on the device, then the server's. Checks for a new list at
 * startup, on a pull to refresh, when the user returns to the app, and when another page has requested a reload. The
 * old list stays until a new one arrives.
 */
export function useHomeWidgets() {
  const widgets = useContextStore(({ home }) => home.widgets.data);
  const [isRestoreDone, markRestoreDone] = useReducer(() => true, false);
  /** Whether another page has requested a reload, such as after a language change, and no list has arrived since. */
  const isListOutdated = useRef(isReloadRequested());
  useEffect(() => {
    // Show the saved list even if the phone is offline and nothing else loads.
    void restoreHome().then(markRestoreDone);
    // The widgets are about to load for the first time, so they don't need the requested reload.
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
  }, []);
  const [pullToRefreshCount, refresh] = useReducer((count: number) => count + 1, 0);
  const hasReloadRequest = useSelector(isReloadRequested);
  const listReloadKey =
    useReloadRequestCount(useIsFocused() && hasReloadRequest) + useAppReturnCount() + pullToRefreshCount;
  const { loadCount, reload: reloadWidgets } = useWidgetReloads(pullToRefreshCount);
  const lastError = useRef<unknown>(undefined);
  const [isServerListEmpty, setIsServerListEmpty] = useState(false);

  const updateWidgetList = async () => {
    await restoreHome();
    if (isReloadRequested()) {
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
      isListOutdated.current = true;
      reloadWidgets();
    }
    const listStatus = isListOutdated.current ? 'outdated' : await checkListAndReloadWidgets();
    // If the status is unknown, return false, so that `useLoad` checks it again.
    if (hasHomeWidgets() && listStatus !== 'outdated') return listStatus === 'upToDate';
    const isFirstList = !hasHomeWidgets();
    try {
      const hasNewWidgets = await loadHomeWidgetList();
      setIsServerListEmpty(!hasNewWidgets);
      if (!hasNewWidgets) return false;
    } catch (error) {
      logIfBug(error);
      lastError.current = error;
      setIsServerListEmpty(false);
      return false;
    }
    isListOutdated.current = false;
    // The widgets of the first list have just mounted, so they don't need a reload.
    if (isFirstList) dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
    return true;
  };
  const { status, tryAgain } = useLoad(updateWidgetList, listReloadKey);

  return {
    widgets,
    loadCount,
    /** Whether there is nothing to show, because loading failed or the server's list is empty. */
    isListUnavailable: widgets.length === 0 && isRestoreDone && status === 'failed',
    isServerListEmpty,
    failureReason: String(lastError.current),
    tryAgain,
    refresh,
  };
}
