import type { UserInfoRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { setProfilePic, setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { getStoredUserInfo } from './currentUser';

// The name and photo that the user has chosen. They exist only on this phone.

/** Copies the stored user to the context store, for the pages that show it. At startup, that store has no user yet. */
export const copyUserToContextStore = () => actionDispatch('STORE_USER_INFORMATION', getStoredUserInfo());

export function changeUserDetails(changes: Pick<UserInfoRecord, 'userName' | 'userImage'>): void {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ ...getStoredUserInfo(), ...changes }) }));
  copyUserToContextStore();
}

/** Changes the user's photo, or removes it if it's "". */
export function changeUserPhoto(userImage: string): void {
  store.dispatch(setProfilePic(userImage));
  changeUserDetails({ userImage });
}

/** Accounts created with a phone number have a generated email address that means nothing to users. */
export const isGeneratedEmail = (email = ''): boolean => email.includes('nordavex');
