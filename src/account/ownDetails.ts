import type { UserInfoRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { setProfilePic, setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { storedUserInfo } from './currentUser';

// Name and photo as the person wants them. They stay on this phone; no server is told.

/** Hands the kept record to the pages that show the user. After a start they know nobody. */
export const showStoredUser = () => actionDispatch('STORE_USER_INFORMATION', storedUserInfo());

export function changeOwnDetails(changes: Pick<UserInfoRecord, 'userName' | 'userImage'>): void {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ ...storedUserInfo(), ...changes }) }));
  showStoredUser();
}

/** "" takes the photo away. */
export function changeOwnPhoto(userImage: string): void {
  store.dispatch(setProfilePic(userImage));
  changeOwnDetails({ userImage });
}

/** Accounts that began with a phone number have an address of our own making, which means nothing to people. */
export const isMadeUpEmail = (email = ''): boolean => email.includes('nordavex');
