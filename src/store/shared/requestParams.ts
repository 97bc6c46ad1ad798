import { CONTENT_TYPE } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS } from '@/constants/sortAndRefine';
import { commaSeparatedValues } from '@/utils/values';
import type {
  UserChoices,
  LanguageOption,
  OnboardingRefineState,
  RefineFilterPayload,
  RefineType,
} from '../types';
import { getActiveFilterPanes } from './filterKinds';

type Filter = RefineFilterPayload;
const PAGE_SIZE = 10;

const hasEntries = (list?: readonly unknown[] | null) => !!list?.length;
const joinIds = (list?: readonly object[] | null) => commaSeparatedValues(list, '_id');
const getContentType = ({ filteredByContentTypes: choice }: Filter) =>
  choice && 'content_type' in choice ? (choice.content_type as string) : undefined;
const getRuntime = ({ filteredByRuntime: choice }: Filter) =>
  choice && 'value' in choice ? (choice.value as number) : undefined;

/** The languages that an unfiltered list is limited to. A streaming service's page shows all languages. */
export const getDefaultLanguages = (
  { languages }: Pick<OnboardingRefineState, 'languages'>,
  pageName?: string,
): LanguageOption[] => (pageName === SCREENS.FOR_YOU_SHOWS_AND_MOVIES ? [] : languages.selectedLanguages);

/** The user's preferred languages don't count as a filter, because unfiltered lists already use them. */
export const isLanguageFilterApplied = ({
  filterByLanguages = [],
  defaultSelectedLanguages = [],
}: Pick<Filter, 'filterByLanguages' | 'defaultSelectedLanguages'>): boolean =>
  hasEntries(filterByLanguages) &&
  commaSeparatedValues(filterByLanguages, 'language') !==
    commaSeparatedValues(defaultSelectedLanguages, 'language');

// `applyFilter` skips these panes, because a rating range alone doesn't count as a filter, and
// `isLanguageFilterApplied` checks the languages.
const EXCLUDED_PANES: RefineType[] = [REFINE_DETAILS_SCREENS.RATING, REFINE_DETAILS_SCREENS.LANGUAGES];

/** Whether a page is filtered at all. Ignores the rating range, "My Subscription" and the preferred languages. */
export const applyFilter = (filter: Filter): boolean =>
  getActiveFilterPanes(filter, 'sent').some((pane) => !EXCLUDED_PANES.includes(pane)) ||
  isLanguageFilterApplied(filter) ||
  [
    filter.filterByMovies,
    filter.filterByShows,
    filter.filterByFreeProviders,
    filter.filterByMyProviders,
  ].includes(true);

/** Recommendation requests identify rated titles by `id` if possible. Saved preferences use `_id`. */
const joinRatedTitleIds = (titles: readonly TitleRecord[], contentType: string): string =>
  titles
    .filter((title) => title?.content_type === contentType)
    .map(({ id, _id }) => id || _id)
    .join(',');
const getFormattedMovieIDs = (titles: readonly TitleRecord[]): string =>
  joinRatedTitleIds(titles, CONTENT_TYPE.MOVIE);
const getFormattedShowIDs = (titles: readonly TitleRecord[]): string =>
  joinRatedTitleIds(titles, CONTENT_TYPE.SHOW);

/** Returns the start of the runtime range that ends at the given number of minutes. */
function runtimeFromValue(minutes: number): number {
  if (minutes > 180) return 180;
  if (minutes > 120) return minutes - 60;
  return minutes > 60 ? minutes - 30 : minutes - 14;
}

// `content_type` also tells the server which pill is on. If several are, the last one here wins.
const getPillParams = (filter: Filter): { price?: string; content_type?: string } => ({
  ...(filter.filterByFreeProviders && { price: 'free', content_type: 'free' }),
  ...(filter.filterByMovies && { content_type: 'movie' }),
  ...(filter.filterByShows && { content_type: 'show' }),
  ...(filter.filterByMyProviders && { content_type: 'provider' }),
});

export const joinFilterLanguageNames = ({ filterByLanguages, defaultSelectedLanguages }: Filter) =>
  commaSeparatedValues(
    hasEntries(filterByLanguages) ? filterByLanguages : defaultSelectedLanguages,
    'language',
  );

