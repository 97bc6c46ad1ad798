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
import { createTaskTracker } from '@/utils/taskTracker';
import { getDeckTitles } from './deckTitles';

/** The app requests the next page this many titles before the end of the deck. */
const PRELOAD_DISTANCE = 10;

/** "unreadable" is a response in an unexpected format. "unavailable" is any other failure. */
type Failure = 'unreadable' | 'unavailable';

const getDeckState = () => getOnboardingData(store.getState()).onboardingMovies;

const loadTracker = createTaskTracker();

async function fetchDeckPage(page?: number) {
  const result = await corvidApi.getOnboardingMovies({
    limit: 25,
    module_name: 'Onboarding',
    platform: platformName(),
    section: 'Movies & Shows',
    language: getPreferredLanguages(getOnboardingData(store.getState()).languages.selectedLanguages),
    page,
  });
  const { data: response } = result;
  if (response) return { loaded: { data: getDeckTitles(response.data), response: response.data } };
  const failure: Failure = isUnreadable(result) ? 'unreadable' : 'unavailable';
  return { failure };
}

async function loadFirstPage(): Promise<Failure | undefined> {
  const isLatest = loadTracker.start();
  dispatchBoth('INITIATE_FETCH_ONBOARDING_MOVIES');
  const { loaded, failure } = await fetchDeckPage();
  if (!isLatest()) return undefined;
  if (loaded) dispatchBoth('FETCH_ONBOARDING_MOVIES_SUCCESS', loaded);
  else dispatchBoth('FETCH_ONBOARDING_MOVIES_FAILURE', []);
  return failure;
}

/** Adds a page to the deck. If it doesn't arrive before the user has rated all titles, the deck ends without it. */
function loadNextPage(page: number): void {
  const isLatest = loadTracker.createLatestCheck();
  const load = async () => {
    const { loaded } = await fetchDeckPage(page);
    if (loaded && isLatest()) dispatchBoth('FETCH_MORE_ONBOARDING_MOVIES_SUCCESS', loaded);
    return !!loaded;
  };
  void loadWithRetry(load, isLatest);
}

/**
 * Returns the titles to rate. In onboarding, they come from the server. In the settings, they are the onboarding titles
 * that are neither liked nor disliked, or none if the app has restarted since onboarding.
 */
export function useDeckTitles(isInSettings: boolean) {
  const { data: titles, loading } = useSelector(
    (state: RootState) => getOnboardingData(state).onboardingMovies,
  );
  const [failure, setFailure] = useState<Failure>();

  const load = useCallback(() => {
    if (isInSettings) dispatchBoth('SETTINGS_ONBOARDING_MOVIES');
    else void loadFirstPage().then(setFailure);
  }, [isInSettings]);
  // Start before the first paint, which would otherwise still show the deck from the last visit.
  useLayoutEffect(load, [load]);

  return {
    titles,
    isLoading: loading && !isInSettings,
    isUnreadable: failure === 'unreadable',
    isUnavailable: failure === 'unavailable',
    load,
    /** Call this for every title that the user rates, because only one of them triggers the request. */
    preloadIfNearEnd(index: number): void {
      const { data, nextPage } = getDeckState();
      if (!isInSettings && index === data.length - PRELOAD_DISTANCE && nextPage > 0) loadNextPage(nextPage);
    },
    isLastTitle: (index: number): boolean => index === getDeckState().data.length - 1,
  };
}
