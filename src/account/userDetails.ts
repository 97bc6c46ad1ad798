import type { UserInfoRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { setProfilePic, setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { storedUserInfo } from './currentUser';

// The name and photo that the user has chosen. They are stored on this phone only.

/** Copies the stored user to the context store for the pages that show it. After a start, there is none yet. */
export const showStoredUser = () => actionDispatch('STORE_USER_INFORMATION', storedUserInfo());

export function changeUserDetails(changes: Pick<UserInfoRecord, 'userName' | 'userImage'>): void {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ ...storedUserInfo(), ...changes }) }));
  showStoredUser();
}

/** "" removes the photo. */
export function changeUserPhoto(userImage: string): void {
  store.dispatch(setProfilePic(userImage));
  changeUserDetails({ userImage });
}

/** Accounts created with a phone number have a generated email address that means nothing to users. */
export const isMadeUpEmail = (email = ''): boolean => email.includes('nordavex');
