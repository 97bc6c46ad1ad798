import { SCREENS } from '@/constants/screens';
import type { Cases } from '../cases';
import type { SharedActionType } from '../sharedActionNames';
import type {
  CalendarPills,
  OnboardingRefineState,
  RefineFilterPayload,
  RefinePage,
  RefineType,
} from '../types';
import { convertChoices } from '../shared/filterKinds';
import { getRefinePageKey } from '../shared/refinePages';
import { applyFilter, isLanguageFilterApplied, getDefaultLanguages } from '../shared/requestParams';
import { withCalendarFilterChanges, withRefineChanges, TITLE_LIST_PAGES } from './refineChoices';
import { unrefinedPage } from './initialRefineState';

type State = OnboardingRefineState;

/** Returns a page's state after a filter is applied. Choices that are missing from `payload` are cleared. */
function getAppliedPageState(payload: RefineFilterPayload, state: State): Partial<RefinePage> {
  const defaultSelectedLanguages = getDefaultLanguages(state, payload.pageName);
  const isFiltered = applyFilter({ ...payload, defaultSelectedLanguages });
  return {
    applyFilter: isFiltered,
    applySort: isFiltered,
    filter: {
      ...convertChoices(payload, { from: 'sent', to: 'applied' }),
      ...(payload.filterByMyProviders && { streamingServices: [] }),
      ...(!isLanguageFilterApplied({ ...payload, defaultSelectedLanguages }) && { filteredLanguages: [] }),
      filterByMovies: payload.filterByMovies,
      filterByShows: payload.filterByShows,
      filterByMyProviders: payload.filterByMyProviders,
      filterByFreeProviders: payload.filterByFreeProviders,
      ...(payload.pageName !== SCREENS.NEW && { is_subscribed: payload.is_subscribed }),
    },
    ...convertChoices(payload, { from: 'sent', to: 'pending' }),
    ...(payload.pageName === SCREENS.FOR_YOU_SHOWS_AND_MOVIES && { sortType: payload.sortType }),
  };
}

const createCalendarCase = (changes: Partial<CalendarPills & RefinePage>) => (state: State) =>
  withCalendarFilterChanges(state, changes);
const deselectedPills = {
  showsSelected: false,
  moviesSelected: false,
  allSelected: false,
  defaultValuesSelected: false,
};

export const refineFilterCases = {
  SELECTED_REFINE_TYPE: (state, selectedType: RefineType) =>
    withCalendarFilterChanges(withRefineChanges(state, TITLE_LIST_PAGES, { selectedType }), { selectedType }),

  // The calendar's pills and filter have their own actions, below.
  APPLY_REFINE_FILTER: (state, payload: RefineFilterPayload) => {
    const pageKey = getRefinePageKey(payload.pageName);
    return pageKey ? withRefineChanges(state, [pageKey], getAppliedPageState(payload, state)) : state;
  },

  /** Marks the page as filtered, because the response belongs to a filtered list. */
  MORE_FILTERED_RECOMMENDATIONS_SUCCESS: (state, { pageName }: { pageName?: string }) => {
    const pageKey = getRefinePageKey(pageName);
    return pageKey === 'forYou' || pageKey === 'forYouMoviesAndShows'
      ? withRefineChanges(state, [pageKey], { applyFilter: true })
      : state;
  },

  // This only stores the sort order. Servers sort the lists, except for liked titles, which `userData.ts` sorts. The
  // calendar can't be sorted.
  SORT_DATA: (
    state,
    { pageName, sortType, sortIndex }: { pageName?: string } & Pick<RefinePage, 'sortType' | 'sortIndex'>,
  ) => {
    const pageKey = getRefinePageKey(pageName);
    return pageKey && pageKey !== 'streamingNow'
      ? withRefineChanges(state, [pageKey], { applySort: true, sortType, sortIndex })
      : state;
  },

  SELECT_ALL_SHOWS: createCalendarCase({ ...deselectedPills, showsSelected: true, filterStatus: true }),
  SELECT_ALL_MOVIES: createCalendarCase({ ...deselectedPills, moviesSelected: true, filterStatus: true }),
  SELECT_ALL_SHOWS_AND_MOVIES: createCalendarCase({
    ...deselectedPills,
    allSelected: true,
    filterStatus: true,
  }),
  /** Removes the filter, but keeps the "All" pill selected if it was. */
  UNSELECT_ALL_DEFAULT: createCalendarCase({
    showsSelected: false,
    moviesSelected: false,
    defaultValuesSelected: true,
    filterStatus: true,
    applyFilter: false,
    filter: unrefinedPage.filter,
  }),
  APPLY_FILTER_FOR_STREAMING_NOW: (state) =>
    withCalendarFilterChanges(state, ({ filter, selectedLanguages, selectedStreamingServices }) => ({
      defaultValuesSelected: false,
      filterStatus: true,
      applyFilter: true,
      filter: {
        ...filter,
        filteredLanguages: selectedLanguages,
        streamingServices: selectedStreamingServices,
      },
    })),
  CHANGE_FILTER_STATUS: createCalendarCase({ filterStatus: false }),
  FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW: createCalendarCase({ allSelected: true }),
} satisfies Cases<State, SharedActionType>;
