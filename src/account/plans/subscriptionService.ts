import { useMemo } from 'react';
import { store } from '@/store/store';
import { deleteAccountFromOtp, feedbackInfo, productInfo, verifyDeleteAccountOtp } from '../accountDeletion';
import { getUserPlans, refreshPlans, userPlanInfo } from './ownPlans';

export const getUserSubscription = async () => store.getState().userProfileReducer.userInfo.isPremiumUser;

/** Which pages carry ads, as JSON text; "" before the server has told. */
const getAdsStatus = async () => store.getState().adsReducer.newAdsStatus;

/** The user's plans and account in one piece, as agreed. No screen needs it so: each can be imported by itself. */
export const useSubscriptionService = () =>
  useMemo(
    () => ({
      /** Reads the plans anew. It returns at once; the stores change when the answer arrives. */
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
