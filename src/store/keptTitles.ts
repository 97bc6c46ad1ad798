import { titleRecord, type TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { loadsAtStart } from './shared/userProfileStart';

/** Fields that only a title's own page shows. It reloads them, so they needn't be stored for every title in a list. */
const OF_THE_PAGE = ['photos', 'casts', 'crews', 'reviews', 'news', 'seasons'];
const FIELDS = Object.keys(titleRecord.fields).filter(
  (field) => !OF_THE_PAGE.includes(field),
) as (keyof TitleRecord)[];

export function keptTitle(title: TitleRecord): TitleRecord {
  const kept = Object.fromEntries(
    FIELDS.filter((field) => title[field] !== undefined).map((field) => [field, title[field]]),
  ) as TitleRecord;
  // Cards use the dates to detect new episodes.
  kept.episodes &&= kept.episodes.map(({ season_number, episode_number, air_date }) => ({
    season_number,
    episode_number,
    air_date,
  }));
  return kept;
}

/** Titles in the form that is stored on the device. */
export const keptTitles = (titles: readonly TitleRecord[] = []): TitleRecord[] => titles.map(keptTitle);

type OwnTitles = {
  likedMoviesOrShows?: TitleRecord[];
  actualData?: TitleRecord[];
  hiddenMoviesOrShows?: TitleRecord[];
};

/** Clears the loading state of the lists, which starts over with each run. */
export const ofThisRun = Object.fromEntries(Object.keys(loadsAtStart).map((field) => [field, undefined]));

/** A profile in the form that is stored on the device, with the liked titles only once. */
export const keptOwnTitles = <Profile extends OwnTitles>(profile: Profile): Profile => ({
  ...profile,
  ...ofThisRun,
  likedMoviesOrShows: keptTitles(profile.likedMoviesOrShows),
  hiddenMoviesOrShows: keptTitles(profile.hiddenMoviesOrShows),
  actualData: undefined,
});

type Deck = Record<'data' | 'shallowData' | 'likedMoviesOrShows' | 'dislikedMoviesOrShows', TitleRecord[]>;

/** The next deck has other titles, so only the ratings are worth storing. */
export const keptDeck = <SomeDeck extends Deck>(deck: SomeDeck): SomeDeck => ({
  ...deck,
  data: [],
  shallowData: [],
  likedMoviesOrShows: keptTitles(deck.likedMoviesOrShows),
  dislikedMoviesOrShows: keptTitles(deck.dislikedMoviesOrShows),
});

/** Converts a stored profile to the form that the stores use. */
export const restoredOwnTitles = (kept: unknown): unknown =>
  isRecord(kept) && kept.actualData === undefined ? { ...kept, actualData: kept.likedMoviesOrShows } : kept;
