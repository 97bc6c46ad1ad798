import { useEffect, useEffectEvent } from 'react';
import { loadAndReportRegion } from '@/account/preferences/userLocation';
import { getSignedInUserId } from '@/account/currentUser';
import { refreshOptions } from '@/account/preferences/optionLists';
import { pickLanguagesForRegion, regionLanguages } from '@/account/preferences/regionLanguages';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import type { LanguageOption } from '@/store/types';
import { fallbackTo } from '@/utils/caughtErrors';
import { useOptionLoader } from './useOptionLoader';
import type { PickerState } from './usePicker';

// The page looks up the region only once, unless the user taps "Try Again".
let hasLookedUpRegion = false;

const getLanguages = () => getOnboardingData(store.getState()).languages;
const checkIfLanguagesChosen = async () => (await getDeviceChoices()).selectedLanguages.length > 0;

/** Saves the languages that "Skip" selects. For unknown regions, saves one record for English instead of a list. */
const saveDefaultLanguages = (defaultLanguages: LanguageOption[] | LanguageOption) =>
  saveOnDevice([['regionalLanguages', JSON.stringify(defaultLanguages)]]);

/** Loads the languages. For users who have never chosen any, selects those of their region. */
export function useLanguagePreselection({ changeSelection }: PickerState<'languages'>) {
  const { isUnreadable, load, reload } = useOptionLoader('languages', { module_name: 'Languages' });

  async function preselectOrLoad() {
    const savedOnboardedFlag = await storage.get('isOnboarded').catch(fallbackTo('unknown'));
    if (!hasLookedUpRegion && savedOnboardedFlag == null && !(await checkIfLanguagesChosen()))
      return preselectByRegion(load);
    // The app loads the languages on startup, but it may have been offline.
    if (!getLanguages().loading && !getLanguages().data.length) return refreshOptions('languages');
  }

  async function preselectByRegion(loadList: () => Promise<void>) {
    hasLookedUpRegion = true;
    const region = await loadAndReportRegion(getSignedInUserId());
    // The user may have confirmed their own choice during the request.
    if (await checkIfLanguagesChosen()) return;
    await loadList();
    const { defaultLanguages } = pickLanguagesForRegion(getLanguages().data, region);
    if (!defaultLanguages) return;
    // This adds the languages to those that the user has already selected.
    const selected = changeSelection({ type: 'optionsPreselected', options: [defaultLanguages].flat() });
    await saveDefaultLanguages(regionLanguages(region).length ? selected : defaultLanguages);
  }

  const onMount = useEffectEvent(preselectOrLoad);
  useEffect(() => void onMount(), []);

  return {
    isUnreadable,
    reload: async () => ((await checkIfLanguagesChosen()) ? reload() : preselectByRegion(reload)),
  };
}
