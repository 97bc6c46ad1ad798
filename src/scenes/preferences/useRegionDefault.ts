import { useEffect, useEffectEvent } from 'react';
import { findRegion } from '@/account/preferences/countryLookup';
import { signedInUserId } from '@/account/currentUser';
import { refreshOptions } from '@/account/preferences/optionLists';
import { firstLanguages, regionLanguages } from '@/account/preferences/regionLanguages';
import { confirmedChoices } from '@/context-store/confirmedChoices';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import type { LanguageOption } from '@/store/types';
import { otherwise } from '@/utils/caught';
import { useOptionList } from './useOptionList';
import type { Picker } from './usePicker';

// Set when the region is looked up, so that further visits don't repeat that.
let isRegionAsked = false;

const languages = () => getOnboardingData(store.getState()).languages;
const hasChosen = async () => (await confirmedChoices()).selectedLanguages.length > 0;

/** Stores what "Skip" falls back on. For unknown regions, that is English alone, as a bare record. */
const rememberDefaults = (defaults: LanguageOption[] | LanguageOption) =>
  storeTexts([['regionalLanguages', JSON.stringify(defaults)]]);

/** Ticks the region's languages for users who have never chosen any, and reloads the list for that. */
export function useRegionDefault({ change }: Picker<'languages'>) {
  const { hasFailed, load, reload } = useOptionList('languages', { module_name: 'Languages' });

  async function begin() {
    const isOnboarded = await storage.get('isOnboarded').catch(otherwise('unknown'));
    if (!isRegionAsked && isOnboarded == null && !(await hasChosen())) return chooseByRegion(load);
    // The languages load at the start of the app, but that may have been offline.
    if (!languages().loading && !languages().data.length) return refreshOptions('languages');
  }

  async function chooseByRegion(loadList: () => Promise<void>) {
    isRegionAsked = true;
    const region = await findRegion(signedInUserId());
    // The user didn't wait and has confirmed their own choice.
    if (await hasChosen()) return;
    await loadList();
    const { remembered } = firstLanguages(languages().data, region);
    if (!remembered) return;
    // What the user has ticked in the meantime stays.
    const chosen = change({ type: 'brought', options: [remembered].flat() });
    await rememberDefaults(regionLanguages(region).length ? chosen : remembered);
  }

  const beginOnce = useEffectEvent(begin);
  useEffect(() => void beginOnce(), []);

  return {
    hasFailed,
    reload: async () => ((await hasChosen()) ? reload() : chooseByRegion(reload)),
  };
}
