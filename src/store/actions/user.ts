import { createAction } from './createAction';

export const setPremiumUser = createAction('SET_PREMIUM_USER');
export const setFreeTrialModelStatus = createAction('SET_FREE_TRIAL_MODEL_STATUS');
export const setUserProfileId = createAction('SET_USER_PROFILE_ID');
export const setUserInfo = createAction('SET_USER_INFO');
export const storeProductInfo = createAction('STORE_PRODUCT_INFO');
export const storeFeedBackList = createAction('STORE_FEEDBACK_LIST');
export const setuserHasPurchasedSubscription = createAction('SET_USER_HAS_PURCHASED_SUBSCRIPTION');
export const setSyncSubscriptionScreen = createAction('SYNC_SUBSCRIPTION_SCREEN');
export const subscriptionWidgetListdata = createAction('SUBCRIPTION_WIDGET_LISTDATA');
export const clearSubscriptionListData = createAction('CLEAR_SUBCRIPTION_LISTDATA');
export const setPaymentSuccessBanner = createAction('SET_PAYMENT_SUCCESS_BANNER');
export const setMySubscriptionPlans = createAction('SAVE_MY_SUBSCRIPTION_PLANS');
export const setLoginSuccessData = createAction('ON_SUCCESS_LOGIN');
export const clearUserData = createAction('CLEAR_USER_DATA');
export const setProfilePic = createAction('SET_PROFILE_PIC');
export const setWhatsAppConstent = createAction('ENABLE_WHATSAPP_CONSENT');
