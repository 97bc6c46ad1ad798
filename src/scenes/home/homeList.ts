import { corvidApi } from '@/api/corvidApi';
import { reloadOutdatedWidgets } from '@/components/widget/useWidgetReloads';
import type { HomeWidgetEntry } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { saveHomeWidgetList, syncRequired } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';

// Home's list of widgets: whether the current one is outdated, and how to load a new one.

export const hasHomeWidgets = () => contextStore.getState().home.widgets.data.length > 0;
export const isReloadRequested = () => getSync(store.getState()).homeSyncRequired;

/** Reloads outdated widgets, and returns whether the list of widgets itself is outdated. */
export async function checkListAndReloadWidgets(): Promise<'upToDate' | 'outdated' | 'unknown'> {
  const { data: response } = await corvidApi.getSyncTriggerTime();
  if (!response) return 'unknown';
  const changedAt = response.data.sync?.sync_triggered_at;
  reloadOutdatedWidgets(changedAt);
  return (await syncRequired(changedAt)) ? 'outdated' : 'upToDate';
}

/** Loads a new list. Returns whether it has any widgets. Rejects if the server sent no list. */
export async function loadHomeWidgetList(): Promise<boolean> {
  const { data: response, syserror } = await corvidApi.getWidgetList({
    menu: 'Home',
    platform: platformName(),
  });
  if (!response) throw syserror;
  reloadOutdatedWidgets();
  if (!response.data.result) throw new Error('The answer has no list of widgets');
  const list: HomeWidgetEntry[] = response.data.result[0]?.active ?? [];
  if (list.length === 0) return false;
  actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
  void saveHomeWidgetList(list);
  return true;
}
