import { noteAsker } from '@/api/authStorage';
import { corvidApi } from '@/api/corvidApi';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { setAdsStatus } from '@/store/actions/titles';
import { store } from '@/store/store';
import { signedInUserId } from './currentUser';

/** Asks the server which pages show ads to this person. Until it answers, the last run's switches hold. */
export async function refreshAdsStatus(clientId = signedInUserId()) {
  const isStillHere = noteAsker();
  const { data: answer } = await corvidApi.getFirstSeenData({
    client_id: clientId,
    device_id: deviceInfo.uniqueId(),
    platform: platformName(),
  });
  if (answer?.data && isStillHere())
    store.dispatch(setAdsStatus({ newAdsStatus: JSON.stringify(answer.data.data?.ads) }));
}
