import { useEffect, useEffectEvent } from 'react';
import { findRegion } from '@/account/preferences/countryLookup';
import { signedInUserId } from '@/account/currentUser';
import { refreshOptions } from '@/account/preferences/optionLists';
import { initialLanguages, regionLanguages } from '@/account/preferences/regionLanguages';
import { getDeviceChoices } from '@/context-store/deviceChoices';
import { storage } from '@/platform/storage';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import type { LanguageOption } from '@/store/types';
import { fallbackTo } from '@/utils/caughtErrors';
import { useOptionList } from './useOptionList';
import type { Picker } from './usePicker';

// Set when the region is looked up, so that further visits don't repeat that.
let hasLookedUpRegion = false;

const languages = () => getOnboardingData(store.getState()).languages;
const hasSelectedLanguages = async () => (await getDeviceChoices()).selectedLanguages.length > 0;

/** Stores what "Skip" falls back on. For unknown regions, that is English alone, as a bare record. */
const saveDefaultLanguages = (defaults: LanguageOption[] | LanguageOption) =>
  saveOnDevice([['regionalLanguages', JSON.stringify(defaults)]]);

/** Ticks the region's languages for users who have never chosen any, and reloads the list for that. */
export function usePreselectRegionLanguages({ change }: Picker<'languages'>) {
  const { hasFailed, load, reload } = useOptionList('languages', { module_name: 'Languages' });

  async function begin() {
    const isOnboarded = await storage.get('isOnboarded').catch(fallbackTo('unknown'));
    if (!hasLookedUpRegion && isOnboarded == null && !(await hasSelectedLanguages()))
      return chooseByRegion(load);
    // The languages load at the start of the app, but that may have been offline.
    if (!languages().loading && !languages().data.length) return refreshOptions('languages');
  }

  async function chooseByRegion(loadList: () => Promise<void>) {
    hasLookedUpRegion = true;
    const region = await findRegion(signedInUserId());
    // The user didn't wait and has confirmed their own choice.
    if (await hasSelectedLanguages()) return;
    await loadList();
    const { remembered } = initialLanguages(languages().data, region);
    if (!remembered) return;
    // What the user has ticked in the meantime stays.
    const chosen = change({ type: 'brought', options: [remembered].flat() });
    await saveDefaultLanguages(regionLanguages(region).length ? chosen : remembered);
  }

  const beginOnce = useEffectEvent(begin);
  useEffect(() => void beginOnce(), []);

  return {
    hasFailed,
    reload: async () => ((await hasSelectedLanguages()) ? reload() : chooseByRegion(reload)),
  };
}
