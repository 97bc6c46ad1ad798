import { getSignedInUserId } from '@/account/currentUser';
import { unlessUserChanged } from '@/account/userRequests';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { deviceInfo } from '@/platform/deviceInfo';
import { saveOnDevice } from '@/store/saveOnDevice';

/**
 * Updates whether the user is onboarded, which means that the server has preferences for them. For guests, the server
 * stores preferences by device.
 */
export async function refreshOnboardedStatus(): Promise<void> {
  const userId = getSignedInUserId();
  const request = userId
    ? corvidApi.getUserOnboardingPreferences(userId)
    : corvidApi.getUserOnboardingPreferencesForNonLoggedIn(deviceInfo.uniqueId());
  const response = (await unlessUserChanged(request))?.data;
  if (!response) return;
  const hasPreferences = !!response.data.data?.length;
  void saveOnDevice([['ISONBOARDED', String(hasPreferences)]]);
  actionDispatch('ONBOARDED_CHECK', hasPreferences);
}
