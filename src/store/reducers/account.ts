import type {
  DeletionProductInfo,
  DeletionReason,
  RankingEntry,
  SubscriptionPlan,
  UserSubscription,
} from '@/constants/records';
import { createSlice } from '../createSlice';
import type { PaymentSuccessBanner } from '../types';

type UserInfo = {
  /** Whether the user had an active plan when the phone last checked. Screens should call `useActivePlan` instead. */
  isPremiumUser: boolean;
  /** When the last active plan ends, in milliseconds, or 0 if there is none. Ignores a plan that was just cancelled. */
  paidUntil?: number;
  /** The client ID, or "" for a guest without an account. It may be saved as JSON, so read it with `parseClientId`. */
  userProfileID: string;
  /** A `UserInfoRecord` as JSON, or "" if there is no user. */
  userInfoStore: string;
  /** Has the same value as `isPremiumUser`. */
  userHasPurchasedSubscription: boolean;
  /** Whether Premium still has to show the `FreePackActivatedModal`. */
  showFreeTrialModel: boolean;
  /** What users lose when they delete their account. An empty array until this has loaded. */
  productInfo: DeletionProductInfo | never[];
  /** The reasons offered for deleting the account. */
  feedBackList: DeletionReason[];
};
type UserInfoState = { userInfo: UserInfo };

const setUserInfoField =
  <Field extends keyof UserInfo>(field: Field) =>
  ({ userInfo }: UserInfoState, payload: Pick<UserInfo, Field>): UserInfoState => ({
    userInfo: { ...userInfo, [field]: payload[field] },
  });

export const userProfileReducer = createSlice(
  {
    userInfo: {
      isPremiumUser: false,
      userProfileID: '',
      userInfoStore: '',
      userHasPurchasedSubscription: false,
      showFreeTrialModel: false,
      productInfo: [],
      feedBackList: [],
    },
  } as UserInfoState,
  {
    SET_PREMIUM_USER: ({ userInfo }, status: Pick<UserInfo, 'isPremiumUser' | 'paidUntil'>) => ({
      userInfo: { ...userInfo, isPremiumUser: status.isPremiumUser, paidUntil: status.paidUntil },
    }),
    SET_USER_PROFILE_ID: setUserInfoField('userProfileID'),
    SET_USER_INFO: setUserInfoField('userInfoStore'),
    SET_USER_HAS_PURCHASED_SUBSCRIPTION: setUserInfoField('userHasPurchasedSubscription'),
    SET_FREE_TRIAL_MODEL_STATUS: setUserInfoField('showFreeTrialModel'),
    STORE_PRODUCT_INFO: ({ userInfo }, { productList }: { productList: DeletionProductInfo }) => ({
      userInfo: { ...userInfo, productInfo: productList },
    }),
    STORE_FEEDBACK_LIST: setUserInfoField('feedBackList'),
    CLEAR_USER_DATA: ({ userInfo }) => ({ userInfo: { ...userInfo, productInfo: [], feedBackList: [] } }),
  },
);

/** Which pages show ads, as JSON such as `{"home":true}`. */
export const adsReducer = createSlice(
  { newAdsStatus: '' },
  {
    SET_ADS_STATUS: (_state, { newAdsStatus }: { newAdsStatus: string }) => ({ newAdsStatus }),
  },
);

export type CountryLookup = { country?: string; region?: string; regionName?: string };
export const userCurrentCountryReducer = createSlice(
  { userCurrentCountry: '' as CountryLookup | '' },
  {
    USER_CURRENT_COUNTRY: (_state, userCurrentCountry: CountryLookup) => ({ userCurrentCountry }),
  },
);

export const expiryPlanReducer = createSlice(
  { isCurrentPlanExpired: false },
  {
    CHECK_PLAN_EXPIRY: (_state, isCurrentPlanExpired: boolean) => ({ isCurrentPlanExpired }),
  },
);

type PlansOnSaleState = { subscriptionPlanCarsuelData: { data: SubscriptionPlan[] }; loading?: boolean };
export const subscriptionPlanCarsuelDataReducer = createSlice(
  { subscriptionPlanCarsuelData: { data: [] } } as PlansOnSaleState,
  {
    FETCH_PLANS_DATA_SUCCESS: (_state, data: SubscriptionPlan[]) => ({
      subscriptionPlanCarsuelData: { data },
      loading: false,
    }),
  },
);

export const NO_PAYMENT_BANNER: PaymentSuccessBanner = {
  show: false,
  planName: '',
  details: '',
  isUpgradable: false,
};
export const paymentReducer = createSlice(
  { paymentSuccessBanner: NO_PAYMENT_BANNER },
  {
    SET_PAYMENT_SUCCESS_BANNER: (_state, paymentSuccessBanner: PaymentSuccessBanner) => ({
      paymentSuccessBanner,
    }),
  },
);

/** Whether the Premium pages have to reload. */
export const premiumPageReducer = createSlice(
  { syncSubscriptionScreen: true },
  {
    SYNC_SUBSCRIPTION_SCREEN: (_state, syncSubscriptionScreen: boolean) => ({ syncSubscriptionScreen }),
  },
);

/** The user's plans, the current one first. Empty while none is active. */
export const plansReducer = createSlice(
  { mySubscriptionPlans: [] as UserSubscription[] },
  {
    SAVE_MY_SUBSCRIPTION_PLANS: (_state, mySubscriptionPlans: UserSubscription[]) => ({
      mySubscriptionPlans,
    }),
  },
);

type PremiumSectionRows = { section_type?: string; section_title?: string; data?: RankingEntry[] };
type PremiumFeedState = {
  subscriptionWidListData: { data: PremiumSectionRows[]; loading: boolean };
  // Nothing reads or changes these yet.
  checkList: unknown[];
  subscriptionList: { title: boolean; actualData: unknown[] };
};

/** The sections of the Premium feed, one for each type. Empty ones are dropped when another section is added. */
export const subscriptionWidgetList = createSlice(
  {
    subscriptionWidListData: { data: [], loading: true },
    checkList: [],
    subscriptionList: { title: false, actualData: [] },
  } as PremiumFeedState,
  {
    SUBCRIPTION_WIDGET_LISTDATA: (state, section: PremiumSectionRows) => {
      const { data } = state.subscriptionWidListData;
      const index = data.findIndex(({ section_type }) => section_type === section.section_type);
      const sections =
        index < 0
          ? [...data.filter(({ data: entries }) => entries?.length), section]
          : data.map((current, i) => (i === index ? section : current));
      return { ...state, subscriptionWidListData: { data: sections, loading: false } };
    },
    CLEAR_SUBCRIPTION_LISTDATA: (state) => ({
      ...state,
      subscriptionWidListData: { data: [], loading: false },
    }),
  },
);

export const whatsappConsentReducer = createSlice(
  { isWhatsappConsentEnabled: false },
  {
    ENABLE_WHATSAPP_CONSENT: (_state, isWhatsappConsentEnabled: boolean) => ({ isWhatsappConsentEnabled }),
  },
);
