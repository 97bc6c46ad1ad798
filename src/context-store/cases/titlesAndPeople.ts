import { parseDate } from '@/constants/parseDate';
import type { EpisodeRecord, PersonDetailRecord } from '@/constants/records';
import { REFINE_DETAILS_SCREENS, SORT_BY } from '@/constants/sortAndRefine';
import type { Cases } from '@/store/cases';
import type { RefinePage } from '@/store/types';
import { compareEpisodeNumbers } from '@/utils/title/episodeOrder';
import { getPersonTitles } from '@/utils/title/getPersonTitles';
import type { ContextActionType } from '../actions';
import { createLoadingPerson, noTitles } from '../initialStoreState';
import type { StoreState, UserReviewRecord } from '../types';

const incrementReviewCounter =
  (counter: 'like' | 'dislike') =>
  (state: StoreState, { id }: Pick<UserReviewRecord, 'id'>): StoreState => ({
    ...state,
    userReviews: {
      ...state.userReviews,
      reviews: state.userReviews.reviews.map((review) =>
        review.id === id ? { ...review, [counter]: review[counter] + 1 } : review,
      ),
    },
  });

const withTitleDetailChanges = (state: StoreState, changes: Partial<StoreState['movieOrShowDetail']>) => ({
  ...state,
  movieOrShowDetail: { ...state.movieOrShowDetail, ...changes },
});

const setFilteredEpisodes = (state: StoreState, filteredData: EpisodeRecord[]) =>
  withTitleDetailChanges(state, {
    episodes: { ...state.movieOrShowDetail.episodes, filteredData, applyFilter: true },
  });

type EpisodeFilter = { seasonNumber: number | null; releaseYear: number | null };

/**
 * Filters the episodes by season or by year. If both or neither is given, returns the store's own list, which the
 * caller then sorts in place.
 */
function filterEpisodes(episodes: EpisodeRecord[], { seasonNumber, releaseYear }: EpisodeFilter) {
  if ((seasonNumber === null) === (releaseYear === null)) return episodes;
  return episodes.filter(
    ({ season_number, air_date }) =>
      season_number === seasonNumber || parseDate(air_date)?.getFullYear() === releaseYear,
  );
}

/** Like `unrefinedPage`, but only with the filters that similar titles have. */
const unrefinedSimilarTitlesPage: RefinePage = {
  applyFilter: false,
  applySort: false,
  sortIndex: 0,
  sortType: SORT_BY.RELEVANCE,
  selectedType: REFINE_DETAILS_SCREENS.STREAMING_SERVICES,
  filter: {
    streamingServices: [],
    filteredLanguages: [],
    filteredGenres: [],
    filteredReleaseYears: [],
    filterByMovies: false,
    filterByShows: false,
    filterByMyProviders: false,
    filterByFreeProviders: false,
    is_subscribed: false,
  },
  selectedStreamingServices: [],
  selectedLanguages: [],
  selectedReleaseYears: [],
  selectedGenres: [],
};

const clearSimilarTitles = (list: 'similarMovies' | 'similarShows') => (state: StoreState) =>
  withTitleDetailChanges(state, {
    [list]: { ...state.movieOrShowDetail[list], data: [], actualData: [], loading: false },
  });

export const titleAndPersonCases = {
  INITIATE_FETCH_ACTOR_DETAIL: (state) => ({
    ...state,
    actorDetail: createLoadingPerson({ areTitlesLoading: false }),
  }),
  FETCH_ACTOR_DETAIL_SUCCESS: (state, person: PersonDetailRecord) => {
    const { titles, popularFor } = getPersonTitles(person);
    const { movies, popular_for } = state.actorDetail;
    const actorDetail = {
      loading: false,
      data: person,
      movies: { ...movies, data: titles, actualData: titles },
      popular_for: { ...popular_for, data: popularFor, actualData: popularFor },
    };
    return { ...state, actorDetail };
  },
  FETCH_ACTOR_DETAIL_FAILURE: (state) => ({
    ...state,
    actorDetail: { ...state.actorDetail, loading: false, data: {} },
  }),

  USER_REVIEW_LIKE: incrementReviewCounter('like'),
  USER_REVIEW_DISLIKE: incrementReviewCounter('dislike'),

  FILTER_EPISODES: (state, filter: EpisodeFilter) =>
    setFilteredEpisodes(
      state,
      filterEpisodes(state.movieOrShowDetail.episodes.data, filter).sort(compareEpisodeNumbers),
    ),
  SORT_EPISODES: setFilteredEpisodes,

  INITIATE_FETCH_SIMILAR_MOVIES: (state) => ({
    ...withTitleDetailChanges(state, { similarMovies: { ...noTitles, loading: true } }),
    refine: { ...state.refine, similarMovies: unrefinedSimilarTitlesPage },
  }),
  FETCH_SIMILAR_MOVIES_FAILURE: clearSimilarTitles('similarMovies'),
  FETCH_SIMILAR_SHOWS_FAILURE: clearSimilarTitles('similarShows'),

  SHOW_SELECTED_PROVIDER: (state, showSelectedProvider: boolean) => ({ ...state, showSelectedProvider }),
  SELECTED_CARD: (state, selectedCardInForYou: number) => ({ ...state, selectedCardInForYou }),
  STORE_PROVIDER_ID: (state, currentProviderId: string) => ({ ...state, currentProviderId }),
  UPDATE_MOVIE_TRAILER_BUTTON: (state, isOn: boolean) => ({ ...state, showMovieButtonEnabled: isOn }),
  REFRESH_MOVIE_DETAILS: (state, { refreshMovieDetailFlag }: Pick<StoreState, 'refreshMovieDetailFlag'>) => ({
    ...state,
    refreshMovieDetailFlag,
  }),
  SIMILAR_TITLE_DATA: (state, { seoKey, type, strimzoId }: StoreState['similarTitleData']) => ({
    ...state,
    similarTitleData: { seoKey, type, strimzoId },
  }),
} satisfies Cases<StoreState, ContextActionType>;
