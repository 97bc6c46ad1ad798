import type { StoredUserPreferences } from '@/constants/records';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import type { PartCases } from '../cases';
import { toCurrentShape } from '../savedRecords';
import type { SharedActionType } from '../sharedActionNames';
import type {
  CastOption,
  Choices,
  CrewOption,
  GenreOption,
  LanguageOption,
  ListPage,
  Picker,
  PreferencesState,
  ProviderOption,
  SwipeDeck,
} from '../types';
import { toggleItem } from './lists';

type PickerKey = 'ottProviders' | 'onboardGenres' | 'onboardCasts' | 'onboardCrews';

const change = <State extends PreferencesState, Key extends keyof PreferencesState>(
  state: State,
  key: Key,
  changes: Partial<PreferencesState[Key]>,
): State => ({
  ...state,
  [key]: { ...state[key], ...changes },
});

const nothingLoaded = { data: [], totalCount: 0, nextPage: 0 };
const empty = { ...nothingLoaded, loading: false, loadMore: false };
const waiting = { ...nothingLoaded, loading: true, loadMore: false };

type Person = { _id?: string; name?: string; headshot?: string | null };
type CastEntry = { cast?: Person | null };
/** Film-makers come as a nested record, or as a name beside its picture. */
type CrewEntry = { _id?: string; crew?: Person | string | null; crew_url?: string | null };

const castOptions = (entries?: (CastEntry | null)[] | null): CastOption[] =>
  (entries ?? []).flatMap((entry) =>
    entry?.cast ? { _id: entry.cast._id, name: entry.cast.name, image_url: entry.cast.headshot } : [],
  );

const crewOptions = (entries?: (CrewEntry | null)[] | null): CrewOption[] =>
  (entries ?? []).flatMap((entry) => {
    if (!entry?.crew) return [];
    const person: Person = typeof entry.crew === 'string' ? { name: entry.crew } : entry.crew;
    return {
      _id: person._id || entry._id,
      crew: person.name,
      crew_url: person.headshot || entry.crew_url,
    };
  });

/** The first page replaces the options. */
const firstPage = <Option>(data: Option[], { response }: ListPage<unknown>): Partial<Picker<Option>> => ({
  loading: false,
  data,
  totalCount: response?.totalDocuments,
  nextPage: response?.nextPage || 0,
});

/** Later pages are appended. */
const appendPage = <Option extends object>(
  old: Option[],
  data: Option[],
  { response }: ListPage<unknown>,
) => ({
  loadMore: false,
  data: removeDuplicates([...old, ...data]),
  totalCount: response?.totalDocuments,
  nextPage: response?.nextPage || 0,
});

