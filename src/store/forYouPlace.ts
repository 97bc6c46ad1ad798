import { storage } from '@/platform/storage';
import { storeTexts } from '@/store/storeTexts';
import { otherwise } from '@/utils/caught';

// Events name a place in the For You feed by the quick filter in force and by how many were chosen on this visit.
const COUNT = 'selectedpage';
const FILTER = 'pageValue';

const read = (key: string) => storage.get(key).catch(otherwise(null));

/** Where the person last was in the feed. */
export async function forYouPlace(): Promise<{ selectedPage: number; pageValue: string }> {
  const [count, filter] = await Promise.all([read(COUNT), read(FILTER)]);
  return { selectedPage: parseInt(count ?? '', 10) || 0, pageValue: filter ?? 'All' };
}

export async function countQuickFilter(name: string): Promise<void> {
  const { selectedPage } = await forYouPlace();
  await storeTexts([
    [COUNT, String(selectedPage + 1)],
    [FILTER, name],
  ]);
}

/** Quick filters are counted anew after a visit to another page. */
export const restartQuickFilterCount = () => storeTexts([[COUNT, '0']]);
