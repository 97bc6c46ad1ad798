import { createSameUserCheck } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setAdsStatus } from '@/store/actions/titles';
import { store } from '@/store/store';
import { getSignedInUserId } from './currentUser';
import { retryUnlessUserChanged } from './retryUnlessUserChanged';

async function tryLoadAdsStatus(): Promise<boolean> {
  const isSameUser = createSameUserCheck();
  const { data: response } = await corvidApi.getFirstSeenData({
    client_id: getSignedInUserId(),
    device_id: deviceInfo.uniqueId(),
    platform: platformName(),
  });
  // After a sign-in or sign-out, the app loads the new user's settings separately.
  if (!isSameUser()) return true;
  if (response?.data) store.dispatch(setAdsStatus({ newAdsStatus: JSON.stringify(response.data.data?.ads) }));
  return !!response?.data;
}

/** Loads the settings that say which pages show ads. Until the server responds, the previous settings apply. */
export const loadAdsStatus = () => retryUnlessUserChanged(tryLoadAdsStatus);
