import { useReducer, useRef } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { corvidApi } from '@/api/corvidApi';
import type { HomeWidgetEntry } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { keepHomeWidgets, syncRequired } from '@/context-store/homeSync';
import { appStateRestored } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { useReturns } from '@/platform/useReturns';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';
import { useTurns } from '@/utils/useTurns';

const isAskedFor = (state: RootState): boolean => getSync(state).homeSyncRequired;
const isMissing = () => contextStore.getState().home.widgets.data.length === 0;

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

/** Nothing when the server does not say. */
async function isOutOfDate(): Promise<boolean | undefined> {
  const { data: answer } = await corvidApi.getSyncTriggerTime();
  return isMissing() || (answer && syncRequired(answer.data.sync?.sync_triggered_at));
}

/**
 * The server's list of widgets, as the device remembers it and as the server has it now. Whether it is out of date is
 * asked at the start, on a pull and whenever somebody comes back to the app. What there is stays until a newer list has
 * come.
 */
export function useHomeWidgets() {
  const widgets = useContextStore(({ home }) => home.widgets.data);
  const isRestored = useContextStore(({ onboardUser }) => onboardUser.isAppStateRetrived);
  const [pulls, refresh] = useReducer((count: number) => count + 1, 0);
  // Other pages ask for a new Home this way, for instance after a change of languages.
  const isAsked = useSelector(isAskedFor);
  const calls = useTurns(useIsFocused() && isAsked) + useReturns() + pulls;
  /** How often the widgets that are there have had to load anew. */
  const [loadCount, loadWidgetsAnew] = useReducer((count: number) => count + 1, 0);
  const isListDue = useRef(false);
  const failure = useRef<unknown>(undefined);

  const bringUpToDate = async () => {
    await appStateRestored();
    const isHoursOld = await syncRequired();
    const isAskedNow = isAskedFor(store.getState());
    // Somebody can choose other languages while the list is still on its way.
    if (!isListDue.current || isAskedNow) {
      const isOld = isAskedNow || (await isOutOfDate());
      if (!isOld) return isOld === false;
      isListDue.current = true;
      // The widgets of a start have only just loaded.
      if (calls > 0) loadWidgetsAnew();
      // The other tab with widgets is as old, unless another page has asked for a new Home.
      if (calls > 0 && (!isAskedNow || isHoursOld)) store.dispatch(setSyncSubscriptionScreen(true));
    }
    const wasMissing = isMissing();
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
    try {
      const list = await askForList();
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
      void keepHomeWidgets(list);
    } catch (error) {
      failure.current = error;
      return false;
    }
    isListDue.current = false;
    // Widgets that are drawn only now know already what has changed meanwhile.
    if (wasMissing) dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
    return true;
  };
  const { state, tryAgain } = useLoad(bringUpToDate, calls);

  return {
    widgets,
    loadCount,
    /** Why there is nothing to show. */
    error: widgets.length === 0 && isRestored && state === 'missing' ? String(failure.current) : undefined,
    tryAgain,
    refresh,
  };
}
