import type { PersonDetailRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import type { ContextText } from '../actions';
import { personTitles } from '@/utils/title/personTitles';
import { noPerson } from '../initialStoreState';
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

/** The person page, reviews, and what one page leaves for the next. */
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

  SHOW_SELECTED_PROVIDER: (state, showSelectedProvider: boolean) => ({ ...state, showSelectedProvider }),
  SELECTED_CARD: (state, selectedCardInForYou: number) => ({ ...state, selectedCardInForYou }),
  STORE_PROVIDER_ID: (state, currentProviderId: string) => ({ ...state, currentProviderId }),
  SIMILAR_TITLE_DATA: (state, { seoKey, type, strimzoId }: StoreState['similarTitleData']) => ({
    ...state,
    similarTitleData: { seoKey, type, strimzoId },
  }),
} satisfies Cases<StoreState, ContextText>;
