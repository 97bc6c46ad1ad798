import type { EpisodeRecord, PersonDetailRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { unrefinedPage } from '@/store/shared/preferencesStart';
import type { ContextText } from '../actions';
import { personTitles } from '@/utils/title/personTitles';
import { noTitles } from '../initialStoreState';
import type { StoreState, UserReview } from '../types';

const changeTitle = (state: StoreState, changes: Partial<StoreState['movieOrShowDetail']>) => ({
  ...state,
  movieOrShowDetail: { ...state.movieOrShowDetail, ...changes },
});
const changePerson = (state: StoreState, changes: Partial<StoreState['actorDetail']>) => ({
  ...state,
  actorDetail: { ...state.actorDetail, ...changes },
});

const countReaction =
  (counter: 'like' | 'dislike') =>
  (state: StoreState, { id }: Pick<UserReview, 'id'>): StoreState => ({
    ...state,
    userReviews: {
      ...state.userReviews,
      reviews: state.userReviews.reviews.map((review) =>
        review.id === id ? { ...review, [counter]: review[counter] + 1 } : review,
      ),
    },
  });

type EpisodeFilter = { seasonNumber: number | null; releaseYear: number | null };

/** By season or by year. With both or neither given, all episodes count. */
function matches(episode: EpisodeRecord, { seasonNumber, releaseYear }: EpisodeFilter) {
  if (releaseYear == null && seasonNumber != null) return episode.season_number === seasonNumber;
  if (seasonNumber == null && releaseYear != null)
    return new Date(episode.air_date ?? '').getFullYear() === releaseYear;
  return true;
}

const emptySimilar = (list: 'similarMovies' | 'similarShows') => (state: StoreState) =>
  changeTitle(state, {
    [list]: { ...state.movieOrShowDetail[list], data: [], actualData: [], loading: false },
  });

/** The person page, reviews, episodes, and what one page leaves for the next. */
export const titleAndPeopleCases = {
  INITIATE_FETCH_ACTOR_DETAIL: (state) =>
    changePerson(state, { loading: true, data: {}, movies: noTitles, popular_for: noTitles }),
  FETCH_ACTOR_DETAIL_SUCCESS: (state, person: PersonDetailRecord) => {
    const { titles, knownFor } = personTitles(person);
    return changePerson(state, {
      loading: false,
      data: person,
      movies: { ...state.actorDetail.movies, data: titles, actualData: titles },
      popular_for: { ...state.actorDetail.popular_for, data: knownFor, actualData: knownFor },
    });
  },
  FETCH_ACTOR_DETAIL_FAILURE: (state) => changePerson(state, { loading: false, data: {} }),

  USER_REVIEW_LIKE: countReaction('like'),
  USER_REVIEW_DISLIKE: countReaction('dislike'),

  FILTER_EPISODES: (state, filter: EpisodeFilter) => {
    const { episodes } = state.movieOrShowDetail;
    const filteredData = episodes.data
      .filter((episode) => matches(episode, filter))
      .sort((a, b) => Number(a.episode_number) - Number(b.episode_number));
    return changeTitle(state, { episodes: { ...episodes, filteredData, applyFilter: true } });
  },
  SORT_EPISODES: (state, filteredData: EpisodeRecord[]) =>
    changeTitle(state, {
      episodes: { ...state.movieOrShowDetail.episodes, filteredData, applyFilter: true },
    }),

  INITIATE_FETCH_SIMILAR_MOVIES: (state) => ({
    ...changeTitle(state, { similarMovies: { ...noTitles, loading: true } }),
    refine: { ...state.refine, similarMovies: unrefinedPage },
  }),
  FETCH_SIMILAR_MOVIES_FAILURE: emptySimilar('similarMovies'),
  FETCH_SIMILAR_SHOWS_FAILURE: emptySimilar('similarShows'),

  SHOW_SELECTED_PROVIDER: (state, showSelectedProvider: boolean) => ({ ...state, showSelectedProvider }),
  SELECTED_CARD: (state, selectedCardInForYou: number) => ({ ...state, selectedCardInForYou }),
  STORE_PROVIDER_ID: (state, currentProviderId: string) => ({ ...state, currentProviderId }),
  SIMILAR_TITLE_DATA: (state, { seoKey, type, strimzoId }: StoreState['similarTitleData']) => ({
    ...state,
    similarTitleData: { seoKey, type, strimzoId },
  }),
} satisfies Cases<StoreState, ContextText>;
