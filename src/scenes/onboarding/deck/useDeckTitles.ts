import { useCallback, useLayoutEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import { isUnreadable } from '@/api/httpClients';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { platformName } from '@/platform/platformName';
import { loadWithRetry } from '@/platform/retry';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { createRunTracker } from '@/utils/runTracker';
import { getDeckTitles } from './deckTitles';

/** The next page is requested this many titles before the end. */
const PRELOAD_DISTANCE = 10;

/** "unread" is an answer that the app can't read. "unanswered" is any other failure. */
type Failure = 'unread' | 'unanswered';

const getDeck = () => getOnboardingData(store.getState()).onboardingMovies;

const visits = createRunTracker();

async function fetchDeckPage(page?: number) {
  const result = await corvidApi.getOnboardingMovies({
    limit: 25,
    module_name: 'Onboarding',
    platform: platformName(),
    section: 'Movies & Shows',
    language: getPreferredLanguages(getOnboardingData(store.getState()).languages.selectedLanguages),
    page,
  });
  const { data: answer } = result;
  const loaded = answer && { data: getDeckTitles(answer.data), response: answer.data };
  const failure: Failure = isUnreadable(result) ? 'unread' : 'unanswered';
  return { loaded, failure };
}

async function loadFirstPage(): Promise<Failure | undefined> {
  const isNewest = visits.begin();
  dispatchBoth('INITIATE_FETCH_ONBOARDING_MOVIES');
  const { loaded, failure } = await fetchDeckPage();
  if (!isNewest()) return undefined;
  if (loaded) dispatchBoth('FETCH_ONBOARDING_MOVIES_SUCCESS', loaded);
  else dispatchBoth('FETCH_ONBOARDING_MOVIES_FAILURE', []);
  return loaded ? undefined : failure;
}

/** If the page doesn't arrive in time, the deck just ends earlier. */
function loadNextPage(page: number): void {
  const isNewest = visits.current();
  const load = async () => {
    const { loaded } = await fetchDeckPage(page);
    if (loaded && isNewest()) dispatchBoth('FETCH_MORE_ONBOARDING_MOVIES_SUCCESS', loaded);
    return !!loaded;
  };
  void loadWithRetry(load, isNewest);
}

/** Returns new titles from the server or, with `isSettings`, those of this run that aren't rated yet. */
export function useDeckTitles(isSettings: boolean) {
  const { data: titles, loading } = useSelector(
    (state: RootState) => getOnboardingData(state).onboardingMovies,
  );
  const [failure, setFailure] = useState<Failure>();

  const load = useCallback(() => {
    if (isSettings) dispatchBoth('SETTINGS_ONBOARDING_MOVIES');
    else void loadFirstPage().then(setFailure);
  }, [isSettings]);
  // Load before the first paint, which would show the deck of the last visit.
  useLayoutEffect(load, [load]);

  return {
    titles,
    isLoading: loading && !isSettings,
    isUnreadable: failure === 'unread',
    isUnanswered: failure === 'unanswered',
    load,
    /** Called when the title at this index has been rated. Returns whether it was the last one. */
    leave(index: number): boolean {
      const { data, nextPage } = getDeck();
      if (!isSettings && index === data.length - PRELOAD_DISTANCE && nextPage > 0) loadNextPage(nextPage);
      return index === data.length - 1;
    },
  };
}
