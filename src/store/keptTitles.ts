import { titleRecord, type TitleRecord } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { loadsAtStart } from './shared/userProfileStart';

/** What only the page of a title shows. It loads that anew, so the device need not keep it for every title of a list. */
const OF_THE_PAGE = ['photos', 'casts', 'crews', 'reviews', 'news', 'seasons'];
const FIELDS = Object.keys(titleRecord.fields).filter(
  (field) => !OF_THE_PAGE.includes(field),
) as (keyof TitleRecord)[];

export function keptTitle(title: TitleRecord): TitleRecord {
  const kept = Object.fromEntries(
    FIELDS.filter((field) => title[field] !== undefined).map((field) => [field, title[field]]),
  ) as TitleRecord;
  // A card tells new episodes by their dates.
  kept.episodes &&= kept.episodes.map(({ season_number, episode_number, air_date }) => ({
    season_number,
    episode_number,
    air_date,
  }));
  return kept;
}

/** A list of titles as the device keeps it. */
export const keptTitles = (titles: readonly TitleRecord[] = []): TitleRecord[] => titles.map(keptTitle);

type OwnTitles = {
  likedMoviesOrShows?: TitleRecord[];
  actualData?: TitleRecord[];
  hiddenMoviesOrShows?: TitleRecord[];
};

/** How far the lists are loaded, which the next run finds out anew. */
export const ofThisRun = Object.fromEntries(Object.keys(loadsAtStart).map((field) => [field, undefined]));

/** A profile as the device keeps it. The liked titles stand there once. */
export const keptOwnTitles = <Profile extends OwnTitles>(profile: Profile): Profile => ({
  ...profile,
  ...ofThisRun,
  likedMoviesOrShows: keptTitles(profile.likedMoviesOrShows),
  hiddenMoviesOrShows: keptTitles(profile.hiddenMoviesOrShows),
  actualData: undefined,
});

type Deck = Record<'data' | 'shallowData' | 'likedMoviesOrShows' | 'dislikedMoviesOrShows', TitleRecord[]>;

/** The next deck has other titles, so of this one only the ratings are worth their room on the device. */
export const keptDeck = <SomeDeck extends Deck>(deck: SomeDeck): SomeDeck => ({
  ...deck,
  data: [],
  shallowData: [],
  likedMoviesOrShows: keptTitles(deck.likedMoviesOrShows),
  dislikedMoviesOrShows: keptTitles(deck.dislikedMoviesOrShows),
});

/** A profile as the stores hold it, from whatever lay on the device. */
export const restoredOwnTitles = (kept: unknown): unknown =>
  isRecord(kept) && kept.actualData === undefined ? { ...kept, actualData: kept.likedMoviesOrShows } : kept;
