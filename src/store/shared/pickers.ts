import type { StoredUserPreferences } from '@/constants/records';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import type { SharedCases } from '../cases';
import { toCurrentShape } from '../savedRecords';
import type { SharedActionType } from '../sharedActionNames';
import type {
  CastOption,
  UserChoices,
  CrewOption,
  GenreOption,
  LanguageOption,
  ListPage,
  PagedOptions,
  PreferencesState,
  ProviderOption,
  SwipeDeck,
} from '../types';
import { toggleItem } from './lists';

type PickerKey = 'ottProviders' | 'onboardGenres' | 'onboardCasts' | 'onboardCrews';

const withPickerChanges = <State extends PreferencesState, Key extends keyof PreferencesState>(
  state: State,
  key: Key,
  changes: Partial<PreferencesState[Key]>,
): State => ({
  ...state,
  [key]: { ...state[key], ...changes },
});

const noOptions = { data: [], totalCount: 0, nextPage: 0 };
const emptyList = { ...noOptions, loading: false, loadMore: false };
const loadingList = { ...noOptions, loading: true, loadMore: false };

type Person = { _id?: string; name?: string; headshot?: string | null };
type CastEntry = { cast?: Person | null };
/** Filmmakers come as a nested record, or as a name and an image URL. */
type CrewEntry = { _id?: string; crew?: Person | string | null; crew_url?: string | null };

const toCastOptions = (entries?: (CastEntry | null)[] | null): CastOption[] =>
  (entries ?? []).flatMap((entry) =>
    entry?.cast ? { _id: entry.cast._id, name: entry.cast.name, image_url: entry.cast.headshot } : [],
  );

const toCrewOptions = (entries?: (CrewEntry | null)[] | null): CrewOption[] =>
  (entries ?? []).flatMap((entry) => {
    if (!entry?.crew) return [];
    const person: Person = typeof entry.crew === 'string' ? { name: entry.crew } : entry.crew;
    return {
      _id: person._id || entry._id,
      crew: person.name,
      crew_url: person.headshot || entry.crew_url,
    };
  });

const replaceOptions = <Option>(
  data: Option[],
  { response }: ListPage<unknown>,
): Partial<PagedOptions<Option>> => ({
  loading: false,
  data,
  totalCount: response?.totalDocuments,
  nextPage: response?.nextPage || 0,
});

const appendOptions = <Option extends object>(
  previous: Option[],
  newOptions: Option[],
  { response }: ListPage<unknown>,
) => ({
  loadMore: false,
  data: removeDuplicates([...previous, ...newOptions]),
  totalCount: response?.totalDocuments,
  nextPage: response?.nextPage || 0,
});

export const toUserChoices = (stored: StoredUserPreferences): UserChoices => ({
  selectedLanguages: stored.language_pref ?? [],
  selectedProviders: stored.provider_pref ?? [],
  selectedGenres: stored.genre_pref ?? [],
  selectedCasts: stored.cast_pref ?? [],
  selectedCrews: stored.crew_pref ?? [],
  likedMoviesOrShows: [...(stored.movie_likes ?? []), ...(stored.show_likes ?? [])],
  dislikedMoviesOrShows: [...(stored.movie_dislikes ?? []), ...(stored.show_dislikes ?? [])],
});

const setChoices = <State extends PreferencesState>(
  state: State,
  choices: Omit<UserChoices, 'likedMoviesOrShows' | 'dislikedMoviesOrShows'>,
): State => {
  const { selectedLanguages, selectedProviders, selectedGenres, selectedCasts, selectedCrews } = choices;
  return {
    ...state,
    languages: { ...state.languages, selectedLanguages },
    ottProviders: { ...state.ottProviders, selectedProviders },
    onboardGenres: { ...state.onboardGenres, selectedGenres },
    onboardCasts: { ...state.onboardCasts, selectedCasts },
    onboardCrews: { ...state.onboardCrews, selectedCrews },
  };
};

/** On slow phones, the user may choose again before the saved choices are read. The new ones take precedence. */
const preferCurrent = <Option>(current: Option[], saved?: Option[]): Option[] =>
  current.length > 0 ? current : toCurrentShape(current, saved);

const mergeRatings = (deck: SwipeDeck, saved?: Partial<SwipeDeck>): SwipeDeck => ({
  ...deck,
  likedMoviesOrShows: removeDuplicates([...(saved?.likedMoviesOrShows ?? []), ...deck.likedMoviesOrShows]),
  dislikedMoviesOrShows: removeDuplicates([
    ...(saved?.dislikedMoviesOrShows ?? []),
    ...deck.dislikedMoviesOrShows,
  ]),
});

