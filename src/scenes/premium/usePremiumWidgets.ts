import { useState } from 'react';
import { useSelector } from 'react-redux';
import { currentClientId } from '@/account/currentUser';
import { API_APP_VERSION } from '@/api/appConfig';
import { pageInShape, plainRequest } from '@/api/plainRequest';
import { useWidgetAge } from '@/components/widget/widgetAge';
import { premiumWidgetList, type PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { otherwise } from '@/utils/caught';
import { newestAnswer } from '@/utils/newestAnswer';
import { randomId } from '@/utils/randomId';
import { useTurns } from '@/utils/useTurns';

async function askForWidgets(): Promise<PremiumWidgetEntry[]> {
  const request = plainRequest.get(`${config.APP_API_URL}v2.1/mobile/widget/list/`, {
    params: { platform: platformName(), menu: 'Subscription', randomId: randomId() },
    headers: {
      'Content-Type': 'application/json',
      client_id: currentClientId(),
      device_id: deviceInfo.uniqueId(),
      appVersion: API_APP_VERSION,
    },
  });
  const { result } = await pageInShape(premiumWidgetList, request);
  if (!result) throw new Error('The answer has no list of widgets');
  return result[0]?.active ?? [];
}

/** The list that the start has asked for, and the person it is for. */
let listOfStart: { clientId: string; list: Promise<PremiumWidgetEntry[]> } | undefined;

/** Asks for the widgets ahead of the tab, which is drawn only when the plans have come. */
export function askForWidgetsOfStart(): void {
  const list = askForWidgets();
  list.catch((_toldToTheTab) => (listOfStart = undefined));
  listOfStart = { clientId: currentClientId(), list };
}

/** The list of the start serves once, and nobody who has signed in since. */
function widgetList(): Promise<PremiumWidgetEntry[]> {
  const early = listOfStart;
  listOfStart = undefined;
  return early?.clientId === currentClientId() ? early.list : askForWidgets();
}

/** Answers whether there is anything on the list. Rejects when the server has not told. */
async function load(): Promise<boolean> {
  store.dispatch(setSyncSubscriptionScreen(false));
  const list = await newestAnswer('premium', widgetList());
  if (list.length > 0) actionDispatch('FETCH_CHANNELS_SECTIONS_SUCCESS', list);
  return list.length > 0;
}

/**
 * The server's list of widgets. Whoever changes the person's plans asks for a new one through the store. What there is
 * stays until that has come.
 */
export function usePremiumWidgets() {
  const widgets = useContextStore((state) => state.subscriptionSectionData.data);
  const isDue = useSelector((state: RootState) => state.premiumPageReducer.syncSubscriptionScreen);
  const { loadCount } = useWidgetAge(useTurns(isDue));
  const [isEmpty, setIsEmpty] = useState(false);
  const { state, tryAgain } = useLoad(async () => {
    const isThere = await load().catch(otherwise(undefined));
    setIsEmpty(isThere === false);
    return !!isThere;
  }, loadCount);
  const isMissing = widgets.length === 0 && state === 'missing';
  return { widgets, loadCount, isMissing, isEmpty, tryAgain };
}
