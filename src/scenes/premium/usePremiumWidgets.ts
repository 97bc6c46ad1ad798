import { useCallback, useEffect } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { currentClientId } from '@/account/currentUser';
import { API_APP_VERSION } from '@/api/appConfig';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { premiumWidgetList, type PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { whenConnected } from '@/platform/whenConnected';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { randomId } from '@/utils/randomId';

async function askForWidgets(): Promise<PremiumWidgetEntry[]> {
  const answer = await plainRequest.get(`${config.APP_API_URL}v2.1/mobile/widget/list/`, {
    params: { platform: platformName(), menu: 'Subscription', randomId: randomId() },
    headers: {
      'Content-Type': 'application/json',
      client_id: currentClientId(),
      device_id: deviceInfo.uniqueId(),
      appVersion: API_APP_VERSION,
    },
  });
  return bodyInShape(premiumWidgetList, answer).result?.[0]?.active ?? [];
}

/** The list that the start has asked for, and the person it is for. */
let listOfStart: { clientId: string; list: Promise<PremiumWidgetEntry[]> } | undefined;

/** Asks for the widgets ahead of the tab, which is drawn only when the plans have come. */
export function askForWidgetsOfStart(): void {
  const list = askForWidgets();
  list.catch(() => (listOfStart = undefined));
  listOfStart = { clientId: currentClientId(), list };
}

/** The list of the start serves once, and nobody who has signed in since. */
function widgetList(): Promise<PremiumWidgetEntry[]> {
  const early = listOfStart;
  listOfStart = undefined;
  return early?.clientId === currentClientId() ? early.list : askForWidgets();
}

const isAskedFor = () => store.getState().premiumPageReducer.syncSubscriptionScreen;
const isMissing = () => contextStore.getState().subscriptionSectionData.data.length === 0;
/** How many requests are on their way. Only the last of them can tell that there is no list. */
let openRequests = 0;

async function load(): Promise<void> {
  actionDispatch('INITIAL_CHANNELS_SECTIONS');
  store.dispatch(setSyncSubscriptionScreen(false));
  openRequests += 1;
  const list = await widgetList().catch(() => []);
  openRequests -= 1;
  if (list.length > 0) actionDispatch('FETCH_CHANNELS_SECTIONS_SUCCESS', list);
  else if (isMissing() && openRequests === 0) actionDispatch('FETCH_CHANNELS_SECTIONS_FAILURE');
}

/** The server's list of widgets. Whoever changes the person's plans asks for a new one through the store. */
export function usePremiumWidgets() {
  const { data: widgets, loading, hasFailed } = useContextStore((state) => state.subscriptionSectionData);
  const isDue = useSelector((state: RootState) => state.premiumPageReducer.syncSubscriptionScreen);

  useEffect(() => {
    if (!isDue) return;
    // What is there stays until a new list can be had. Without anything, the tab has to say what is wrong.
    if (!isMissing()) return whenConnected(() => void (isAskedFor() && load()));
    void load();
  }, [isDue]);

  useFocusEffect(
    useCallback(() => whenConnected(() => void (isMissing() && openRequests === 0 && load())), []),
  );

  return { widgets, isLoading: loading, hasFailed, load };
}
