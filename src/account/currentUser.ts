import { useSelector } from 'react-redux';
import { userInfoRecord, type UserInfoRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { parseClientId } from '@/utils/clientId';

/** The client ID that identifies the user in requests, or "" for a guest without an account. */
export const getCurrentClientId = (): string =>
  parseClientId(store.getState().userProfileReducer.userInfo.userProfileID);

const selectIsSignedIn = (state: RootState): boolean => !!getUserData(state).isLogin;

export const isSignedIn = (): boolean => selectIsSignedIn(store.getState());

export const useIsSignedIn = (): boolean => useSelector(selectIsSignedIn);

function selectSignedInUserId(state: RootState): string {
  const { isLogin, userId } = getUserData(state);
  return isLogin ? (userId ?? '') : '';
}

/** The signed-in user's ID, or "" for guests and guest accounts. */
export const getSignedInUserId = (): string => selectSignedInUserId(store.getState());

export const useSignedInUserId = (): string => useSelector(selectSignedInUserId);

/** The ID for requesting streams and saving viewing progress: the signed-in user's, or that of a guest account. */
export const getPlaybackUserId = (): string => getSignedInUserId() || getCurrentClientId();

/** The user's details in the store, such as their name and phone number. Empty for a guest without an account. */
export function getStoredUserInfo(): UserInfoRecord {
  try {
    return userInfoRecord(JSON.parse(store.getState().userProfileReducer.userInfo.userInfoStore)) ?? {};
  } catch (error) {
    logIfBug(error);
    return {};
  }
}

/** Whether the user has a guest account, created for an App Store purchase without a sign-in. */
export const hasGuestAccount = (): boolean => !!getStoredUserInfo().isUserDummy;
