import { corvidApi } from '@/api/corvidApi';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { RankingRow } from '@/constants/records';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { storeData } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import { reuseIfEqual } from '@/utils/values';

const NO_ROWS: RankingRow[] = [];

async function loadRows(section: string): Promise<boolean> {
  const { data: answer } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    limit: 50,
  });
  const before = contextStore.getState().home.widgets.sections[section]?.data;
  if (!answer?.data) return false;
  const data = reuseIfEqual(before, answer.data.rank ?? NO_ROWS);
  actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data });
  if (data !== before) void storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS_SECTION + section, data);
  return true;
}

/** Returns the slides. Those of the last run are shown until new ones arrive. */
export function useCarouselRows(section: string) {
  const slot = useContextStore((state) => state.home.widgets.sections[section]);
  const rows = (slot?.data as RankingRow[] | undefined) ?? NO_ROWS;
  const outcome = useWidgetLoad(() => loadRows(section), rows.length > 0, section);
  return { rows, isLoading: outcome === 'coming' };
}