/** Returns the user's general taste, which the server takes into account with every filter. */
export const getTasteParams = ({
  onboardingMovies: { likedMoviesOrShows = [], dislikedMoviesOrShows = [] },
  ...preferences
}: OnboardingRefineState) => ({
  movie_liked_ids: getFormattedMovieIDs(likedMoviesOrShows),
  movie_unliked_ids: getFormattedMovieIDs(dislikedMoviesOrShows),
  show_liked_ids: getFormattedShowIDs(likedMoviesOrShows),
  show_unliked_ids: getFormattedShowIDs(dislikedMoviesOrShows),
  providers: joinIds(preferences.ottProviders.selectedProviders),
  genres: joinIds(preferences.onboardGenres.selectedGenres),
  casts: joinIds(preferences.onboardCasts.selectedCasts),
  crews: joinIds(preferences.onboardCrews.selectedCrews),
});

/** The filters for recommendations, except the languages. */
export function getParamsForFilteredRecommendations(filter: Filter) {
  const runtime = getRuntime(filter);
  return {
    limit: PAGE_SIZE,
    genresRefine: joinIds(filter.filterByGenres),
    providersRefine: joinIds(filter.filterByStreamingServices),
    strimzo_rating_from: filter.filterStrimzoRatingFrom ?? 0,
    strimzo_rating_to: filter.filterStrimzoRatingTo ?? 10,
    price: commaSeparatedValues(filter.filterByPrices, 'value'),
    quality: commaSeparatedValues(filter.filteredByQualitys, 'title'),
    certification: commaSeparatedValues(filter.filteredByCertifications, 'certification'),
    content_type: getContentType(filter) ?? '',
    runtime_from: runtime ? runtimeFromValue(runtime) : '',
    runtime_to: runtime || '',
    is_onboarding: filter.isOnboarding ?? true,
    isRefine: filter.isRefine ?? false,
    is_subscribed: filter.is_subscribed ?? false,
    ...getPillParams(filter),
  };
}

/** The query for the titles of one streaming service. The client omits null values. */
export function getParamsForFilteredRecommendationsOfMoviesAndShows(
  filter: Filter & { providers?: string | null },
) {
  const { defaultSelectedProviders, defaultSelectedGenres } = filter;
  return {
    limit: PAGE_SIZE,
    language: joinFilterLanguageNames(filter) || null,
    provider: hasEntries(defaultSelectedProviders)
      ? joinIds(defaultSelectedProviders)
      : (filter.providers ?? null),
    genre: hasEntries(defaultSelectedGenres)
      ? joinIds(defaultSelectedGenres)
      : commaSeparatedValues(filter.filterByGenres, 'name') || null,
    subscription_type: commaSeparatedValues(filter.filterByPrices, 'value') || null,
    quality: commaSeparatedValues(filter.filteredByQualitys, 'title') || null,
    ...getPillParams(filter),
  };
}

export function getUserPreferencesParams(choices: UserChoices) {
  const joinIdsOfType = (titles: TitleRecord[], contentType: string) =>
    joinIds(titles.filter((title) => title?.content_type === contentType));
  return {
    genre_pref: joinIds(choices.selectedGenres),
    provider_pref: joinIds(choices.selectedProviders),
    language_pref: joinIds(choices.selectedLanguages),
    cast_pref: joinIds(choices.selectedCasts),
    crew_pref: joinIds(choices.selectedCrews),
    movie: {
      movie_likes: joinIdsOfType(choices.likedMoviesOrShows, CONTENT_TYPE.MOVIE),
      movie_dislikes: joinIdsOfType(choices.dislikedMoviesOrShows, CONTENT_TYPE.MOVIE),
    },
    show: {
      show_likes: joinIdsOfType(choices.likedMoviesOrShows, CONTENT_TYPE.SHOW),
      show_dislikes: joinIdsOfType(choices.dislikedMoviesOrShows, CONTENT_TYPE.SHOW),
    },
  };
}
export type UserPreferencesRequest = ReturnType<typeof getUserPreferencesParams>;
