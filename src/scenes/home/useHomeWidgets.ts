import { useCallback, useEffect, useRef, useState } from 'react';
import { useFocusEffect, useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { storeData, storeLastSyncedTime, syncRequired, syncTime } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { launchScreen } from '@/platform/launchScreen';
import { platformName } from '@/platform/platformName';
import { whenConnected } from '@/platform/whenConnected';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';

/** The server's list of widgets, as the device remembers it and as the server has it now. */
export function useHomeWidgets() {
  const { isFirst } = (useRoute().params ?? {}) as { isFirst?: boolean };
  const { data: widgets, loading: isLoading } = useContextStore((state) => state.home.widgets);
  const [isWaiting, setIsWaiting] = useState(false);
  const [isOutOfDate, setIsOutOfDate] = useState(false);
  const [error, setError] = useState<unknown>();

  const load = useCallback(async () => {
    // Somebody who has just chosen their languages goes on looking at what there is.
    if (!isFirst) actionDispatch('INITIATE_HOME_SCREEN_WIDGET_LIST');
    const { data: answer } = await corvidApi.getWidgetList({ menu: 'Home', platform: platformName() });
    if (!answer?.data) {
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE');
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
      return;
    }
    try {
      void storeLastSyncedTime(syncTime());
      const { result } = answer.data;
      const list = (result?.length && result[0].active) || [];
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
      void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS, list);
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', false);
      setError(undefined);
    } catch (failure) {
      setError(failure);
      actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE');
      dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
      store.dispatch(setSyncSubscriptionScreen(true));
    }
  }, [isFirst]);

  const refresh = useCallback(async () => {
    setIsWaiting(contextStore.getState().onboardUser.isNonOnboarded);
    const { data: answer } = await corvidApi.getSyncTriggerTime();
    if (answer?.data) {
      const isRequired = await syncRequired(answer.data.sync?.sync_triggered_at);
      setTimeout(launchScreen.hide, 2000);
      if (isRequired) {
        setIsOutOfDate(true);
        void load();
      }
    }
    setIsWaiting(false);
  }, [load]);

  const latest = useRef({ load, refresh });
  useEffect(() => {
    latest.current = { load, refresh };
  });

  useEffect(() => whenConnected(() => void latest.current.refresh()), []);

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
