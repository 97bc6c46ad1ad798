import { creator } from './creator';

// The signed-in user, their purchases and their titles.

export const setPremiumUser = creator('SET_PREMIUM_USER');
export const setFreeTrialModelStatus = creator('SET_FREE_TRIAL_MODEL_STATUS');
export const setUserProfileId = creator('SET_USER_PROFILE_ID');
export const setUserInfo = creator('SET_USER_INFO');
export const storeProductInfo = creator('STORE_PRODUCT_INFO');
export const storeFeedBackList = creator('STORE_FEEDBACK_LIST');
export const setuserHasPurchasedSubscription = creator('SET_USER_HAS_PURCHASED_SUBSCRIPTION');
export const setSyncSubscriptionScreen = creator('SYNC_SUBSCRIPTION_SCREEN');
export const subscriptionWidgetListdata = creator('SUBCRIPTION_WIDGET_LISTDATA');
export const clearSubscriptionListData = creator('CLEAR_SUBCRIPTION_LISTDATA');
export const setPaymentSuccessBanner = creator('SET_PAYMENT_SUCCESS_BANNER');
export const setMySubscriptionPlans = creator('SAVE_MY_SUBSCRIPTION_PLANS');
export const setLoginSuccessData = creator('ON_SUCCESS_LOGIN');
export const clearUserData = creator('CLEAR_USER_DATA');
export const setProfilePic = creator('SET_PROFILE_PIC');
export const setWhatsAppConstent = creator('ENABLE_WHATSAPP_CONSENT');
