import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';

// Analytics events include the last quick filter pressed, and how many filters were used on this visit.
const COUNT_KEY = 'selectedpage';
const FILTER_KEY = 'pageValue';

const read = (key: string) => storage.get(key).catch(fallbackTo(null));

/** `selectedPage` is the number of quick filters used on this visit, and `pageValue` the last one pressed. */
export async function getQuickFilterUse(): Promise<{ selectedPage: number; pageValue: string }> {
  const [count, filter] = await Promise.all([read(COUNT_KEY), read(FILTER_KEY)]);
  return { selectedPage: parseInt(count ?? '', 10) || 0, pageValue: filter ?? 'All' };
}

export async function recordQuickFilterUse(name: string): Promise<void> {
  const { selectedPage } = await getQuickFilterUse();
  await saveOnDevice([
    [COUNT_KEY, String(selectedPage + 1)],
    [FILTER_KEY, name],
  ]);
}

/** Restarts the count. Called when For You, a title's page or an ad on Home appears. */
export const resetQuickFilterCount = () => saveOnDevice([[COUNT_KEY, '0']]);
