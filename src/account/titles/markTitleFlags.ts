import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { processMovieData } from '@/store/shared/titleFlags';
import { store } from '@/store/store';

/** Copies of titles, marked with what the person has liked, hidden and saved. */
export const markTitleFlags = <Title extends TitleRecord>(titles: readonly Title[]) =>
  processMovieData(titles, getUserData(store.getState()), contextStore.getState().watchlist) as Title[];

/**
 * What a page shows of its title until the server has answered. Not every list keeps its cards' marks up to date, so
 * the page does not go by them, nor does it leave its own there.
 */
export const titleOfCard = <Title extends TitleRecord>(card: Title): Title => markTitleFlags([card])[0];
