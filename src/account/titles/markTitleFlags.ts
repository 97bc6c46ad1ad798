import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { processMovieData } from '@/store/shared/titleFlags';
import { store } from '@/store/store';

/** Returns copies of the titles, with flags that say whether the user has liked, hidden or saved them. */
export const markTitleFlags = <Title extends TitleRecord>(titles: readonly Title[]) =>
  processMovieData(titles, getUserData(store.getState()), contextStore.getState().watchlist) as Title[];

/**
 * Returns what a title's page shows until the server has responded. Some lists don't update the flags on their cards,
 * so this returns an updated copy. The page can change it without affecting the card.
 */
export const copyWithCurrentFlags = <Title extends TitleRecord>(record: Title): Title =>
  markTitleFlags([record])[0];
