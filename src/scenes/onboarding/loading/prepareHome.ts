import { signedInUserId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { corvidApi } from '@/api/corvidApi';
import { isUnreadable } from '@/api/httpClients';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { saveHomeWidgets, syncRequired } from '@/context-store/homeSync';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { saveOnDevice } from '@/store/saveOnDevice';

/** Preloads Home's list of widgets, so that it is there when the user arrives. */
export async function prepareHome(): Promise<void> {
  const { data: answer } = await corvidApi.getSyncTriggerTime();
  if (!answer?.data.sync) return;
  // An outdated list is requested twice, and the later answer stays.
  if (await syncRequired(answer.data.sync.sync_triggered_at)) void loadWidgets();
  void loadWidgets();
}

async function loadWidgets(): Promise<void> {
  actionDispatch('INITIATE_HOME_SCREEN_WIDGET_LIST');
  const result = await corvidApi.getWidgetList({ menu: 'Home', platform: platformName() });
  const { data: answer } = result;
  if (answer) {
    const list = answer.data.result?.[0]?.active ?? [];
    actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
    void saveHomeWidgets(list);
  } else {
    actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE');
  }
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', isUnreadable(result));
}

/** Checks whether the server has any preferences of the user or, for guests, of this phone. */
export async function checkOnboarding(): Promise<void> {
  const userId = signedInUserId();
  const request = userId
    ? corvidApi.getUserOnboardingPreferences(userId)
    : corvidApi.getUserOnboardingPreferencesForNonLoggedIn(deviceInfo.uniqueId());
  const answer = (await unlessUserChanged(request))?.data;
  if (!answer) return;
  const isKnown = !!answer.data.data?.length;
  void saveOnDevice([['ISONBOARDED', String(isKnown)]]);
  actionDispatch('ONBOARDED_CHECK', isKnown);
}
