import type { UserInfoRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { setProfilePic, setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { getStoredUserInfo } from './currentUser';

// Users can change their name and photo. The changes stay on this phone.

/** Copies the user's details to the context store, where pages read them. At startup, it doesn't have them yet. */
export const copyUserToContextStore = () => actionDispatch('STORE_USER_INFORMATION', getStoredUserInfo());

export function changeUserDetails(changes: Pick<UserInfoRecord, 'userName' | 'userImage'>): void {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ ...getStoredUserInfo(), ...changes }) }));
  copyUserToContextStore();
}

export function changeUserPhoto(userImage: string): void {
  store.dispatch(setProfilePic(userImage));
  changeUserDetails({ userImage });
}

export const removeUserPhoto = (): void => changeUserPhoto('');

/** Accounts created with a phone number have a generated email address that means nothing to users. */
export const isGeneratedEmail = (email = ''): boolean => email.includes('nordavex');
