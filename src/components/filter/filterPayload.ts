import { applyFilter, usualLanguages } from '@/store/shared/requestParams';
import type { OnboardingRefineState, RefineFilterPayload, RefinePage } from '@/store/types';
import { filterPage } from './filterPages';
import { PILLS, type PillName } from './quickPills';

type State = OnboardingRefineState;
type Payload = RefineFilterPayload & { pageName: string };

/** What the person likes in general. The server weighs it, whatever the filter is. */
export const tasteOf = (state: State): RefineFilterPayload => ({
  likedMoviesOrShows: state.onboardingMovies.likedMoviesOrShows,
  dislikedMoviesOrShows: state.onboardingMovies.dislikedMoviesOrShows,
  isOnboarding: false,
  defaultSelectedProviders: state.ottProviders.selectedProviders,
  defaultSelectedLanguages: state.languages.selectedLanguages,
  defaultSelectedGenres: state.onboardGenres.selectedGenres,
  defaultSelectedCast: state.onboardCasts.selectedCasts,
  defaultSelectedCrew: state.onboardCrews.selectedCrews,
});

const pillsAndSort = ({ filter, applySort, sortType }: RefinePage): RefineFilterPayload => ({
  filterByMovies: !!filter.filterByMovies,
  filterByShows: !!filter.filterByShows,
  filterByMyProviders: !!filter.filterByMyProviders,
  filterByFreeProviders: !!filter.filterByFreeProviders,
  is_subscribed: filter.is_subscribed,
  applySort,
  sortType,
});

const complete = (state: State, pageName: string, choices: RefineFilterPayload): Payload => {
  const defaultSelectedLanguages = usualLanguages(state, pageName);
  const payload = { pageName, ...choices, ...tasteOf(state), defaultSelectedLanguages };
  return { ...payload, isRefine: applyFilter(payload) };
};

/** The filter in force on a page. */
export function appliedFilter(state: State, pageName: string): Payload {
  const page = filterPage(pageName).refined(state);
  const { filter } = page;
  return complete(state, pageName, {
    filterByStreamingServices: filter.streamingServices ?? [],
    filterByLanguages: filter.filteredLanguages ?? [],
    filterByGenres: filter.filteredGenres ?? [],
    filterByReleaseYears: filter.filteredReleaseYears ?? [],
    filterStrimzoRatingFrom: filter.filteredStrimzoRatingFrom ?? 0,
    filterStrimzoRatingTo: filter.filteredStrimzoRatingTo ?? 10,
    filterByPrices: filter.filteredByPrices ?? [],
    filteredByQualitys: filter.filteredQualitys ?? [],
    filteredByContentTypes: filter.filteredContentTypes ?? {},
    filteredByCertifications: filter.filteredCertifications ?? [],
    filteredByRuntime: filter.filteredRuntime ?? {},
    ...pillsAndSort(page),
  });
}

/** The filter that the ticks of the Refine screen make, beside the pills in force. */
export function tickedFilter(state: State, pageName: string): Payload {
  const page = filterPage(pageName).refined(state);
  return complete(state, pageName, {
    filterByStreamingServices: page.selectedStreamingServices ?? [],
    filterByLanguages: page.selectedLanguages ?? [],
    filterByGenres: page.selectedGenres ?? [],
    filterByReleaseYears: page.selectedReleaseYears ?? [],
    filterStrimzoRatingFrom: page.selectedStrimzoRatingFrom ?? 0,
    filterStrimzoRatingTo: page.selectedStrimzoRatingTo ?? 10,
    filterByPrices: page.selectedPrices ?? [],
    filteredByQualitys: page.selectedQualitys ?? [],
    filteredByContentTypes: page.selectedContentTypes ?? {},
    filteredByCertifications: page.selectedCertifications ?? [],
    filteredByRuntime: page.selectedRuntime ?? {},
    ...pillsAndSort(page),
  });
}

const NO_PILLS: RefineFilterPayload = {
  filterByMovies: false,
  filterByShows: false,
  filterByMyProviders: false,
  filterByFreeProviders: false,
  is_subscribed: false,
};

/** The filter in force after a tap on a pill: only one of them is on at a time. */
export function filterAfterPill(state: State, pageName: string, name: PillName, wasOn: boolean): Payload {
  const { flag, staysOn, isAboutServices } = PILLS[name];
  const isOn = staysOn || !wasOn;
  const filter = appliedFilter(state, pageName);
  const payload = {
    ...filter,
    ...NO_PILLS,
    ...(isAboutServices && { filterByStreamingServices: [] }),
    [flag]: isOn,
  };
  return { ...payload, isRefine: isOn || applyFilter(payload) };
}

const NO_CHOICES: RefineFilterPayload = {
  filterByStreamingServices: [],
  filterByLanguages: [],
  filterByGenres: [],
  filterByReleaseYears: [],
  filterByPrices: [],
  filteredByQualitys: [],
  filteredByContentTypes: [],
  filteredByCertifications: [],
  filteredByRuntime: {},
};

/** Takes back what the Refine screen has narrowed, and leaves the pills. */
export const filterWithoutChoices = (state: State, pageName: string): Payload => ({
  ...complete(state, pageName, {
    ...NO_CHOICES,
    filterStrimzoRatingFrom: 0,
    filterStrimzoRatingTo: 10,
    ...pillsAndSort(filterPage(pageName).refined(state)),
  }),
  isRefine: true,
});

/** Takes back everything but the sort. */
export function noFilter(state: State, pageName: string): Payload {
  const { applySort, sortType } = filterPage(pageName).refined(state);
  return { pageName, ...NO_CHOICES, applySort, sortType };
}

/** How many kinds of choices narrow a page; the badge of its Filter button. */
export function countOfChoices(state: State, pageName: string): number {
  const {
    filteredContentTypes: kind,
    filteredRuntime: runtime,
    ...filter
  } = filterPage(pageName).refined(state).filter;
  return [
    filter.streamingServices?.length,
    filter.filteredLanguages?.length,
    filter.filteredGenres?.length,
    filter.filteredQualitys?.length,
    filter.filteredCertifications?.length,
    filter.filteredReleaseYears?.length,
    filter.filteredByPrices?.length,
    kind && 'content_type' in kind && kind.content_type,
    runtime && 'value' in runtime && runtime.value,
    (filter.filteredStrimzoRatingFrom ?? 0) > 0 || (filter.filteredStrimzoRatingTo ?? 10) < 10,
  ].filter(Boolean).length;
}
