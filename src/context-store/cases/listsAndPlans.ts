import type { TitleRecord } from '@/constants/records';
import type { Cases } from '@/store/cases';
import type { ListPage } from '@/store/types';
import type { ContextText } from '../actions';
import type { StoreState } from '../types';

const changeProfile = (state: StoreState, changes: Partial<StoreState['userProfile']>) => ({
  ...state,
  userProfile: { ...state.userProfile, ...changes },
});

const put =
  <Key extends keyof StoreState>(key: Key) =>
  (state: StoreState, value: StoreState[Key]): StoreState => ({ ...state, [key]: value });

/** A person's titles as the server has them, and what the Premium pages and the checkout share. */
export const listAndPlanCases = {
  FETCH_WATCHLIST_SUCCESS: (state, { data }: ListPage<TitleRecord>) => ({
    ...state,
    watchlist: { data: data ?? [] },
  }),
  FETCH_USER_LIKES_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    changeProfile(state, { likedMoviesOrShows: data ?? [], actualData: data ?? [] }),
  FETCH_USER_HIDDENS_SUCCESS: (state, { data }: ListPage<TitleRecord>) =>
    changeProfile(state, { hiddenMoviesOrShows: data ?? [] }),

  FETCH_CHANNELS_SECTIONS_SUCCESS: (state, data: StoreState['subscriptionSectionData']['data']) => ({
    ...state,
    subscriptionSectionData: { data },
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
