import { corvidApi } from '@/api/corvidApi';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { RankingEntry } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { reuseIfEqual } from '@/utils/values';

const NO_ROWS: RankingEntry[] = [];

async function loadRows(section: string): Promise<boolean> {
  const { data: response } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    limit: 50,
  });
  const previousRows = contextStore.getState().home.widgets.sections[section]?.data;
  if (!response?.data) return false;
  const data = reuseIfEqual(previousRows, response.data.rank ?? NO_ROWS);
  actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data });
  if (data !== previousRows) void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, data);
  return true;
}

/** Returns the carousel's slides. Those stored on the device are shown until new ones arrive. */
export function useCarouselRows(section: string) {
  const sectionState = useContextStore((state) => state.home.widgets.sections[section]);
  const rows = (sectionState?.data as RankingEntry[] | undefined) ?? NO_ROWS;
  const outcome = useWidgetLoad(() => loadRows(section), rows.length > 0, section);
  return { rows, isLoading: outcome === 'loading' };
}
