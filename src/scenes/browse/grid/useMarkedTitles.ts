import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { processMovieData } from '@/store/shared/titleFlags';

/** Titles as the person has marked them by now, also on other pages, without the hidden ones. */
export function useMarkedTitles(titles: readonly TitleRecord[]): TitleRecord[] {
  const likedMoviesOrShows = useSelector((state: RootState) => getUserData(state).likedMoviesOrShows);
  const hiddenMoviesOrShows = useSelector((state: RootState) => getUserData(state).hiddenMoviesOrShows);
  const data = useContextStore((state) => state.watchlist.data);
  return useMemo(
    () =>
      processMovieData(titles, { likedMoviesOrShows, hiddenMoviesOrShows }, { data }).filter(
        ({ hidden }) => !hidden,
      ),
    [titles, likedMoviesOrShows, hiddenMoviesOrShows, data],
  );
}
