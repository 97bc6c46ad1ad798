import type { TitleRecord } from '@/constants/records';
import { slice } from '../slice';

// Two running records of this device, until somebody signs out. A title stands in them as often as it was reported.

const withoutId = (titles: TitleRecord[], { _id }: Pick<TitleRecord, '_id'>) =>
  titles.filter((title) => title?._id !== _id);

export const likeMovie = slice(
  { likeorShowMovie: [] as TitleRecord[] },
  {
    LIKE_MOVIE: ({ likeorShowMovie }, title: TitleRecord) => ({
      likeorShowMovie: [...likeorShowMovie, title],
    }),
    REMOVE_MOVIE_LIKE: ({ likeorShowMovie }, title: Pick<TitleRecord, '_id'>) => ({
      likeorShowMovie: withoutId(likeorShowMovie, title),
    }),
    FORGET_OWN_TITLES: () => ({ likeorShowMovie: [] }),
  },
);

export const movieOrShowWatchList = slice(
  { MovieOrShowWatclist: [] as TitleRecord[] },
  {
    ADD_TO_WATCHLIST: ({ MovieOrShowWatclist }, title: TitleRecord) => ({
      MovieOrShowWatclist: [...MovieOrShowWatclist, title],
    }),
    REMOVE_FROM_WATCHLIST: ({ MovieOrShowWatclist }, title: TitleRecord) => ({
      MovieOrShowWatclist: withoutId(MovieOrShowWatclist, title),
    }),
    FORGET_OWN_TITLES: () => ({ MovieOrShowWatclist: [] }),
  },
);
