import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getCurrentClientId } from '@/account/currentUser';
import { API_APP_VERSION } from '@/api/appConfig';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { useWidgetReloads } from '@/components/widget/useWidgetReloads';
import { premiumWidgetsResponse, type PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { getLatestResponse } from '@/utils/getLatestResponse';
import { randomId } from '@/utils/randomId';
import { useReloadRequestCount } from '@/utils/useReloadRequestCount';

async function fetchWidgets(): Promise<PremiumWidgetEntry[]> {
  const request = httpRequest.get(`${config.APP_API_URL}v2.1/mobile/widget/list/`, {
    params: { platform: platformName(), menu: 'Subscription', randomId: randomId() },
    headers: {
      'Content-Type': 'application/json',
      client_id: getCurrentClientId(),
      device_id: deviceInfo.uniqueId(),
      appVersion: API_APP_VERSION,
    },
  });
  const { result } = await getBodyOrThrow(premiumWidgetsResponse, request);
  if (!result) throw new Error('The response has no list of widgets');
  return result[0]?.active ?? [];
}

/** The list requested at startup, and the client ID it was requested for. */
let prefetchedWidgets: { clientId: string; list: Promise<PremiumWidgetEntry[]> } | undefined;

/** Fetches the widgets at startup, while the splash screen is still waiting for the user's plans. */
export function prefetchPremiumWidgets(): void {
  const list = fetchWidgets();
  list.catch((_handledByTab) => (prefetchedWidgets = undefined));
  prefetchedWidgets = { clientId: getCurrentClientId(), list };
}

/** Returns the prefetched list the first time, if the user is still the same. Otherwise, fetches a new one. */
function fetchWidgetsUnlessPrefetched(): Promise<PremiumWidgetEntry[]> {
  const prefetched = prefetchedWidgets;
  prefetchedWidgets = undefined;
  return prefetched?.clientId === getCurrentClientId() ? prefetched.list : fetchWidgets();
}

/** Loads the widgets into the store, and returns whether there are any. Rejects if they can't be loaded. */
async function loadWidgets(): Promise<boolean> {
  store.dispatch(setSyncSubscriptionScreen(false));
  const list = await getLatestResponse('premium', fetchWidgetsUnlessPrefetched());
  if (list.length > 0) actionDispatch('FETCH_CHANNELS_SECTIONS_SUCCESS', list);
  return list.length > 0;
}

/**
 * Loads the server's list of widgets. Dispatch `setSyncSubscriptionScreen(true)` to reload it, for example when the
 * user's plans have changed. The old widgets stay until the new ones arrive.
 */
export function usePremiumWidgets() {
  const widgets = useContextStore((state) => state.subscriptionSectionData.data);
  const isReloadRequested = useSelector(
    (state: RootState) => state.premiumPageReducer.syncSubscriptionScreen,
  );
  const { loadCount } = useWidgetReloads(useReloadRequestCount(isReloadRequested));
  const [isServerListEmpty, setIsServerListEmpty] = useState(false);
  const { status, tryAgain } = useLoad(async () => {
    const hasWidgets = await loadWidgets().catch(fallbackTo(undefined));
    setIsServerListEmpty(hasWidgets === false);
    return !!hasWidgets;
  }, loadCount);
  const getStatus = () => {
    if (widgets.length > 0) return 'loaded';
    if (status !== 'failed') return 'loading';
    return isServerListEmpty ? 'empty' : 'failed';
  };
  return { status: getStatus(), widgets, loadCount, tryAgain };
}
