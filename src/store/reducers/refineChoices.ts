import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as PANES } from '@/constants/sortAndRefine';
import type { Cases } from '../cases';
import type { SharedActionType } from '../sharedActionNames';
import type {
  OnboardingRefineState,
  PendingChoices,
  ProviderOption,
  RefinePage,
  RefineState,
  RefineType,
  SingleChoice,
} from '../types';
import { getClearedChoices } from '../shared/filterKinds';
import { toggleItem } from '../shared/lists';
import { getRefinePageKey, type RefinePageKey } from '../shared/refinePages';

type State = OnboardingRefineState;

/** The pages whose filters start with the user's preferred languages. */
export const PAGES_WITH_PRESELECTED_LANGUAGES: RefinePageKey[] = ['forYou', 'similarMovies', 'profileLiked'];
/** All pages with filters, except the calendar. `forYouMoviesAndShows` is the page of a single streaming service. */
export const TITLE_LIST_PAGES: RefinePageKey[] = [
  ...PAGES_WITH_PRESELECTED_LANGUAGES,
  'forYouMoviesAndShows',
];

type Change<Page> = Partial<Page> | ((page: Page) => Partial<Page>);
const applyChange = <Page>(page: Page, change: Change<Page>): Page => ({
  ...page,
  ...(typeof change === 'function' ? change(page) : change),
});

export function withRefineChanges<AnyState extends RefineState>(
  state: AnyState,
  keys: RefinePageKey[],
  change: Change<RefinePage>,
): AnyState {
  const pages = Object.fromEntries(keys.map((key) => [key, applyChange(state.refine[key], change)]));
  return { ...state, refine: { ...state.refine, ...pages } };
}

export const withCalendarFilterChanges = (
  state: State,
  change: Change<State['newRefine']['streamingNow']>,
): State => ({
  ...state,
  newRefine: { ...state.newRefine, streamingNow: applyChange(state.newRefine.streamingNow, change) },
});

function withChoiceChanges(
  state: State,
  pageName: string | undefined,
  change: Change<PendingChoices>,
): State {
  const key = getRefinePageKey(pageName);
  if (!key) return state;
  return key === 'streamingNow'
    ? withCalendarFilterChanges(state, change)
    : withRefineChanges(state, [key], change);
}

type OptionPayload<Option> = { pageName?: string; item?: Option };
type ListField = {
  [Field in keyof PendingChoices]-?: NonNullable<PendingChoices[Field]> extends unknown[] ? Field : never;
}[keyof PendingChoices];
type OptionOf<Field extends ListField> = NonNullable<PendingChoices[Field]>[number];

/** For panes where users can select several options. An action without an option deselects them all. */
const createToggleCase =
  <Field extends ListField>(field: Field, idField: keyof OptionOf<Field>) =>
  (state: State, { pageName, item }: OptionPayload<OptionOf<Field>>) =>
    withChoiceChanges(state, pageName, (page) => ({
      [field]: item ? toggleItem<OptionOf<Field>>(page[field], item, idField) : [],
    }));

const toggleSingleChoice = <Option extends { id: number }>(
  choice: SingleChoice<Option> | undefined,
  item: Option | undefined,
): SingleChoice<Option> => (!item || (choice && 'id' in choice && choice.id === item.id) ? {} : item);

// On these pages, a second tap on the selected runtime doesn't clear it.
const PAGES_WITH_STICKY_RUNTIME: (string | undefined)[] = [
  SCREENS.SIMILAR_TITLES,
  SCREENS.PROFILE_LIKED_MOVIES,
];

/** What "Select All" selects in the panes that have it. */
const ALL_OPTIONS: Partial<Record<RefineType, (state: State, services: ProviderOption[]) => PendingChoices>> =
  {
    [PANES.STREAMING_SERVICES]: (_state, services) => ({ selectedStreamingServices: services }),
    [PANES.LANGUAGES]: ({ languages }) => ({ selectedLanguages: [...languages.data] }),
    [PANES.GENRE]: ({ onboardGenres }) => ({ selectedGenres: [...onboardGenres.data] }),
    [PANES.FREE_OR_PAID]: ({ refine }) => ({ selectedPrices: [...refine.refinefreeOrPaidData] }),
    [PANES.QUALITY]: ({ refine }) => ({ selectedQualitys: [...refine.qualityList] }),
    [PANES.CONTENT_TYPE]: ({ refine }) => ({ selectedContentTypes: [...refine.contetTypeList] }),
    [PANES.CONTENT_RATINGS]: ({ refine }) => ({ selectedCertifications: [...refine.certificationList] }),
    [PANES.RATING]: () => ({ selectedStrimzoRatingFrom: 6, selectedStrimzoRatingTo: 10 }),
  };

type PanePayload = { pageName?: string; selectedRefineType?: RefineType; listOfProviders?: ProviderOption[] };

const clearPane = (state: State, { pageName, selectedRefineType = '' }: PanePayload) =>
  withChoiceChanges(state, pageName, getClearedChoices(selectedRefineType));

