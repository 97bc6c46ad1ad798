import { useSelector } from 'react-redux';
import { userInfoRecord, type UserInfoRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { noteCaught } from '@/utils/caught';
import { clientIdText } from '@/utils/clientId';

/** The client id that requests name the user by, "" for a guest. */
export const currentClientId = (): string =>
  clientIdText(store.getState().userProfileReducer.userInfo.userProfileID);

const isLoggedIn = (state: RootState): boolean => !!getUserData(state).isLogin;

export const isSignedIn = (): boolean => isLoggedIn(store.getState());

/** The same for a component, which is drawn again when somebody signs in or out. */
export const useIsSignedIn = (): boolean => useSelector(isLoggedIn);

function userIdIn(state: RootState): string {
  const { isLogin, userId } = getUserData(state);
  return isLogin ? (userId ?? '') : '';
}

/** The user that events are reported for, "" for a guest. */
export const signedInUserId = (): string => userIdIn(store.getState());

/** The same for a component, which is drawn again when somebody else uses the app. */
export const useSignedInUserId = (): string => useSelector(userIdIn);

/** Whose watching the server keeps: progress is stored and looked up under the same id. */
export const viewerId = (): string => signedInUserId() || currentClientId();

/** What the phone knows of the user: name, number, address. Nothing of a guest. */
export function storedUserInfo(): UserInfoRecord {
  try {
    return userInfoRecord(JSON.parse(store.getState().userProfileReducer.userInfo.userInfoStore)) ?? {};
  } catch (error) {
    noteCaught(error);
    return {};
  }
}

/** An account that a purchase in the app store has made. */
export const isGuestAccount = (): boolean => !!storedUserInfo().isUserDummy;
