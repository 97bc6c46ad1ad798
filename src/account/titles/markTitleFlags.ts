import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { processMovieData } from '@/store/shared/titleFlags';
import { store } from '@/store/store';

/** Copies of titles, marked with what the person has liked, hidden and saved. */
export const markTitleFlags = <Title extends TitleRecord>(titles: readonly Title[]) =>
  processMovieData(titles, getUserData(store.getState()), contextStore.getState().watchlist) as Title[];
