import { storage } from '@/platform/storage';
import { storeTexts } from '@/store/storeTexts';
import { otherwise } from '@/utils/caught';

// Analytics events identify a place in For You by its active quick filter, and by how many were used on this visit.
const COUNT = 'selectedpage';
const FILTER = 'pageValue';

const read = (key: string) => storage.get(key).catch(otherwise(null));

/** Where the user last was in the feed. */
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

/** Restarts the count, so that each visit to the feed has its own. */
export const restartQuickFilterCount = () => storeTexts([[COUNT, '0']]);
