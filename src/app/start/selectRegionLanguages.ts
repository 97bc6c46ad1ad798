import { loadAndReportRegion } from '@/account/preferences/userLocation';
import { pickLanguagesForRegion, regionLanguages } from '@/account/preferences/regionLanguages';
import { readDefaultLanguages } from '@/account/preferences/readDefaultLanguages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actions } from '@/context-store/actions';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import { platformName } from '@/platform/platformName';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';

const checkIfLanguagesSelected = async () =>
  (await getDeviceChoices()).selectedLanguages.length > 0 ||
  // The user may have selected some while the line above was waiting.
  getOnboardingData(store.getState()).languages.selectedLanguages.length > 0;

/** Selects the region's languages, unless the user has selected some. Returns false if the app should try again. */
export async function selectRegionLanguages(userId: string, reportedOutcomes: Set<string>): Promise<boolean> {
  const region = await loadAndReportRegion(userId, reportedOutcomes);
  // Without a region, there's nothing to select, and an earlier attempt has already saved the default languages.
  if (!region && (await readDefaultLanguages()).length > 0) return checkIfLanguagesSelected();
  const query = { limit: 20, module_name: 'Languages', platform: platformName() };
  const body = (await corvidApi.getAllLanguages(query)).data?.data;
  const allLanguages = body?.languages ?? [];
  const { selected, defaultLanguages } = pickLanguagesForRegion(allLanguages, region);
  // `defaultLanguages` is undefined if the region is unknown and the server doesn't list English.
  if (!body || !defaultLanguages) return false;

  dispatchBoth(actions.FETCH_LANGUAGES_SUCCESS, { data: allLanguages, response: { ...body } });
  // The default languages also apply to the phone's next user.
  void saveOnDevice([['regionalLanguages', JSON.stringify(defaultLanguages)]]);
  // In the meantime, the user may have selected languages, or signed in to an account that has some.
  const hasSelection = await checkIfLanguagesSelected();
  if (!region) return hasSelection;
  if (!hasSelection) {
    analyticsTracker.setAnalyticsUserProperties({
      preferredLanguages: regionLanguages(region).join(',') || ' ',
      preferredProviders: ' ',
    });
    dispatchBoth(actions.UPDATE_SELECTED_LANGUAGES, selected);
    await saveOnDevice([['languages', JSON.stringify(contextStore.getState().languages)]]);
  }
  await saveOnDevice([['isOnboarded', 'true']]);
  return true;
}
