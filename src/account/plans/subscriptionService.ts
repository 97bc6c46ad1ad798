import { useMemo } from 'react';
import { store } from '@/store/store';
import { deleteAccountFromOtp, feedbackInfo, productInfo, verifyDeleteAccountOtp } from '../accountDeletion';
import { getUserPlans, refreshPlans, userPlanInfo } from './userPlans';

export const getUserSubscription = async () => store.getState().userProfileReducer.userInfo.isPremiumUser;

/** Which pages show ads, as JSON. "" until the server has answered. */
const getAdsStatus = async () => store.getState().adsReducer.newAdsStatus;

/** The user's plans and account in one object. Screens don't need it: they can import each function directly. */
export const useSubscriptionService = () =>
  useMemo(
    () => ({
      /** Refreshes the plans. Resolves at once; the stores change when the answer arrives. */
      checkingUserPlans: async () => void refreshPlans(),
      getUserPlans,
      userPlanInfo,
      getUserSubscription,
      getAdsStatus,
      productInfo,
      feedbackInfo,
      deleteAccountFromOtp,
      verifyDeleteAccountOtp,
    }),
    [],
  );