/** The user's choices, as stored on the server. */
export const toChoices = (stored: StoredUserPreferences): Choices => ({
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
  choices: Omit<Choices, 'likedMoviesOrShows' | 'dislikedMoviesOrShows'>,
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

/** On slow phones, the user may choose again before the stored choices are read. The new ones take precedence. */
const preferCurrent = <Option>(now: Option[], kept?: Option[]): Option[] =>
  now.length > 0 ? now : toCurrentShape(now, kept);

const withRatings = (deck: SwipeDeck, kept?: Partial<SwipeDeck>): SwipeDeck => ({
  ...deck,
  likedMoviesOrShows: removeDuplicates([...(kept?.likedMoviesOrShows ?? []), ...deck.likedMoviesOrShows]),
  dislikedMoviesOrShows: removeDuplicates([
    ...(kept?.dislikedMoviesOrShows ?? []),
    ...deck.dislikedMoviesOrShows,
  ]),
});

const loadMore =
  (key: PickerKey, isLoading: boolean) =>
  <State extends PreferencesState>(state: State) =>
    change(state, key, { loadMore: isLoading });

/** The lists for choosing languages, services, genres, actors and film-makers. Reloading one keeps the choices. */
export const pickerCases = {
  INITIATE_FETCH_LANGUAGES: (state) => change(state, 'languages', { loading: true, data: [] }),
  FETCH_LANGUAGES_SUCCESS: (state, { data }: ListPage<LanguageOption>) =>
    change(state, 'languages', { loading: false, data: data ?? [] }),
  FETCH_LANGUAGES_FAILURE: (state) => change(state, 'languages', { loading: false, data: [] }),
  UPDATE_SELECTED_LANGUAGES: (state, selectedLanguages: LanguageOption[]) =>
    change(state, 'languages', { selectedLanguages }),

  INITIATE_FETCH_OTT_PROVIDERS: (state) => change(state, 'ottProviders', waiting),
  FETCH_OTT_PROVIDERS_SUCCESS: (state, page: ListPage<ProviderOption>) =>
    change(state, 'ottProviders', firstPage(page.data ?? [], page)),
  FETCH_OTT_PROVIDERS_FAILURE: (state) => change(state, 'ottProviders', { loading: false, ...nothingLoaded }),
  INITIATE_FETCH_MORE_OTT_PROVIDERS: loadMore('ottProviders', true),
  FETCH_MORE_OTT_PROVIDERS_SUCCESS: (state, page: ListPage<ProviderOption>) =>
    change(state, 'ottProviders', appendPage(state.ottProviders.data, page.data ?? [], page)),
  FETCH_MORE_OTT_PROVIDERS_FAILURE: loadMore('ottProviders', false),
  UPDATE_SELECTED_PROVIDERS: (state, selectedProviders: ProviderOption[]) =>
    change(state, 'ottProviders', { selectedProviders }),

  INITIATE_FETCH_GENRES_LIST: (state) =>
    change(state, 'onboardGenres', { ...waiting, lastPage: 0, currentPage: 0 }),
  // Genres come in a single page. Those without a picture field can't be chosen.
  FETCH_GENRES_SUCCESS: (state, genres: GenreOption[]) =>
    change(state, 'onboardGenres', {
      ...empty,
      lastPage: 0,
      currentPage: 0,
      data: genres.filter((genre) => genre && 'icon_url' in genre),
    }),
  FETCH_GENRES_FAILURE: (state) => change(state, 'onboardGenres', { ...empty, lastPage: 0, currentPage: 0 }),
  UPDATE_SELECTED_GENRES: (state, selectedGenres: GenreOption[]) =>
    change(state, 'onboardGenres', { selectedGenres }),
  SELECT_ONBOARD_GENRES: (state, genre: GenreOption) =>
    change(state, 'onboardGenres', {
      selectedGenres: toggleItem(state.onboardGenres.selectedGenres, genre, '_id'),
    }),
  SELECT_ALL_GENRES: (state) => change(state, 'onboardGenres', { selectedGenres: state.onboardGenres.data }),
  UNSELECT_ALL_GENRES: (state) => change(state, 'onboardGenres', { selectedGenres: [] }),

  INITIATE_FETCH_ONBOARDING_CASTS: (state) =>
    change(state, 'onboardCasts', { ...waiting, isUpdatedCast: false }),
  FETCH_ONBOARDING_CASTS_SUCCESS: (state, page: ListPage<CastEntry>) =>
    change(state, 'onboardCasts', {
      ...firstPage(castOptions(page.data), page),
      totalCount: page.response?.totalDocuments || 0,
    }),
  FETCH_ONBOARDING_CASTS_FAILURE: (state) =>
    change(state, 'onboardCasts', { loading: false, ...nothingLoaded }),
  INITIATE_FETCH_MORE_ONBOARDING_CASTS: loadMore('onboardCasts', true),
  FETCH_MORE_ONBOARDING_CASTS_SUCCESS: (state, page: ListPage<CastEntry>) =>
    change(state, 'onboardCasts', appendPage(state.onboardCasts.data, castOptions(page.data), page)),
  FETCH_MORE_ONBOARDING_CASTS_FAILURE: loadMore('onboardCasts', false),
  UPDATE_SELECTED_CASTS: (state, selectedCasts: CastOption[]) =>
    change(state, 'onboardCasts', { selectedCasts }),
  SELECT_ONBOARD_CAST: (state, person: CastOption) =>
    change(state, 'onboardCasts', {
      selectedCasts: toggleItem(state.onboardCasts.selectedCasts, person, 'name'),
    }),
  SELECT_ALL_CASTS: (state) => change(state, 'onboardCasts', { selectedCasts: state.onboardCasts.data }),
  UNSELECT_ALL_CASTS: (state) => change(state, 'onboardCasts', { selectedCasts: [] }),

  INITIATE_FETCH_ONBOARDING_CREW: (state) =>
    change(state, 'onboardCrews', { ...waiting, isUpdatedCrew: false }),
  FETCH_ONBOARDING_CREW_SUCCESS: (state, page: ListPage<CrewEntry>) =>
    change(state, 'onboardCrews', {
      ...firstPage(crewOptions(page.data), page),
      totalCount: page.response?.totalDocuments || 0,
      loadMore: false,
    }),
  FETCH_ONBOARDING_CREW_FAILURE: (state) => change(state, 'onboardCrews', empty),
  INITIATE_FETCH_MORE_ONBOARDING_CREW: loadMore('onboardCrews', true),
  FETCH_MORE_ONBOARDING_CREW_SUCCESS: (state, page: ListPage<CrewEntry>) =>
    change(state, 'onboardCrews', appendPage(state.onboardCrews.data, crewOptions(page.data), page)),
  FETCH_MORE_ONBOARDING_CREW_FAILURE: loadMore('onboardCrews', false),
  UPDATE_SELECTED_CREWS: (state, selectedCrews: CrewOption[]) =>
    change(state, 'onboardCrews', { selectedCrews }),
  SELECT_ONBOARD_CREW: (state, person: CrewOption) =>
    change(state, 'onboardCrews', {
      selectedCrews: toggleItem(state.onboardCrews.selectedCrews, person, '_id'),
    }),
  SELECT_ALL_CREWS: (state) => change(state, 'onboardCrews', { selectedCrews: state.onboardCrews.data }),
  UNSELECT_ALL_CREWS: (state) => change(state, 'onboardCrews', { selectedCrews: [] }),

  SYNC_USER_PREFERENCES: (state, stored: StoredUserPreferences) => {
    const { likedMoviesOrShows, dislikedMoviesOrShows, ...choices } = toChoices(stored);
    return {
      ...setChoices(state, choices),
      onboardingMovies: { ...state.onboardingMovies, likedMoviesOrShows, dislikedMoviesOrShows },
    };
  },

  /** The stored choices and ratings from the last run. */
  RETRIEVE_APP_STATE: (state, kept: Partial<PreferencesState>) => ({
    ...setChoices(state, {
      selectedLanguages: preferCurrent(state.languages.selectedLanguages, kept.languages?.selectedLanguages),
      selectedProviders: preferCurrent(
        state.ottProviders.selectedProviders,
        kept.ottProviders?.selectedProviders,
      ),
      selectedGenres: preferCurrent(state.onboardGenres.selectedGenres, kept.onboardGenres?.selectedGenres),
      selectedCasts: preferCurrent(state.onboardCasts.selectedCasts, kept.onboardCasts?.selectedCasts),
      selectedCrews: preferCurrent(state.onboardCrews.selectedCrews, kept.onboardCrews?.selectedCrews),
    }),
    onboardingMovies: withRatings(state.onboardingMovies, kept.onboardingMovies),
  }),
} satisfies PartCases<PreferencesState, SharedActionType>;
