import { findRegion } from '@/account/preferences/countryLookup';
import { firstLanguages, regionLanguages } from '@/account/preferences/regionLanguages';
import { rememberedLanguages } from '@/account/preferences/rememberedLanguages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { actions } from '@/context-store/actions';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { confirmedChoices } from '@/context-store/confirmedChoices';
import { platformName } from '@/platform/platformName';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';

const hasChosen = async () =>
  (await confirmedChoices()).selectedLanguages.length > 0 ||
  // They may have done so under these very questions.
  getOnboardingData(store.getState()).languages.selectedLanguages.length > 0;

/** Chooses languages by where the device is, for somebody who has not chosen any. Tells whether they have some now. */
export async function selectRegionLanguages(userId: string, reported: Set<string>): Promise<boolean> {
  const region = await findRegion(userId, reported);
  // There is nothing to choose then, and what to begin with is known from the first try.
  if (!region && (await rememberedLanguages()).length > 0) return hasChosen();
  const query = { limit: 20, module_name: 'Languages', platform: platformName() };
  const body = (await corvidApi.getAllLanguages(query)).data?.data;
  const catalogue = body?.languages ?? [];
  const { selected, remembered } = firstLanguages(catalogue, region);
  // A list without English is no list to choose from.
  if (!body || !remembered) return false;

  dispatchBoth(actions.FETCH_LANGUAGES_SUCCESS, { data: catalogue, response: { ...body } });
  // Whoever uses the phone next begins with them, too.
  void storeTexts([['regionalLanguages', JSON.stringify(remembered)]]);
  // Meanwhile somebody can have confirmed a choice, or have signed in and brought theirs along.
  const hasOwn = await hasChosen();
  if (!region) return hasOwn;
  if (!hasOwn) {
    analyticsTracker.setAnalyticsUserProperties({
      preferredLanguages: regionLanguages(region).join(',') || ' ',
      preferredProviders: ' ',
    });
    dispatchBoth(actions.UPDATE_SELECTED_LANGUAGES, selected);
    await storeTexts([['languages', JSON.stringify(contextStore.getState().languages)]]);
  }
  await storeTexts([['isOnboarded', 'true']]);
  return true;
}
