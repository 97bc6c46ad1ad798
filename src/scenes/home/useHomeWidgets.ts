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
import { connection } from '@/platform/network';
import { platformName } from '@/platform/platformName';
import { whenConnected } from '@/platform/whenConnected';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';
import { usePageParams } from '@/utils/appNavigation';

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
  /** How often the list has been loaded. Rows that stay on the screen load anew with it. */
  const [loadCount, setLoadCount] = useState(0);
  const loads = useRef({ begun: 0, running: 0 }).current;
  /** Why there is nothing to show. */
  const [error, setError] = useState<unknown>();
  const lastList = useRef(widgets);
  useEffect(() => {
    if (widgets.length > 0) lastList.current = widgets;
  }, [widgets]);

  const load = useCallback(async () => {
    loads.begun += 1;
    loads.running += 1;
    setLoadCount(loads.begun);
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
    } finally {
      loads.running -= 1;
    }
    setError(undefined);
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
  }, [isFirst, loads]);

  const refresh = useCallback(async () => {
    setIsWaiting(contextStore.getState().onboardUser.isNonOnboarded);
    const { begun } = loads;
    const { data: answer } = await corvidApi.getSyncTriggerTime();
    const isStale = !!answer && (await syncRequired(answer.data.sync?.sync_triggered_at));
    if (answer) setTimeout(launchScreen.hide, 2000);
    await appStateRestored();
    // Somebody may have come to the tab meanwhile, and the list with them.
    if (loads.begun === begun && (isStale || isListMissing())) void load();
    setIsWaiting(false);
  }, [load, loads]);

  const latest = useRef({ load, refresh });
  useEffect(() => {
    latest.current = { load, refresh };
  });

  useEffect(() => {
    const stopWaiting = whenConnected(() => void latest.current.refresh());
    // The error view that follows loads again when there is a connection.
    if (connection().type === 'none')
      void appStateRestored().then(() => {
        if (isListMissing()) void latest.current.load();
      });
    return stopWaiting;
  }, []);

  useFocusEffect(
    useCallback(() => {
      // Other pages ask for a new Home this way, for instance after a change of languages.
      if (!getSync(store.getState()).homeSyncRequired || loads.running > 0) return;
      return whenConnected(() => void latest.current.load());
    }, [loads]),
  );

  return { widgets, isLoading, isWaiting, loadCount, error, load, refresh };
}
