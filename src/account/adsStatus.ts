import { createSameUserCheck } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setAdsStatus } from '@/store/actions/titles';
import { store } from '@/store/store';
import { signedInUserId } from './currentUser';
import { retryUntilDone } from './retryUntilDone';

async function fetchAdsStatus(): Promise<boolean> {
  const isStillHere = createSameUserCheck();
  const { data: answer } = await corvidApi.getFirstSeenData({
    client_id: signedInUserId(),
    device_id: deviceInfo.uniqueId(),
    platform: platformName(),
  });
  if (!isStillHere()) return true;
  if (answer?.data) store.dispatch(setAdsStatus({ newAdsStatus: JSON.stringify(answer.data.data?.ads) }));
  return !!answer?.data;
}

/** Loads which pages show ads to this user. Until the server answers, the last known settings apply. */
export const loadAdsStatus = () => retryUntilDone(fetchAdsStatus);
