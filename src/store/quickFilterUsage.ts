import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';

// How often the user has tapped quick filters on For You, and which one they tapped last. Analytics events such as
// `user_exit_foryou_page` report both.
const COUNT_KEY = 'selectedpage';
const FILTER_KEY = 'pageValue';

const read = (key: string) => storage.get(key).catch(fallbackTo(null));

export async function readQuickFilterUsage(): Promise<{ usedFilterCount: number; lastFilter: string }> {
  const [count, filter] = await Promise.all([read(COUNT_KEY), read(FILTER_KEY)]);
  return { usedFilterCount: parseInt(count ?? '', 10) || 0, lastFilter: filter ?? 'All' };
}

export async function recordQuickFilterUsage(filterName: string): Promise<void> {
  const { usedFilterCount } = await readQuickFilterUsage();
  await saveOnDevice([
    [COUNT_KEY, String(usedFilterCount + 1)],
    [FILTER_KEY, filterName],
  ]);
}

/** Called when For You opens, and when an ad slot appears on Home or a title page. */
export const resetQuickFilterCount = () => saveOnDevice([[COUNT_KEY, '0']]);
