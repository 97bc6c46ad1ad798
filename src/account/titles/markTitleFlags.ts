import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { processMovieData } from '@/store/shared/titleFlags';
import { store } from '@/store/store';

/** Returns copies of the titles, marked with what the user has liked, hidden and saved. */
export const markTitleFlags = <Title extends TitleRecord>(titles: readonly Title[]) =>
  processMovieData(titles, getUserData(store.getState()), contextStore.getState().watchlist) as Title[];

/**
 * What a page shows of its title until the server has answered. Some lists don't keep the marks on their cards up to
 * date, so this is a copy with fresh ones. It also keeps the page's changes away from the card.
 */
export const titleOfCard = <Title extends TitleRecord>(card: Title): Title => markTitleFlags([card])[0];
