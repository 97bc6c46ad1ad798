import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';

// When users leave For You, an analytics event reports how many quick filters they have used, and the last one.
const COUNT_KEY = 'selectedpage';
const FILTER_KEY = 'pageValue';

const read = (key: string) => storage.get(key).catch(fallbackTo(null));

export async function getQuickFilterUse(): Promise<{ usedFilterCount: number; lastFilter: string }> {
  const [count, filter] = await Promise.all([read(COUNT_KEY), read(FILTER_KEY)]);
  return { usedFilterCount: parseInt(count ?? '', 10) || 0, lastFilter: filter ?? 'All' };
}

export async function recordQuickFilterUse(name: string): Promise<void> {
  const { usedFilterCount } = await getQuickFilterUse();
  await saveOnDevice([
    [COUNT_KEY, String(usedFilterCount + 1)],
    [FILTER_KEY, name],
  ]);
}

/** Resets the count. Called when For You or an ad on Home or a title's page appears. */
export const resetQuickFilterCount = () => saveOnDevice([[COUNT_KEY, '0']]);
