import { storage } from '@/platform/storage';

/** Where the person last was in the For You feed: how many pages a filter is ahead, and the quick filter's name. */
export async function forYouPlace(): Promise<{ selectedPage: number; pageValue: string }> {
  const read = (key: string) => storage.get(key).catch(() => null);
  const [page, pageValue] = await Promise.all([read('selectedpage'), read('pageValue')]);
  return { selectedPage: parseInt(page ?? '', 10) || 0, pageValue: pageValue ?? 'All' };
}
