import { corvidApi } from '@/api/corvidApi';
import type { HomeWidgetEntry } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { keepHomeWidgets, syncRequired } from '@/context-store/homeSync';
import { platformName } from '@/platform/platformName';
import { getSync } from '@/store/selectors';
import { store } from '@/store/store';

// The server's list of what stands on Home, from top to bottom: how old the one on the screen is, and a newer one.

type Signs = {
  isThere: boolean;
  /** Another page wants a new Home, for instance after a change of languages. */
  isAskedFor: boolean;
  /** By the server's clock. Nothing when that could not be asked. */
  isOutOfDate?: boolean;
};
type ListAge = 'fresh' | 'old' | 'unknown';

function listAge({ isThere, isAskedFor, isOutOfDate }: Signs): ListAge {
  if (isAskedFor || !isThere) return 'old';
  if (isOutOfDate === undefined) return 'unknown';
  return isOutOfDate ? 'old' : 'fresh';
}

export const isThere = () => contextStore.getState().home.widgets.data.length > 0;
export const isAskedFor = () => getSync(store.getState()).homeSyncRequired;

async function isOutOfDate(): Promise<boolean | undefined> {
  const { data: answer } = await corvidApi.getSyncTriggerTime();
  return answer && syncRequired(answer.data.sync?.sync_triggered_at);
}

export async function ageOfList(): Promise<ListAge> {
  const isAsked = isAskedFor();
  const signs = { isAskedFor: isAsked, isOutOfDate: isAsked || (await isOutOfDate()) };
  return listAge({ ...signs, isThere: isThere() });
}

/** Brings a new list, and answers whether there is anything on it. Rejects when the server has not told. */
export async function loadList(): Promise<boolean> {
  const { data: answer, syserror } = await corvidApi.getWidgetList({
    menu: 'Home',
    platform: platformName(),
  });
  if (!answer) throw syserror;
  if (!answer.data.result) throw new Error('The answer has no list of widgets');
  const list: HomeWidgetEntry[] = answer.data.result[0]?.active ?? [];
  if (list.length === 0) return false;
  actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', list);
  void keepHomeWidgets(list);
  return true;
}
