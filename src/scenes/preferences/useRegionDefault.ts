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

// Asked for once in a run of the app, however often the page is opened.
let isRegionAsked = false;

const languages = () => getOnboardingData(store.getState()).languages;
const hasChosen = async () => (await confirmedChoices()).selectedLanguages.length > 0;

/** What "Skip" falls back on. Regions that we do not know have English alone, kept as a bare record. */
const rememberDefaults = (defaults: LanguageOption[] | LanguageOption) =>
  storeTexts([['regionalLanguages', JSON.stringify(defaults)]]);

/** Ticks the languages of the region for somebody who has never chosen any, and loads the list anew for that. */
export function useRegionDefault({ change }: Picker<'languages'>) {
  const { hasFailed, load, reload } = useOptionList('languages', { module_name: 'Languages' });

  async function begin() {
    const isOnboarded = await storage.get('isOnboarded').catch(otherwise('unknown'));
    if (!isRegionAsked && isOnboarded == null && !(await hasChosen())) return chooseByRegion(load);
    // The start of the app loads the languages, but it can have been without a connection.
    if (!languages().loading && !languages().data.length) return refreshOptions('languages');
  }

  async function chooseByRegion(loadList: () => Promise<void>) {
    isRegionAsked = true;
    const region = await findRegion(signedInUserId());
    // Somebody who did not wait has confirmed a choice of their own.
    if (await hasChosen()) return;
    await loadList();
    const { remembered } = firstLanguages(languages().data, region);
    if (!remembered) return;
    // What somebody has ticked in the meantime stays.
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
