import { useEffect, useReducer, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { useWidgetAge } from '@/components/widget/widgetAge';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { restoreHome } from '@/context-store/restoreAppState';
import { useContextStore } from '@/context-store/StoreProvider';
import { useLoad } from '@/platform/useLoad';
import { useReturns } from '@/platform/useReturns';
import { noteCaught } from '@/utils/caught';
import { useTurns } from '@/utils/useTurns';
import { askIfOutOfDate, isAskedFor, isThere, loadList } from './homeList';

/**
 * The server's list of widgets, as the device remembers it and as the server has it now. Whether it is out of date is
 * asked at the start, on a pull and whenever somebody comes back to the app. What there is stays until a newer list has
 * come.
 */
export function useHomeWidgets() {
  const widgets = useContextStore(({ home }) => home.widgets.data);
  const [isRestored, noteRestored] = useReducer(() => true, false);
  /** Another page has asked for a new Home, for instance after a change of languages, and no list has come since. */
  const isAwaited = useRef(isAskedFor());
  useEffect(() => {
    // Also without a connection, when nothing else is asked for.
    void restoreHome().then(noteRestored);
    // Widgets that are drawn only now know already what has changed.
    dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
  }, []);
  const [pulls, refresh] = useReducer((count: number) => count + 1, 0);
  const isAsked = useSelector(isAskedFor);
  const calls = useTurns(useIsFocused() && isAsked) + useReturns() + pulls;
  const { loadCount, loadAnew } = useWidgetAge(pulls);
  const failure = useRef<unknown>(undefined);
  const [isEmpty, setIsEmpty] = useState(false);

  const bringUpToDate = async () => {
    await restoreHome();
    if (isAskedFor()) {
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
      isAwaited.current = true;
      loadAnew();
    }
    const isOld = isAwaited.current || (await askIfOutOfDate());
    if (isThere() && !isOld) return isOld === false;
    const wasMissing = !isThere();
    try {
      const isThere = await loadList();
      setIsEmpty(!isThere);
      if (!isThere) return false;
    } catch (error) {
      noteCaught(error);
      failure.current = error;
      setIsEmpty(false);
      return false;
    }
    isAwaited.current = false;
    // With the first list, all widgets have only just been drawn.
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
