import type { TitleRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import { getPagination, NO_PAGES } from '@/store/shared/lists';
import type { ListPage } from '@/store/types';
import type { ContextActionType } from '../actions';
import type { StoreState } from '../types';

const withProfileChanges = (state: StoreState, changes: Partial<StoreState['userProfile']>) => ({
  ...state,
  userProfile: { ...state.userProfile, ...changes },
});

const withWatchlistChanges = (state: StoreState, changes: Partial<StoreState['watchlist']>) => ({
  ...state,
  watchlist: { ...state.watchlist, ...changes },
});
const withWatchlistPage = (
  state: StoreState,
  previousTitles: TitleRecord[],
  { data, response }: ListPage<TitleRecord>,
) =>
  withWatchlistChanges(state, {
    data: [...previousTitles, ...(data ?? [])],
    loading: false,
    loadMore: false,
    ...getPagination(response),
  });

const setField =
  <Key extends keyof StoreState>(key: Key) =>
  (state: StoreState, value: StoreState[Key]): StoreState => ({ ...state, [key]: value });

/** The user's titles as stored on the server, and the state that the Premium pages share with the checkout. */
export const listAndPlanCases = {
  // The old list stays visible while the new one loads.
  INITIATE_FETCH_WATCHLIST: (state) =>
    withWatchlistChanges(state, { ...NO_PAGES, loading: true, loadMore: false }),
  FETCH_WATCHLIST_SUCCESS: (state, page: ListPage<TitleRecord>) => withWatchlistPage(state, [], page),
  FETCH_WATCHLIST_FAILURE: (state) => withWatchlistPage(state, [], { response: NO_PAGES }),
  INITIATE_MORE_WATCHLIST: (state) => withWatchlistChanges(state, { loadMore: true }),
  FETCH_MORE_WATCHLIST_SUCCESS: (state, page: ListPage<TitleRecord>) =>
    withWatchlistPage(state, state.watchlist.data, page),
  FETCH_MORE_WATCHLIST_FAILURE: (state) => withWatchlistChanges(state, { loadMore: false }),

  FETCH_USER_LIKES_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    withProfileChanges(state, { likedMoviesOrShows: data ?? [], actualData: data ?? [] }),
  FETCH_USER_HIDDENS_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    withProfileChanges(state, { hiddenMoviesOrShows: data ?? [] }),

  INITIAL_CHANNELS_SECTIONS: (state) => ({ ...state, subscriptionSectionData: { data: [], loading: true } }),
  FETCH_CHANNELS_SECTIONS_SUCCESS: (state, data: StoreState['subscriptionSectionData']['data']) => ({
    ...state,
    subscriptionSectionData: { data, loading: false },
  }),
  // This only ends the loading state, because nothing fills or reads the list.
  FETCH_CHANNELS_DATA_SUCCESS: (state) => ({ ...state, subscriptionListData: { data: [], loading: false } }),
  STORE_PREMIUM_USER_DATA_SUCCESS: (state, data: unknown) => ({ ...state, premiumUserPlans: { data } }),

  LOWEST_PRICE_TO_DISPLAY: setField('lowestPriceArr'),
  UPDATE_IS_USER_SUBSCRIBED: (
    state,
    { showHeaderTag, isUserSubscribed }: Pick<StoreState, 'showHeaderTag' | 'isUserSubscribed'>,
  ) => ({ ...state, showHeaderTag, isUserSubscribed }),
  SHOW_UPGRADE_AD: setField('showUpgradeAd'),
  SET_PLAN_CANCEL_SUCCESS_BANNER: setField('planCancelSuccessBanner'),
  GET_APPLIED_COUPON_DETAILS: setField('appliedCouponDetails'),
  CHECK_IS_COUPON_APPLIED: setField('isCouponApplied'),
  SAVE_MY_SUBSCRIPTION_PLANS: setField('mySubscriptionPlans'),
  SET_PAYMENT_SUCCESS_BANNER: setField('paymentSuccessBanner'),
  SYNC_SUBSCRIPTION_SCREEN: setField('syncSubscriptionScreen'),
} satisfies Cases<StoreState, ContextActionType>;
