import { useCallback, useEffect, useRef, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import type { HomeWidgetEntry } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { keepHomeWidgets, syncRequired } from '@/context-store/homeSync';
import { appStateRestored } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { launchScreen } from '@/platform/launchScreen';
import { connection, onConnectionChange } from '@/platform/network';
import { platformName } from '@/platform/platformName';
import { whenConnected } from '@/platform/whenConnected';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';
import { usePageParams } from '@/utils/appNavigation';

const OFFLINE = 'No connection';

/** There is no list, and none is on its way. */
function isListMissing(): boolean {
  const { data, loading } = contextStore.getState().home.widgets;
  return data.length === 0 && !loading;
}

async function askForList(): Promise<HomeWidgetEntry[]> {
  const { data: answer, syserror } = await corvidApi.getWidgetList({
    menu: 'Home',
    platform: platformName(),
  });
  if (!answer) throw syserror;
  const list = answer.data.result?.[0]?.active ?? [];
  if (list.length === 0) throw new Error('The list of widgets is empty');
  return list;
}

/** The server's list of widgets, as the device remembers it and as the server has it now. */
export function useHomeWidgets() {
  const { isFirst } = usePageParams<'HomeScreen'>();
  const widgets = useContextStore((state) => state.home.widgets.data);
  const isLoading = useContextStore((state) => state.home.widgets.loading);
  const [isWaiting, setIsWaiting] = useState(false);
  const [isOutOfDate, setIsOutOfDate] = useState(false);
  /** Why there is nothing to show. */
  const [error, setError] = useState<unknown>();
  const lastList = useRef(widgets);
  useEffect(() => {
    if (widgets.length > 0) lastList.current = widgets;
  }, [widgets]);

  const load = useCallback(async () => {
    // Somebody who has just chosen their languages goes on looking at what there is.
    if (!isFirst) actionDispatch('INITIATE_HOME_SCREEN_WIDGET_LIST');
    try {
      const list = await askForList();
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
      void keepHomeWidgets(list);
    } catch (failure) {
      if (lastList.current.length === 0) {
        setError(failure);
        actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE');
        // The next visit tries again.
        dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
        store.dispatch(setSyncSubscriptionScreen(true));
        return;
      }
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', lastList.current);
    }
    setError(undefined);
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
  }, [isFirst]);

  const refresh = useCallback(async () => {
    setIsWaiting(contextStore.getState().onboardUser.isNonOnboarded);
    const { data: answer } = await corvidApi.getSyncTriggerTime();
    const isStale = !!answer && (await syncRequired(answer.data.sync?.sync_triggered_at));
    if (answer) setTimeout(launchScreen.hide, 2000);
    await appStateRestored();
    if (isStale || isListMissing()) {
      setIsOutOfDate(true);
      void load();
    }
    setIsWaiting(false);
  }, [load]);

  const latest = useRef({ load, refresh });
  useEffect(() => {
    latest.current = { load, refresh };
  });

  useEffect(() => {
    const stopWaiting = whenConnected(() => void latest.current.refresh());
    if (connection().type === 'none')
      void appStateRestored().then(() => isListMissing() && setError(OFFLINE));
    return stopWaiting;
  }, []);

  // After a start without a connection the first look at the list is waiting for one anyway.
  const hasFailed = error !== undefined && error !== OFFLINE;
  useEffect(() => {
    if (!hasFailed) return;
    return onConnectionChange(({ type }) => {
      if (type !== 'none') void latest.current.load();
    });
  }, [hasFailed]);

  useFocusEffect(
    useCallback(() => {
      // Other pages ask for a new Home this way, for instance after a change of languages.
      const isAskedFor = getSync(store.getState()).homeSyncRequired;
      setIsOutOfDate(isAskedFor);
      const stopWaiting = isAskedFor && whenConnected(() => void latest.current.load());
      return () => {
        if (stopWaiting) stopWaiting();
        setIsOutOfDate(false);
      };
    }, []),
  );

  return { widgets, isLoading, isWaiting, isOutOfDate, error, load, refresh };
}
