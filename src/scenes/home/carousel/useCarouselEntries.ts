import { corvidApi } from '@/api/corvidApi';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { RankingEntry } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { reuseIfEqual } from '@/utils/values';

const NO_ENTRIES: RankingEntry[] = [];

/** Returns whether loading succeeded. */
async function loadEntries(section: string): Promise<boolean> {
  const { data: response } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    limit: 50,
  });
  const previousEntries = contextStore.getState().home.widgets.sections[section]?.data;
  if (!response?.data) return false;
  const data = reuseIfEqual(previousEntries, response.data.rank ?? NO_ENTRIES);
  actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data });
  if (data !== previousEntries) void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, data);
  return true;
}

/** Returns the carousel's entries. Those saved on the device are shown until new ones arrive. */
export function useCarouselEntries(section: string) {
  const sectionState = useContextStore((state) => state.home.widgets.sections[section]);
  const entries = (sectionState?.data as RankingEntry[] | undefined) ?? NO_ENTRIES;
  const outcome = useWidgetLoad(() => loadEntries(section), entries.length > 0, section);
  return { entries, isLoading: outcome === 'loading' };
}
