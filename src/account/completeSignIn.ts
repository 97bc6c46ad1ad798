import { getUserType } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { UserInfoRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import * as moEngage from '@/platform/analytics/moEngage';
import { platformName } from '@/platform/platformName';
import {
  clearSubscriptionListData,
  setLoginSuccessData,
  setSyncSubscriptionScreen,
  setUserInfo,
  setUserProfileId,
} from '@/store/actions/user';
import { store } from '@/store/store';
import type { LoginRecord } from '@/store/types';
import { loadAdsStatus } from './adsStatus';
import { getSignedInUserId, isSignedIn } from './currentUser';
import { copyUserToContextStore } from './userDetails';
import { makePlanRefreshWaitFor, refreshPlansWithRetry, applyPlans } from './plans/userPlans';
import { syncPreferences } from './preferences/userPreferences';
import { settleOlderPayment } from './purchase/purchase';
import { transferGuestTitles } from './titles/guestTitles';

/** Call this after every sign-in, to store the user and load their data. Failed requests are retried. */
export function completeSignIn(login: LoginRecord & { userId: string }): void {
  const previousUserId = getSignedInUserId();
  const hasUserChanged = previousUserId !== login.userId;
  if (hasUserChanged && previousUserId) dispatchBoth('CLEAR_USER_TITLES');
  store.dispatch(setUserProfileId({ userProfileID: login.userId }));
  store.dispatch(setLoginSuccessData(login));
  storeUser(login);
  identifyUser(login);
  // Until the new user's plans have loaded, show none, rather than the previous user's.
  if (hasUserChanged && previousUserId) applyPlans([]);
  // The lists on Premium still show what the guest or the previous user could watch, so reload them.
  store.dispatch(clearSubscriptionListData());
  store.dispatch(setSyncSubscriptionScreen(true));

  if (hasUserChanged) void transferGuestTitles();
  loadUserData();
  makePlanRefreshWaitFor(settleOlderPayment());
}

export function loadUserData(): void {
  void loadAdsStatus();
  refreshPlansWithRetry();
  void syncPreferences();
}

function storeUser({ name, email, contactNumber, profile_url }: LoginRecord): void {
  const user: UserInfoRecord = {
    userName: name,
    userEmail: email,
    userNumber: contactNumber ?? '',
    userImage: profile_url,
  };
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify(user) }));
  copyUserToContextStore();
}

function identifyUser({ userId, email, contactNumber, name }: LoginRecord & { userId: string }): void {
  analyticsTracker.setAnalyticsUserProperties({
    userType: getUserType(isSignedIn()),
    user_unique_id: userId,
  });
  moEngage.setUserUniqueId(userId);
  if (email) moEngage.setUserEmail(email);
  if (contactNumber) moEngage.setUserContactNumber(contactNumber);
  if (name) moEngage.setUserFirstName(name);
  // If the user has switched between Android and iOS, the blank value clears the old system's version.
  const isAndroid = platformName() === 'android';
  moEngage.setUserAttribute('Android Version', isAndroid ? deviceInfo.osVersion() : ' ');
  moEngage.setUserAttribute('iOS Version', isAndroid ? ' ' : deviceInfo.osVersion());
}
