import { useMemo } from 'react';
import { store } from '@/store/store';
import { deleteAccountFromOtp, feedbackInfo, productInfo, verifyDeleteAccountOtp } from '../accountDeletion';
import { getUserPlans, refreshPlans, userPlanInfo } from './userPlans';

/** Whether the user has a plan. */
export const getUserSubscription = async () => store.getState().userProfileReducer.userInfo.isPremiumUser;

/** JSON that says which pages show ads. "" before the first response. */
const getAdsStatus = async () => store.getState().adsReducer.newAdsStatus;

/**
 * Functions for the user's plans and account. No screen uses this hook: they import the functions they need directly,
 * and read the ads status from the store.
 */
export const useSubscriptionService = () =>
  useMemo(
    () => ({
      /** Resolves immediately, and updates the stores when the response arrives. */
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
