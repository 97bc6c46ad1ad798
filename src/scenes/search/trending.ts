import dayjs from 'dayjs';
import { rankingResponse } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getHomeLanguages } from '@/context-store/homeLanguages';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { dispatchRequest } from '@/store/dispatchRequest';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

const DAY_KEY = 'todaysDate';
const ANSWER_KEY = 'trendingData';

/**
 * Loads the trending titles into the store. Returns whether it succeeded. A response is cached for the rest of the day.
 */
export async function loadTrending(): Promise<boolean> {
  const today = dayjs().format('YYYY-MM-DD');
  const data = await readCachedTrending(today).catch(fallbackTo(undefined));
  if (data) {
    store.dispatch({ type: 'FETCH_TRENDING_SEARCH_SUCCESS', payload: { data } });
    dispatchBoth('UPDATE_SEARCH_SYNC_STATUS', false);
    return true;
  }
  try {
    const answer = await dispatchRequest('INITIATE_TRENDING_SEARCH', trendingParams());
    // Store the day only together with its list, or yesterday's list would count as today's.
    if (answer.rank?.length)
      await saveOnDevice([
        [DAY_KEY, today],
        [ANSWER_KEY, JSON.stringify(answer)],
      ]);
    return true;
  } catch (error) {
    logIfBug(error);
    return false;
  }
}

async function readCachedTrending(today: string) {
  const day = await storage.get(DAY_KEY);
  const text = await storage.get(ANSWER_KEY);
  // If the clock was set back, the stored day may be later than today.
  if (!day || day < today || !text) return undefined;
  const answer = rankingResponse(JSON.parse(text));
  return answer?.rank?.length ? answer : undefined;
}

const trendingParams = () => ({
  module_name: 'Home',
  platform: platformName(),
  section: 'Trending',
  language: getHomeLanguages(),
  limit: 25,
});
