import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { getContentLanguageParam } from '@/context-store/contentLanguages';
import { storeData } from '@/context-store/homeSync';
import { corvidApi } from '@/api/corvidApi';
import { platformName } from '@/platform/platformName';
import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';
import { getLatestResponse } from '@/utils/getLatestResponse';
import { getTitlesInServerOrder } from '@/utils/title/titleFacts';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { reuseIfEqual } from '@/utils/values';

/** Returns the key of a row's section in the context store and on the device: "widget7" for "widget-7". */
export const getSectionKey = (section: string): string => section.replace('-', '');

/**
 * Loads a row's titles, and keeps them in the context store and on the device. They stay there after a sign-out, so
 * don't use this for personal rows. Returns whether the server responded.
 */
export async function loadSection(
  section: string,
  { isLanguageSpecific }: { isLanguageSpecific: boolean },
): Promise<boolean> {
  const key = getSectionKey(section);
  const request = corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    limit: 10,
    language: getContentLanguageParam(isLanguageSpecific),
  });
  const { data: response } = await getLatestResponse(key, request);
  if (!response?.data) return false;
  const previousTitles = contextStore.getState().home.widgets.sections[key]?.data;
  const titles = removeDuplicates(getTitlesInServerOrder(response.data));
  const data = reuseIfEqual(previousTitles, markTitleFlags(titles));
  actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section: key, data });
  // Save the titles without the user's likes and other flags, which must not stay on the device after a sign-out.
  if (data !== previousTitles) void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + key, titles);
  return true;
}

export function removeSection(section: string): void {
  // The carousel and the row of services use the unchanged `section` as their key.
  for (const key of new Set([section, getSectionKey(section)])) {
    actionDispatch('FETCH_SECTION_DATA_FAILURE', key);
    void storage.remove(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + key).catch(logIfBug);
  }
}
