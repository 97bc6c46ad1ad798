import type { OnboardingRefineState, RefineFilterPayload, RefinePage } from '@/store/types';
import { filterPage } from './filterPages';
import { PILLS, type PillName } from './quickPills';

type State = OnboardingRefineState;
type Payload = RefineFilterPayload & { pageName: string };

const pillsAndSort = ({ filter, applySort, sortType }: RefinePage): RefineFilterPayload => ({
  filterByMovies: !!filter.filterByMovies,
  filterByShows: !!filter.filterByShows,
  filterByMyProviders: !!filter.filterByMyProviders,
  filterByFreeProviders: !!filter.filterByFreeProviders,
  is_subscribed: filter.is_subscribed,
  applySort,
  sortType,
});

/** The filter in force on a page. */
export function appliedFilter(state: State, pageName: string): Payload {
  const page = filterPage(pageName).refined(state);
  const { filter } = page;
  return {
    pageName,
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
  };
}

/** The filter that the ticks of the Refine screen make, beside the pills in force. */
export function tickedFilter(state: State, pageName: string): Payload {
  const page = filterPage(pageName).refined(state);
  const filterByStreamingServices = page.selectedStreamingServices ?? [];
  const pills = pillsAndSort(page);
  return {
    pageName,
    filterByStreamingServices,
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
    ...pills,
    // Services that were ticked after the pill are what the person wants now.
    filterByMyProviders: pills.filterByMyProviders && !filterByStreamingServices.length,
  };
}

const NO_PILLS: RefineFilterPayload = {
  filterByMovies: false,
  filterByShows: false,
  filterByMyProviders: false,
  filterByFreeProviders: false,
};

/** The filter in force after a tap on a pill: only one of them is on at a time. `lit` was on before. */
export function filterAfterPill(state: State, pageName: string, name: PillName, lit?: PillName): Payload {
  const { flag, staysOn, isAboutServices } = PILLS[name];
  return {
    ...appliedFilter(state, pageName),
    ...NO_PILLS,
    // Somebody who has not seen it lit has not turned it off.
    ...(lit === 'My Subscription' && { is_subscribed: false }),
    ...(isAboutServices && { filterByStreamingServices: [] }),
    [flag]: staysOn || name !== lit,
  };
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
  pageName,
  ...NO_CHOICES,
  filterStrimzoRatingFrom: 0,
  filterStrimzoRatingTo: 10,
  ...pillsAndSort(filterPage(pageName).refined(state)),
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
