import type { TitleRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { countersOf, NO_PAGES } from '@/store/shared/lists';
import type { ListPage } from '@/store/types';
import type { ContextText } from '../actions';
import type { StoreState } from '../types';

const changeWatchlist = (state: StoreState, changes: Partial<StoreState['watchlist']>) => ({
  ...state,
  watchlist: { ...state.watchlist, ...changes },
});

const changeProfile = (state: StoreState, changes: Partial<StoreState['userProfile']>) => ({
  ...state,
  userProfile: { ...state.userProfile, ...changes },
});

const put =
  <Key extends keyof StoreState>(key: Key) =>
  (state: StoreState, value: StoreState[Key]): StoreState => ({ ...state, [key]: value });

/** A person's titles as the server has them, and what the Premium pages and the checkout share. */
export const listAndPlanCases = {
  // The old list stays visible while the new one loads.
  INITIATE_FETCH_WATCHLIST: (state) =>
    changeWatchlist(state, { loading: true, loadMore: false, ...NO_PAGES }),
  FETCH_WATCHLIST_SUCCESS: (state, { data, response }: ListPage<TitleRecord>) =>
    changeWatchlist(state, { data: data ?? [], loading: false, loadMore: false, ...countersOf(response) }),
  FETCH_WATCHLIST_FAILURE: (state) =>
    changeWatchlist(state, { data: [], loading: false, loadMore: false, ...NO_PAGES }),
  INITIATE_MORE_WATCHLIST: (state) => changeWatchlist(state, { loadMore: true }),
  FETCH_MORE_WATCHLIST_SUCCESS: (state, { data, response }: ListPage<TitleRecord>) =>
    changeWatchlist(state, {
      data: [...state.watchlist.data, ...(data ?? [])],
      loading: false,
      loadMore: false,
      ...countersOf(response),
    }),
  FETCH_MORE_WATCHLIST_FAILURE: (state) => changeWatchlist(state, { loadMore: false }),

  FETCH_USER_LIKES_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    changeProfile(state, { likedMoviesOrShows: data ?? [], actualData: data ?? [] }),
  FETCH_USER_HIDDENS_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    changeProfile(state, { hiddenMoviesOrShows: data ?? [] }),

  INITIAL_CHANNELS_SECTIONS: (state) => ({ ...state, subscriptionSectionData: { data: [], loading: true } }),
  FETCH_CHANNELS_SECTIONS_SUCCESS: (state, data: StoreState['subscriptionSectionData']['data']) => ({
    ...state,
    subscriptionSectionData: { data, loading: false },
  }),
  FETCH_CHANNELS_SECTIONS_FAILURE: (state) => ({
    ...state,
    subscriptionSectionData: { data: [], loading: false, hasFailed: true },
  }),

  LOWEST_PRICE_TO_DISPLAY: put('lowestPriceArr'),
  UPDATE_IS_USER_SUBSCRIBED: (
    state,
    { showHeaderTag, isUserSubscribed }: Pick<StoreState, 'showHeaderTag' | 'isUserSubscribed'>,
  ) => ({ ...state, showHeaderTag, isUserSubscribed }),
  SHOW_UPGRADE_AD: put('showUpgradeAd'),
  SET_PLAN_CANCEL_SUCCESS_BANNER: put('planCancelSuccessBanner'),
  GET_APPLIED_COUPON_DETAILS: put('appliedCouponDetails'),
  SAVE_MY_SUBSCRIPTION_PLANS: put('mySubscriptionPlans'),
  SET_PAYMENT_SUCCESS_BANNER: put('paymentSuccessBanner'),
  SYNC_SUBSCRIPTION_SCREEN: put('syncSubscriptionScreen'),
} satisfies Cases<StoreState, ContextText>;
