import dayjs from 'dayjs';
import { rankingResponse } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getContentLanguages } from '@/context-store/contentLanguages';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { dispatchRequest } from '@/store/dispatchRequest';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

const DATE_KEY = 'todaysDate';
const LIST_KEY = 'trendingData';

/** Loads the trending titles into the store, from the device if it has today's list. Returns whether it succeeded. */
export async function loadTrending(): Promise<boolean> {
  const today = dayjs().format('YYYY-MM-DD');
  const savedTrending = await readSavedTrending(today).catch(fallbackTo(undefined));
  if (savedTrending) {
    store.dispatch({ type: 'FETCH_TRENDING_SEARCH_SUCCESS', payload: { data: savedTrending } });
    dispatchBoth('UPDATE_SEARCH_SYNC_STATUS', false);
    return true;
  }
  try {
    const response = await dispatchRequest('INITIATE_TRENDING_SEARCH', getTrendingParams());
    // Save the date only together with a list. Otherwise, yesterday's list would be used as today's.
    if (response.rank?.length)
      await saveOnDevice([
        [DATE_KEY, today],
        [LIST_KEY, JSON.stringify(response)],
      ]);
    return true;
  } catch (error) {
    logIfBug(error);
    return false;
  }
}

async function readSavedTrending(today: string) {
  const savedDate = await storage.get(DATE_KEY);
  const savedResponse = await storage.get(LIST_KEY);
  // A later date than today is accepted, because the user may have set the clock back.
  if (!savedDate || savedDate < today || !savedResponse) return undefined;
  const response = rankingResponse(JSON.parse(savedResponse));
  return response?.rank?.length ? response : undefined;
}

const getTrendingParams = () => ({
  module_name: 'Home',
  platform: platformName(),
  section: 'Trending',
  language: getContentLanguages(),
  limit: 25,
});
