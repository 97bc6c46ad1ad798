import { corvidApi } from '@/api/corvidApi';
import { isUnreadable } from '@/api/httpClients';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { platformName } from '@/platform/platformName';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { LanguageOption, PageResponse } from '@/store/types';
import type { QueryParams } from '@/utils/buildUrl';
import { fetchNextEntries } from '@/utils/pagedLists';
import { getLatestResponse } from '@/utils/getLatestResponse';
import { commaSeparatedValues } from '@/utils/values';

/** How to load each list of options, keyed by its name in both stores. */
const LISTS = {
  languages: {
    fetchEntries: corvidApi.getAllLanguages,
    entriesField: 'languages',
    getQuery: () => ({ limit: 20, platform: platformName() }),
    firstPageActions: ['INITIATE_FETCH_LANGUAGES', 'FETCH_LANGUAGES_SUCCESS', 'FETCH_LANGUAGES_FAILURE'],
  },
  ottProviders: {
    fetchEntries: corvidApi.getOTTProviders,
    entriesField: 'providers',
    getQuery: () => ({ limit: 15, platform: platformName() }),
    firstPageActions: [
      'INITIATE_FETCH_OTT_PROVIDERS',
      'FETCH_OTT_PROVIDERS_SUCCESS',
      'FETCH_OTT_PROVIDERS_FAILURE',
    ],
    nextPageActions: [
      'INITIATE_FETCH_MORE_OTT_PROVIDERS',
      'FETCH_MORE_OTT_PROVIDERS_SUCCESS',
      'FETCH_MORE_OTT_PROVIDERS_FAILURE',
    ],
  },
  onboardGenres: {
    fetchEntries: corvidApi.getAllGenres,
    entriesField: 'genres',
    getQuery: () => ({ limit: 35 }),
    firstPageActions: ['INITIATE_FETCH_GENRES_LIST', 'FETCH_GENRES_SUCCESS', 'FETCH_GENRES_FAILURE'],
  },
  onboardCasts: {
    fetchEntries: corvidApi.getCastsForOnboarding,
    entriesField: 'onboard',
    getQuery: getPeopleQuery,
    firstPageActions: [
      'INITIATE_FETCH_ONBOARDING_CASTS',
      'FETCH_ONBOARDING_CASTS_SUCCESS',
      'FETCH_ONBOARDING_CASTS_FAILURE',
    ],
    nextPageActions: [
      'INITIATE_FETCH_MORE_ONBOARDING_CASTS',
      'FETCH_MORE_ONBOARDING_CASTS_SUCCESS',
      'FETCH_MORE_ONBOARDING_CASTS_FAILURE',
    ],
  },
  onboardCrews: {
    fetchEntries: corvidApi.getCrewsForOnboarding,
    entriesField: 'onboard',
    getQuery: getPeopleQuery,
    firstPageActions: [
      'INITIATE_FETCH_ONBOARDING_CREW',
      'FETCH_ONBOARDING_CREW_SUCCESS',
      'FETCH_ONBOARDING_CREW_FAILURE',
    ],
    nextPageActions: [
      'INITIATE_FETCH_MORE_ONBOARDING_CREW',
      'FETCH_MORE_ONBOARDING_CREW_SUCCESS',
      'FETCH_MORE_ONBOARDING_CREW_FAILURE',
    ],
  },
} as const;

export type OptionListName = keyof typeof LISTS;
export type PagedOptionListName = 'ottProviders' | 'onboardCasts' | 'onboardCrews';
type PeopleListName = 'onboardCasts' | 'onboardCrews';

/** Which actors and filmmakers the server suggests depends on the selected languages. */
function getPeopleQuery(languages = getOnboardingData(store.getState()).languages.selectedLanguages) {
  return { limit: 9, platform: platformName(), language: commaSeparatedValues(languages, 'language') };
}

/** Fetches one page in the format that the stores expect. Leaves out `page` if there's no usable response. */
async function fetchPage(list: OptionListName, query: QueryParams) {
  const { fetchEntries, entriesField } = LISTS[list];
  const result = await fetchEntries(query);
  const { data: response } = result;
  if (!response) return { outcome: isUnreadable(result) ? 'unreadable' : 'unavailable' } as const;
  const body = response.data as PageResponse & Record<string, object[] | undefined>;
  const entries = body[entriesField];
  // All genres come on one page, and the stores only expect the list itself.
  if (list === 'onboardGenres')
    return { outcome: entries ? 'loaded' : 'unavailable', page: entries } as const;
  return { outcome: 'loaded', page: { data: entries ?? [], response: { ...body } } } as const;
}

/** The languages sent with the latest request for each list. Only requests for actors and filmmakers include any. */
const requestedLanguages: { [List in OptionListName]?: unknown } = {};

export const hasPeopleForSelectedLanguages = (list: PeopleListName): boolean =>
  getOnboardingData(store.getState())[list].data.length > 0 &&
  requestedLanguages[list] === getPeopleQuery().language;

/** Updates the list without showing a loader. If there's no usable response, the list becomes empty. */
export async function refreshOptions(list: OptionListName, query: QueryParams = LISTS[list].getQuery()) {
  const [, loadedAction, failedAction] = LISTS[list].firstPageActions;
  requestedLanguages[list] = query.language;
  const { page, outcome } = await getLatestResponse(list, fetchPage(list, query));
  dispatchBoth(page ? loadedAction : failedAction, (page ?? []) as never);
  return outcome;
}

/** Pass the selected languages, because the stores may not have them yet. */
export const refreshPeople = (list: PeopleListName, languages: LanguageOption[] = []) =>
  refreshOptions(list, getPeopleQuery(languages));

/** Empties the list and loads it again. */
export function loadOptions(list: OptionListName, extraQuery: QueryParams = {}) {
  const [startAction] = LISTS[list].firstPageActions;
  dispatchBoth(startAction);
  return refreshOptions(list, { ...LISTS[list].getQuery(), ...extraQuery });
}

/** Adds a page to the list. Returns false if the page failed to load and is still needed. */
export async function loadOptionsPage(list: PagedOptionListName, requestedPage: number): Promise<boolean> {
  const [startAction, loadedAction, failedAction] = LISTS[list].nextPageActions;
  dispatchBoth(startAction);
  const nextEntries = await fetchNextEntries([] as object[], requestedPage, async (pageNumber) => {
    const { page: fetchedPage } = await fetchPage(list, { ...LISTS[list].getQuery(), page: pageNumber });
    if (!fetchedPage || !('response' in fetchedPage)) return undefined;
    const { data: entries, response } = fetchedPage;
    return { entries, nextPage: response.nextPage, response };
  });
  const page = nextEntries && {
    data: nextEntries.entries,
    response: { ...nextEntries.response, nextPage: nextEntries.nextPage },
  };
  // If the list has reloaded during the request, it already has this page or will request it again.
  const isStillNext = getOnboardingData(store.getState())[list].nextPage === requestedPage;
  if (page && isStillNext) dispatchBoth(loadedAction, page as never);
  else dispatchBoth(failedAction);
  return !!page || !isStillNext;
}
