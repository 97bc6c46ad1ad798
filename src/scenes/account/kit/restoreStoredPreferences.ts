import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from '@/context-store/storageKeys';
import { platformName } from '@/platform/platformName';
import { userOnBoradingCastSuccess, userOnBoradingCrewSuccess } from '@/store/actions/preferences';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { commaSeparatedValues, isEmptyArray } from '@/utils/values';

/** Brings the actors and film-makers to choose from in line with the languages. What is chosen stays. */
function reloadPeople(language: string): void {
  const query = { limit: 9, platform: platformName(), language };
  void corvidApi.getCastsForOnboarding(query).then(({ data: answer }) => {
    const page = { data: answer?.data.onboard ?? [], response: answer?.data ?? {} };
    actionDispatch('FETCH_ONBOARDING_CASTS_SUCCESS', page);
    store.dispatch(userOnBoradingCastSuccess(page));
  });
  void corvidApi.getCrewsForOnboarding(query).then(({ data: answer }) => {
    const page = { data: answer?.data.onboard ?? [], response: answer?.data ?? {} };
    actionDispatch('FETCH_ONBOARDING_CREW_SUCCESS', page);
    store.dispatch(userOnBoradingCrewSuccess(page));
  });
}

/**
 * Takes over what the user has chosen on another phone, and answers whether there was anything. `uniqueId` is what the
 * measuring services know the person by.
 */
export async function restoreStoredPreferences(clientId: string, uniqueId: string): Promise<boolean> {
  const { data: answer } = await corvidApi.getUserOnboardingPreferences(clientId);
  const stored = answer?.data.data?.[0];
  if (!stored || isEmptyArray(stored.language_pref)) return false;

  void storeTexts([
    [HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'false'],
    [HAS_ONBOARDED_STORAGE_KEY, 'true'],
  ]);
  actionDispatch('UPDATE_ONBOARD_USER_STATE', false);
  analyticsTracker.setAnalyticsUserProperties({ userType: 'logged in', user_unique_id: uniqueId });
  reloadPeople(commaSeparatedValues(stored.language_pref, 'language'));
  dispatchBoth('SYNC_USER_PREFERENCES', stored);
  return true;
}
