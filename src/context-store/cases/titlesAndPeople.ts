import { readDate } from '@/constants/readDate';
import type { EpisodeRecord, PersonDetailRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { changePages } from '@/store/reducers/refineChoices';
import { unrefinedPage } from '@/store/reducers/refineStart';
import { byNumber } from '@/utils/title/episodeOrder';
import { personTitles } from '@/utils/title/personTitles';
import type { ContextText } from '../actions';
import { noPerson, noTitles } from '../initialStoreState';
import type { StoreState, UserReview } from '../types';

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

const changeTitle = (state: StoreState, changes: Partial<StoreState['movieOrShowDetail']>) => ({
  ...state,
  movieOrShowDetail: { ...state.movieOrShowDetail, ...changes },
});

const showEpisodes = (state: StoreState, filteredData: EpisodeRecord[]) =>
  changeTitle(state, { episodes: { ...state.movieOrShowDetail.episodes, filteredData, applyFilter: true } });

type EpisodeFilter = { seasonNumber: number | null; releaseYear: number | null };

/** By season or by year. With both or neither given, all episodes count. */
const isWanted = (episode: EpisodeRecord, { seasonNumber, releaseYear }: EpisodeFilter) =>
  (seasonNumber === null) === (releaseYear === null) ||
  episode.season_number === seasonNumber ||
  readDate(episode.air_date)?.getFullYear() === releaseYear;

const loseSimilar = (list: 'similarMovies' | 'similarShows') => (state: StoreState) =>
  changeTitle(state, {
    [list]: { ...state.movieOrShowDetail[list], data: [], actualData: [], loading: false },
  });

/** The person page, reviews, episodes, and what one page leaves for the next. */
export const titleAndPeopleCases = {
  INITIATE_FETCH_ACTOR_DETAIL: (state) => ({ ...state, actorDetail: noPerson(false) }),
  FETCH_ACTOR_DETAIL_SUCCESS: (state, person: PersonDetailRecord) => {
    const { titles, knownFor } = personTitles(person);
    const { movies, popular_for } = state.actorDetail;
    const actorDetail = {
      loading: false,
      data: person,
      movies: { ...movies, data: titles, actualData: titles },
      popular_for: { ...popular_for, data: knownFor, actualData: knownFor },
    };
    return { ...state, actorDetail };
  },
  FETCH_ACTOR_DETAIL_FAILURE: (state) => ({
    ...state,
    actorDetail: { ...state.actorDetail, loading: false, data: {} },
  }),

  USER_REVIEW_LIKE: countReaction('like'),
  USER_REVIEW_DISLIKE: countReaction('dislike'),

  FILTER_EPISODES: (state, filter: EpisodeFilter) => {
    const wanted = state.movieOrShowDetail.episodes.data.filter((episode) => isWanted(episode, filter));
    return showEpisodes(state, wanted.sort(byNumber));
  },
  SORT_EPISODES: showEpisodes,

  INITIATE_FETCH_SIMILAR_MOVIES: (state) => {
    const cleared = changeTitle(state, { similarMovies: { ...noTitles, loading: true } });
    return changePages(cleared, ['similarMovies'], unrefinedPage);
  },
  FETCH_SIMILAR_MOVIES_FAILURE: loseSimilar('similarMovies'),
  FETCH_SIMILAR_SHOWS_FAILURE: loseSimilar('similarShows'),

  SHOW_SELECTED_PROVIDER: (state, showSelectedProvider: boolean) => ({ ...state, showSelectedProvider }),
  SELECTED_CARD: (state, selectedCardInForYou: number) => ({ ...state, selectedCardInForYou }),
  STORE_PROVIDER_ID: (state, currentProviderId: string) => ({ ...state, currentProviderId }),
  SIMILAR_TITLE_DATA: (state, { seoKey, type, strimzoId }: StoreState['similarTitleData']) => ({
    ...state,
    similarTitleData: { seoKey, type, strimzoId },
  }),
} satisfies Cases<StoreState, ContextText>;
