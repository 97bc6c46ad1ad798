import { titleRecord, type TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { initialLoadingState } from './shared/initialUserProfile';

/** Fields that only a title's own page shows. It reloads them, so they needn't be saved for every title in a list. */
const DETAIL_PAGE_FIELDS = ['photos', 'casts', 'crews', 'reviews', 'news', 'seasons'];
const SAVED_FIELDS = Object.keys(titleRecord.fields).filter(
  (field) => !DETAIL_PAGE_FIELDS.includes(field),
) as (keyof TitleRecord)[];

export function toSavedTitle(title: TitleRecord): TitleRecord {
  const savedTitle = Object.fromEntries(
    SAVED_FIELDS.filter((field) => title[field] !== undefined).map((field) => [field, title[field]]),
  ) as TitleRecord;
  // Cards use the dates to detect new episodes.
  savedTitle.episodes &&= savedTitle.episodes.map(({ season_number, episode_number, air_date }) => ({
    season_number,
    episode_number,
    air_date,
  }));
  return savedTitle;
}

export const toSavedTitles = (titles: readonly TitleRecord[] = []): TitleRecord[] => titles.map(toSavedTitle);

type UserTitles = {
  likedMoviesOrShows?: TitleRecord[];
  actualData?: TitleRecord[];
  hiddenMoviesOrShows?: TitleRecord[];
};

/** Spread this into a profile to leave out the loading state of the lists, which starts over with each run. */
export const clearedLoadingState = Object.fromEntries(
  Object.keys(initialLoadingState).map((field) => [field, undefined]),
);

/** Converts a profile to its saved form. `fromSavedProfile` restores `actualData` from the likes. */
export const toSavedProfile = <Profile extends UserTitles>(profile: Profile): Profile => ({
  ...profile,
  ...clearedLoadingState,
  likedMoviesOrShows: toSavedTitles(profile.likedMoviesOrShows),
  hiddenMoviesOrShows: toSavedTitles(profile.hiddenMoviesOrShows),
  actualData: undefined,
});

type Deck = Record<'data' | 'shallowData' | 'likedMoviesOrShows' | 'dislikedMoviesOrShows', TitleRecord[]>;

/** The next deck has other titles, so only the ratings are worth saving. */
export const toSavedDeck = <SomeDeck extends Deck>(deck: SomeDeck): SomeDeck => ({
  ...deck,
  data: [],
  shallowData: [],
  likedMoviesOrShows: toSavedTitles(deck.likedMoviesOrShows),
  dislikedMoviesOrShows: toSavedTitles(deck.dislikedMoviesOrShows),
});

export const fromSavedProfile = (saved: unknown): unknown =>
  isRecord(saved) && saved.actualData === undefined
    ? { ...saved, actualData: saved.likedMoviesOrShows }
    : saved;