const startLoadingMore =
  (key: PickerKey) =>
  <State extends PreferencesState>(state: State) =>
    withPickerChanges(state, key, { loadMore: true });
const endLoadingMore =
  (key: PickerKey) =>
  <State extends PreferencesState>(state: State) =>
    withPickerChanges(state, key, { loadMore: false });

/** The lists for choosing languages, services, genres, actors and filmmakers. Reloading one keeps the choices. */
export const preferencePickerCases = {
  INITIATE_FETCH_LANGUAGES: (state) => withPickerChanges(state, 'languages', { loading: true, data: [] }),
  FETCH_LANGUAGES_SUCCESS: (state, { data }: ListPage<LanguageOption>) =>
    withPickerChanges(state, 'languages', { loading: false, data: data ?? [] }),
  FETCH_LANGUAGES_FAILURE: (state) => withPickerChanges(state, 'languages', { loading: false, data: [] }),
  UPDATE_SELECTED_LANGUAGES: (state, selectedLanguages: LanguageOption[]) =>
    withPickerChanges(state, 'languages', { selectedLanguages }),

  INITIATE_FETCH_OTT_PROVIDERS: (state) => withPickerChanges(state, 'ottProviders', loadingList),
  FETCH_OTT_PROVIDERS_SUCCESS: (state, page: ListPage<ProviderOption>) =>
    withPickerChanges(state, 'ottProviders', replaceOptions(page.data ?? [], page)),
  FETCH_OTT_PROVIDERS_FAILURE: (state) =>
    withPickerChanges(state, 'ottProviders', { loading: false, ...noOptions }),
  INITIATE_FETCH_MORE_OTT_PROVIDERS: startLoadingMore('ottProviders'),
  FETCH_MORE_OTT_PROVIDERS_SUCCESS: (state, page: ListPage<ProviderOption>) =>
    withPickerChanges(state, 'ottProviders', appendOptions(state.ottProviders.data, page.data ?? [], page)),
  FETCH_MORE_OTT_PROVIDERS_FAILURE: endLoadingMore('ottProviders'),
  UPDATE_SELECTED_PROVIDERS: (state, selectedProviders: ProviderOption[]) =>
    withPickerChanges(state, 'ottProviders', { selectedProviders }),

  INITIATE_FETCH_GENRES_LIST: (state) =>
    withPickerChanges(state, 'onboardGenres', { ...loadingList, lastPage: 0, currentPage: 0 }),
  // Genres come in a single page. Those without an `icon_url` field can't be chosen.
  FETCH_GENRES_SUCCESS: (state, genres: GenreOption[]) =>
    withPickerChanges(state, 'onboardGenres', {
      ...emptyList,
      lastPage: 0,
      currentPage: 0,
      data: genres.filter((genre) => genre && 'icon_url' in genre),
    }),
  FETCH_GENRES_FAILURE: (state) =>
    withPickerChanges(state, 'onboardGenres', { ...emptyList, lastPage: 0, currentPage: 0 }),
  UPDATE_SELECTED_GENRES: (state, selectedGenres: GenreOption[]) =>
    withPickerChanges(state, 'onboardGenres', { selectedGenres }),
  SELECT_ONBOARD_GENRES: (state, genre: GenreOption) =>
    withPickerChanges(state, 'onboardGenres', {
      selectedGenres: toggleItem(state.onboardGenres.selectedGenres, genre, '_id'),
    }),
  SELECT_ALL_GENRES: (state) =>
    withPickerChanges(state, 'onboardGenres', { selectedGenres: state.onboardGenres.data }),
  UNSELECT_ALL_GENRES: (state) => withPickerChanges(state, 'onboardGenres', { selectedGenres: [] }),

  INITIATE_FETCH_ONBOARDING_CASTS: (state) =>
    withPickerChanges(state, 'onboardCasts', { ...loadingList, isUpdatedCast: false }),
  FETCH_ONBOARDING_CASTS_SUCCESS: (state, page: ListPage<CastEntry>) =>
    withPickerChanges(state, 'onboardCasts', {
      ...replaceOptions(toCastOptions(page.data), page),
      totalCount: page.response?.totalDocuments || 0,
    }),
  FETCH_ONBOARDING_CASTS_FAILURE: (state) =>
    withPickerChanges(state, 'onboardCasts', { loading: false, ...noOptions }),
  INITIATE_FETCH_MORE_ONBOARDING_CASTS: startLoadingMore('onboardCasts'),
  FETCH_MORE_ONBOARDING_CASTS_SUCCESS: (state, page: ListPage<CastEntry>) =>
    withPickerChanges(
      state,
      'onboardCasts',
      appendOptions(state.onboardCasts.data, toCastOptions(page.data), page),
    ),
  FETCH_MORE_ONBOARDING_CASTS_FAILURE: endLoadingMore('onboardCasts'),
  UPDATE_SELECTED_CASTS: (state, selectedCasts: CastOption[]) =>
    withPickerChanges(state, 'onboardCasts', { selectedCasts }),
  SELECT_ONBOARD_CAST: (state, person: CastOption) =>
    withPickerChanges(state, 'onboardCasts', {
      selectedCasts: toggleItem(state.onboardCasts.selectedCasts, person, 'name'),
    }),
  SELECT_ALL_CASTS: (state) =>
    withPickerChanges(state, 'onboardCasts', { selectedCasts: state.onboardCasts.data }),
  UNSELECT_ALL_CASTS: (state) => withPickerChanges(state, 'onboardCasts', { selectedCasts: [] }),

  INITIATE_FETCH_ONBOARDING_CREW: (state) =>
    withPickerChanges(state, 'onboardCrews', { ...loadingList, isUpdatedCrew: false }),
  FETCH_ONBOARDING_CREW_SUCCESS: (state, page: ListPage<CrewEntry>) =>
    withPickerChanges(state, 'onboardCrews', {
      ...replaceOptions(toCrewOptions(page.data), page),
      totalCount: page.response?.totalDocuments || 0,
      loadMore: false,
    }),
  FETCH_ONBOARDING_CREW_FAILURE: (state) => withPickerChanges(state, 'onboardCrews', emptyList),
  INITIATE_FETCH_MORE_ONBOARDING_CREW: startLoadingMore('onboardCrews'),
  FETCH_MORE_ONBOARDING_CREW_SUCCESS: (state, page: ListPage<CrewEntry>) =>
    withPickerChanges(
      state,
      'onboardCrews',
      appendOptions(state.onboardCrews.data, toCrewOptions(page.data), page),
    ),
  FETCH_MORE_ONBOARDING_CREW_FAILURE: endLoadingMore('onboardCrews'),
  UPDATE_SELECTED_CREWS: (state, selectedCrews: CrewOption[]) =>
    withPickerChanges(state, 'onboardCrews', { selectedCrews }),
  SELECT_ONBOARD_CREW: (state, person: CrewOption) =>
    withPickerChanges(state, 'onboardCrews', {
      selectedCrews: toggleItem(state.onboardCrews.selectedCrews, person, '_id'),
    }),
  SELECT_ALL_CREWS: (state) =>
    withPickerChanges(state, 'onboardCrews', { selectedCrews: state.onboardCrews.data }),
  UNSELECT_ALL_CREWS: (state) => withPickerChanges(state, 'onboardCrews', { selectedCrews: [] }),

  SYNC_USER_PREFERENCES: (state, stored: StoredUserPreferences) => {
    const { likedMoviesOrShows, dislikedMoviesOrShows, ...choices } = toUserChoices(stored);
    return {
      ...setChoices(state, choices),
      onboardingMovies: { ...state.onboardingMovies, likedMoviesOrShows, dislikedMoviesOrShows },
    };
  },

  RETRIEVE_APP_STATE: (state, saved: Partial<PreferencesState>) => ({
    ...setChoices(state, {
      selectedLanguages: preferCurrent(state.languages.selectedLanguages, saved.languages?.selectedLanguages),
      selectedProviders: preferCurrent(
        state.ottProviders.selectedProviders,
        saved.ottProviders?.selectedProviders,
      ),
      selectedGenres: preferCurrent(state.onboardGenres.selectedGenres, saved.onboardGenres?.selectedGenres),
      selectedCasts: preferCurrent(state.onboardCasts.selectedCasts, saved.onboardCasts?.selectedCasts),
      selectedCrews: preferCurrent(state.onboardCrews.selectedCrews, saved.onboardCrews?.selectedCrews),
    }),
    onboardingMovies: mergeRatings(state.onboardingMovies, saved.onboardingMovies),
  }),
} satisfies SharedCases<PreferencesState, SharedActionType>;
