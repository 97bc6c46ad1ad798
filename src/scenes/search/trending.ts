import dayjs from 'dayjs';
import { rankingResponse } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { askStore } from '@/store/askStore';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { commaSeparatedValues } from '@/utils/values';

const DAY_KEY = 'todaysDate';
const ANSWER_KEY = 'trendingData';

/** Puts the trending titles into the store. The answer of a day serves until the next one. */
export async function loadTrending(): Promise<void> {
  const today = dayjs().format('YYYY-MM-DD');
  const data = await keptSince(today).catch(() => undefined);
  if (data) {
    store.dispatch({ type: 'FETCH_TRENDING_SEARCH_SUCCESS', payload: { data } });
    dispatchBoth('UPDATE_SEARCH_SYNC_STATUS', false);
    return;
  }
  try {
    await storage.set(DAY_KEY, today);
    const answer = await askStore('INITIATE_TRENDING_SEARCH', trendingParams());
    if (answer.rank?.length) await storage.set(ANSWER_KEY, JSON.stringify(answer));
  } catch {
    // The next visit asks again.
  }
}

async function keptSince(today: string) {
  const day = await storage.get(DAY_KEY);
  const text = await storage.get(ANSWER_KEY);
  // A clock that was set back leaves a later day behind.
  if (!day || day < today || !text) return undefined;
  const answer = rankingResponse(JSON.parse(text));
  return answer?.rank?.length ? answer : undefined;
}

function trendingParams() {
  const { data, selectedLanguages } = getOnboardingData(store.getState()).languages;
  const { isNonOnboarded } = contextStore.getState().onboardUser;
  return {
    module_name: 'Home',
    platform: platformName(),
    section: 'Trending',
    language: commaSeparatedValues(isNonOnboarded ? data : selectedLanguages, 'language'),
    limit: 25,
  };
}
