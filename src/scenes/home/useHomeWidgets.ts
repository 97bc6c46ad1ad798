import { useEffect, useReducer, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { syncRequired } from '@/context-store/homeSync';
import { restoreHome } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { useLoad } from '@/platform/useLoad';
import { useReturns } from '@/platform/useReturns';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { useTurns } from '@/utils/useTurns';
import { ageOfList, isAskedFor, isThere, loadList } from './homeList';

/**
 * The server's list of widgets, as the device remembers it and as the server has it now. Whether it is out of date is
 * asked at the start, on a pull and whenever somebody comes back to the app. What there is stays until a newer list has
 * come.
 */
export function useHomeWidgets() {
  const widgets = useContextStore(({ home }) => home.widgets.data);
  const [isRestored, noteRestored] = useReducer(() => true, false);
  // Also without a connection, when nothing else is asked for.
  useEffect(() => void restoreHome().then(noteRestored), []);
  const [pulls, refresh] = useReducer((count: number) => count + 1, 0);
  // Other pages ask for a new Home this way, for instance after a change of languages.
  const isAsked = useSelector(isAskedFor);
  const calls = useTurns(useIsFocused() && isAsked) + useReturns() + pulls;
  /** How often the widgets that are there have had to load anew. */
  const [loadCount, loadWidgetsAnew] = useReducer((count: number) => count + 1, 0);
  const isListDue = useRef(false);
  const failure = useRef<unknown>(undefined);
  const [isEmpty, setIsEmpty] = useState(false);

  const bringUpToDate = async () => {
    await restoreHome();
    // Somebody can choose other languages while the list is still on its way.
    if (!isListDue.current || isAskedFor()) {
      // The other tab with widgets is as old, unless another page has asked for a new Home.
      const isOnlyHome = isAskedFor() && !(await syncRequired());
      const age = await ageOfList();
      if (age !== 'old') return age === 'fresh';
      isListDue.current = true;
      // The widgets of a start have only just loaded.
      if (calls > 0) {
        loadWidgetsAnew();
        if (!isOnlyHome) store.dispatch(setSyncSubscriptionScreen(true));
      }
    }
    const wasMissing = !isThere();
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
    try {
      const isThere = await loadList();
      setIsEmpty(!isThere);
      if (!isThere) return false;
    } catch (error) {
      failure.current = error;
      setIsEmpty(false);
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
    isMissing: widgets.length === 0 && isRestored && state === 'missing',
    /** The server has answered, and there is nothing on its list. */
    isEmpty,
    failure: String(failure.current),
    tryAgain,
    refresh,
  };
}