const clearServiceFilter = ({ filter }: RefinePage) => ({ filter: { ...filter, streamingServices: [] } });

export const refineChoiceCases = {
  FILTER_STREAMING_SERVICES: createToggleCase('selectedStreamingServices', 'strimzo_id'),
  FILTER_LANGUGAGES: createToggleCase('selectedLanguages', 'strimzo_id'),
  FILTER_GENRES: createToggleCase('selectedGenres', '_id'),
  FILTER_BY_FREE_OR_PAID: createToggleCase('selectedPrices', 'id'),
  FILTER_QUALITY: createToggleCase('selectedQualitys', 'id'),
  FILTER_CONTENT_RATINGS: createToggleCase('selectedCertifications', 'id'),
  FILTER_RELEASE_YEARS: createToggleCase('selectedReleaseYears', 'id'),

  FILTER_CONTENT_TYPE: (
    state,
    { pageName, item }: OptionPayload<State['refine']['contetTypeList'][number]>,
  ) =>
    withChoiceChanges(state, pageName, (page) => ({
      selectedContentTypes: toggleSingleChoice(page.selectedContentTypes, item),
    })),

  FILTER_RUNTIME_MINUTES: (
    state,
    { pageName, item }: OptionPayload<State['refine']['runTimeMinutesList'][number]>,
  ) =>
    withChoiceChanges(state, pageName, (page) => ({
      selectedRuntime: toggleSingleChoice(
        PAGES_WITH_STICKY_RUNTIME.includes(pageName) ? {} : page.selectedRuntime,
        item,
      ),
    })),

  FILTER_BY_RATINGS: (
    state,
    range: { pageName?: string; ottRatingRangeFrom: number; ottRatingRangeTo: number },
  ) =>
    withChoiceChanges(state, range.pageName, {
      selectedStrimzoRatingFrom: range.ottRatingRangeFrom,
      selectedStrimzoRatingTo: range.ottRatingRangeTo,
    }),

  SELECT_ALL_CHOSEN_VALUES: (
    state,
    { pageName, selectedRefineType = '', listOfProviders = [] }: PanePayload,
  ) => withChoiceChanges(state, pageName, ALL_OPTIONS[selectedRefineType]?.(state, listOfProviders) ?? {}),
  UNSELECT_ALL_CHOSEN_VALUES: clearPane,
  // For the calendar, UNSELECT_ALL_PROVIDERS and UNSELECT_ALL_LANGUAGES do this instead.
  CLEAR_ALL_CHOSEN_VALUES: (state, payload: PanePayload) =>
    payload.pageName === SCREENS.NEW ? state : clearPane(state, payload),

  /** Dispatched when the Refine screen opens. Discards languages that were selected but never applied. */
  LOAD_SELECTED_LANGUAGES: (state) =>
    withRefineChanges(
      withRefineChanges(state, ['forYou'], ({ applyFilter, filter }) => ({
        selectedLanguages: applyFilter ? filter.filteredLanguages : state.languages.selectedLanguages,
      })),
      ['forYouMoviesAndShows'],
      ({ filter }) => ({ selectedLanguages: filter.filteredLanguages }),
    ),
  // No page dispatches the next two actions.
  LOAD_SELECTED_STREAMING_SERVICES: (state) =>
    withRefineChanges(state, ['forYou'], ({ applyFilter, filter }) => ({
      selectedStreamingServices: applyFilter
        ? filter.streamingServices
        : state.ottProviders.selectedProviders,
    })),
  LOAD_SELECTED_GENRES: (state) =>
    withRefineChanges(state, ['forYou'], (page) => ({
      selectedGenres: page.applyFilter ? page.selectedGenres : state.onboardGenres.selectedGenres,
    })),

  SELECT_ALL_LANGUAGES: (state) =>
    withCalendarFilterChanges(state, { selectedLanguages: [...state.languages.data] }),
  UNSELECT_ALL_LANGUAGES: (state) => withCalendarFilterChanges(state, { selectedLanguages: [] }),
  SELECT_ALL_PROVIDERS: (state, { listOfProviders }: PanePayload) =>
    withCalendarFilterChanges(state, { selectedStreamingServices: listOfProviders }),

  /**
   * Deselects the calendar's services. If `pageName` is another page or missing, also clears the user's preferred
   * services, and the service filters of most pages.
   */
  UNSELECT_ALL_PROVIDERS: (state, { pageName }: { pageName?: string } = {}) => {
    const cleared = withCalendarFilterChanges(state, { selectedStreamingServices: [] });
    if (pageName === SCREENS.NEW) return cleared;
    return withRefineChanges(
      {
        ...withCalendarFilterChanges(cleared, clearServiceFilter),
        ottProviders: { ...state.ottProviders, selectedProviders: [] },
      },
      PAGES_WITH_PRESELECTED_LANGUAGES,
      clearServiceFilter,
    );
  },
} satisfies Cases<State, SharedActionType>;
