import { corvidApi } from '@/api/corvidApi';
import { isUnreadable } from '@/api/httpClients';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { saveHomeWidgetList, syncRequired } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';

/** Preloads Home's list of widgets, so that the user doesn't have to wait for it. */
export async function preloadHomeList(): Promise<void> {
  const { data: response } = await corvidApi.getSyncTriggerTime();
  if (!response?.data.sync) return;
  // If the saved list is outdated, the new one is requested twice, and the response that arrives last wins.
  if (await syncRequired(response.data.sync.sync_triggered_at)) void loadWidgetList();
  void loadWidgetList();
}

async function loadWidgetList(): Promise<void> {
  actionDispatch('INITIATE_HOME_SCREEN_WIDGET_LIST');
  const result = await corvidApi.getWidgetList({ menu: 'Home', platform: platformName() });
  const { data: response } = result;
  if (response) {
    const list = response.data.result?.[0]?.active ?? [];
    actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
    void saveHomeWidgetList(list);
  } else {
    actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_FAILURE');
  }
  // After an unreadable response, Home requests the list again.
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', isUnreadable(result));
}
