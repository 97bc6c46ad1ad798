import { findRegion } from '@/account/preferences/countryLookup';
import { firstLanguages, regionLanguages } from '@/account/preferences/regionLanguages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actions } from '@/context-store/actions';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { appStateRestored } from '@/context-store/restoreAppState';
import { platformName } from '@/platform/platformName';
import { storeTexts } from '@/store/storeTexts';

/** Chooses languages by where the device is, for somebody who has not chosen any. */
export async function selectRegionLanguages(userId: string) {
  const region = await findRegion(userId);
  await appStateRestored();
  if (contextStore.getState().languages.selectedLanguages.length) return;

  dispatchBoth(actions.INITIATE_FETCH_LANGUAGES);
  const query = { limit: 20, module_name: 'Languages', platform: platformName() };
  const body = (await corvidApi.getAllLanguages(query)).data?.data;
  const catalogue = body?.languages ?? [];
  const { selected, remembered } = firstLanguages(catalogue, region);
  if (!body) {
    dispatchBoth(actions.FETCH_LANGUAGES_FAILURE, []);
    return;
  }

  if (remembered) await storeTexts([['regionalLanguages', JSON.stringify(remembered)]]);
  if (region) {
    analyticsTracker.setAnalyticsUserProperties({
      preferredLanguages: regionLanguages(region).join(',') || ' ',
      preferredProviders: ' ',
    });
    dispatchBoth(actions.UPDATE_SELECTED_LANGUAGES, selected);
    const languages = { ...contextStore.getState().languages, selectedLanguages: selected };
    await storeTexts([
      ['isOnboarded', 'true'],
      ['languages', JSON.stringify(languages)],
    ]);
  }
  // A list without English is no list to choose from.
  if (remembered) dispatchBoth(actions.FETCH_LANGUAGES_SUCCESS, { data: catalogue, response: { ...body } });
  else dispatchBoth(actions.FETCH_LANGUAGES_FAILURE, []);
}
