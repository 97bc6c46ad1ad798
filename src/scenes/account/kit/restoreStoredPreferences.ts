import { ownAnswer } from '@/account/ownAnswer';
import { loadPeople } from '@/account/preferences/optionLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import { storeTexts } from '@/store/storeTexts';
import { isEmptyArray } from '@/utils/values';

/**
 * Takes over what the user has chosen on another phone, and answers whether there was anything. `uniqueId` is what the
 * measuring services know the person by.
 */
export async function restoreStoredPreferences(clientId: string, uniqueId: string): Promise<boolean> {
  const answer = (await ownAnswer(corvidApi.getUserOnboardingPreferences(clientId)))?.data;
  const stored = answer?.data.data?.[0];
  if (!stored || isEmptyArray(stored.language_pref)) return false;

  void storeTexts([
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'false'],
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
  ]);
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
  analyticsTracker.setAnalyticsUserProperties({ userType: 'logged in', user_unique_id: uniqueId });
  void loadPeople('onboardCasts', stored.language_pref);
  void loadPeople('onboardCrews', stored.language_pref);
  dispatchBoth('SYNC_USER_PREFERENCES', stored);
  return true;
}
