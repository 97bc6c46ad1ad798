import { corvidApi } from '@/api/corvidApi';
import { isUnreadable } from '@/api/httpClients';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { platformName } from '@/platform/platformName';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { LanguageOption, PageResponse } from '@/store/types';
import type { QueryRecord } from '@/utils/encode';
import { fetchNextEntries } from '@/utils/pagedLists';
import { getNewestResponse } from '@/utils/getNewestResponse';
import { commaSeparatedValues } from '@/utils/values';

/** The options for the user's preferences, keyed by the name of the list in both stores. */
const LISTS = {
  languages: {
    ask: corvidApi.getAllLanguages,
    entries: 'languages',
    query: () => ({ limit: 20, platform: platformName() }),
    first: ['INITIATE_FETCH_LANGUAGES', 'FETCH_LANGUAGES_SUCCESS', 'FETCH_LANGUAGES_FAILURE'],
  },
  ottProviders: {
    ask: corvidApi.getOTTProviders,
    entries: 'providers',
    query: () => ({ limit: 15, platform: platformName() }),
    first: ['INITIATE_FETCH_OTT_PROVIDERS', 'FETCH_OTT_PROVIDERS_SUCCESS', 'FETCH_OTT_PROVIDERS_FAILURE'],
    further: [
      'INITIATE_FETCH_MORE_OTT_PROVIDERS',
      'FETCH_MORE_OTT_PROVIDERS_SUCCESS',
      'FETCH_MORE_OTT_PROVIDERS_FAILURE',
    ],
  },
  onboardGenres: {
    ask: corvidApi.getAllGenres,
    entries: 'genres',
    query: () => ({ limit: 35 }),
    first: ['INITIATE_FETCH_GENRES_LIST', 'FETCH_GENRES_SUCCESS', 'FETCH_GENRES_FAILURE'],
  },
  onboardCasts: {
    ask: corvidApi.getCastsForOnboarding,
    entries: 'onboard',
    query: peopleQuery,
    first: [
      'INITIATE_FETCH_ONBOARDING_CASTS',
      'FETCH_ONBOARDING_CASTS_SUCCESS',
      'FETCH_ONBOARDING_CASTS_FAILURE',
    ],
    further: [
      'INITIATE_FETCH_MORE_ONBOARDING_CASTS',
      'FETCH_MORE_ONBOARDING_CASTS_SUCCESS',
      'FETCH_MORE_ONBOARDING_CASTS_FAILURE',
    ],
  },
  onboardCrews: {
    ask: corvidApi.getCrewsForOnboarding,
    entries: 'onboard',
    query: peopleQuery,
    first: [
      'INITIATE_FETCH_ONBOARDING_CREW',
      'FETCH_ONBOARDING_CREW_SUCCESS',
      'FETCH_ONBOARDING_CREW_FAILURE',
    ],
    further: [
      'INITIATE_FETCH_MORE_ONBOARDING_CREW',
      'FETCH_MORE_ONBOARDING_CREW_SUCCESS',
      'FETCH_MORE_ONBOARDING_CREW_FAILURE',
    ],
  },
} as const;

export type OptionList = keyof typeof LISTS;
export type PagedOptionList = 'ottProviders' | 'onboardCasts' | 'onboardCrews';
type People = 'onboardCasts' | 'onboardCrews';

/** Actors and filmmakers depend on the selected languages. */
function peopleQuery(languages = getOnboardingData(store.getState()).languages.selectedLanguages) {
  return { limit: 9, platform: platformName(), language: commaSeparatedValues(languages, 'language') };
}

/** Requests one page in the form that the stores take. Without a usable answer, there is no `page`. */
async function askFor(list: OptionList, query: QueryRecord) {
  const { ask, entries } = LISTS[list];
  const result = await ask(query);
  const { data: answer } = result;
  if (!answer) return { outcome: isUnreadable(result) ? 'unreadable' : 'unanswered' } as const;
  const body = answer.data as PageResponse & Record<string, object[] | undefined>;
  const data = body[entries];
  // Genres come all at once, and the stores take only the list.
  if (list === 'onboardGenres') return { outcome: data ? 'loaded' : 'unanswered', page: data } as const;
  return { outcome: 'loaded', page: { data: data ?? [], response: { ...body } } } as const;
}

/** The languages that the actors and filmmakers in the stores were requested for. */
const languagesOf: { [List in OptionList]?: unknown } = {};

/** Whether the stores hold actors or filmmakers for the selected languages. */
export const hasPeople = (list: People): boolean =>
  getOnboardingData(store.getState())[list].data.length > 0 && languagesOf[list] === peopleQuery().language;

/** Updates the list without showing a loader. Without an answer, the list becomes empty. */
export async function refreshOptions(list: OptionList, query: QueryRecord = LISTS[list].query()) {
  const [, loaded, failed] = LISTS[list].first;
  languagesOf[list] = query.language;
  const { page, outcome } = await getNewestResponse(list, askFor(list, query));
  dispatchBoth(page ? loaded : failed, (page ?? []) as never);
  return outcome;
}

/** Updates the actors or filmmakers for languages that may not be in the stores yet. */
export const loadPeople = (list: People, languages: LanguageOption[] = []) =>
  refreshOptions(list, peopleQuery(languages));

/** Empties the list and loads it again. */
export function loadOptions(list: OptionList, further: QueryRecord = {}) {
  dispatchBoth(LISTS[list].first[0]);
  return refreshOptions(list, { ...LISTS[list].query(), ...further });
}

/** Adds a page to the list and returns whether it's there. */
export async function loadMoreOptions(list: PagedOptionList, number: number): Promise<boolean> {
  const [begin, loaded, failed] = LISTS[list].further;
  dispatchBoth(begin);
  const next = await fetchNextEntries([] as object[], number, async (pageNumber) => {
    const { page: answer } = await askFor(list, { ...LISTS[list].query(), page: pageNumber });
    if (!answer || !('response' in answer)) return undefined;
    return { entries: answer.data, nextPage: answer.response.nextPage, response: answer.response };
  });
  const page = next && { data: next.entries, response: { ...next.response, nextPage: next.nextPage } };
  // The list may have been reloaded in the meantime. It then already has this page or will request it again.
  const isNext = getOnboardingData(store.getState())[list].nextPage === number;
  if (page && isNext) dispatchBoth(loaded, page as never);
  else dispatchBoth(failed);
  return !!page || !isNext;
}
