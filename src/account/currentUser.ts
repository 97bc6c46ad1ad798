import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { clientIdText } from '@/utils/clientId';

/** The client id that requests name the user by, "" for a guest. */
export const currentClientId = (): string =>
  clientIdText(store.getState().userProfileReducer.userInfo.userProfileID);

/** The user that events are reported for, "" for a guest. */
export function signedInUserId(): string {
  const { isLogin, userId } = getUserData(store.getState());
  return isLogin ? (userId ?? '') : '';
}
