import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { flushPendingWrites } from '@/store/scheduleSave';
import { parseSavedRecord } from '@/store/savedRecords';
import { toSavedDeck } from '@/store/savedTitles';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { titleId } from '@/utils/title/titleFacts';
import { STORAGE_KEYS } from './storageKeys';

type List = 'likedMoviesOrShows' | 'dislikedMoviesOrShows';
type DeckRatings = Record<List, TitleRecord[]>;

const { APP_STATE_ONBOARDINGMOVIES: KEY } = STORAGE_KEYS;

const mapBothLists = (titlesOf: (list: List) => TitleRecord[]): DeckRatings => ({
  likedMoviesOrShows: titlesOf('likedMoviesOrShows'),
  dislikedMoviesOrShows: titlesOf('dislikedMoviesOrShows'),
});

async function readSavedRatings(): Promise<DeckRatings> {
  flushPendingWrites();
  const kept = parseSavedRecord(KEY, await storage.get(KEY)) as Partial<DeckRatings> | undefined;
  return mapBothLists((list) => kept?.[list] ?? []);
}

// Each write includes all earlier ratings, so it waits for the previous one.
let lastWrite: Promise<void> = Promise.resolve();

/**
 * Stores a rating on the device at once, so that neither a restart nor a failing server can lose it. A later rating of
 * a title replaces the earlier one.
 */
export function saveRating(list: List, title: TitleRecord): void {
  const write = async () => {
    const before = await readSavedRatings();
    const ratings = mapBothLists((name) => [
      ...before[name].filter((other) => titleId(other) !== titleId(title)),
      ...(name === list ? [title] : []),
    ]);
    await saveOnDevice([[KEY, JSON.stringify(createSavedDeck(ratings))]]);
  };
  // If the earlier ratings can't be read, they aren't overwritten.
  lastWrite = lastWrite.then(write).catch(logIfBug);
}

/** All ratings from swipe decks, both those on the device and those in the store. */
export async function getAllRatings(): Promise<DeckRatings> {
  await lastWrite;
  const kept = await readSavedRatings().catch(fallbackTo(mapBothLists(() => [])));
  const keptIds = new Set([...kept.likedMoviesOrShows, ...kept.dislikedMoviesOrShows].map(titleId));
  const { onboardingMovies } = getOnboardingData(store.getState());
  return mapBothLists((list) => [
    ...kept[list],
    ...onboardingMovies[list].filter((title) => !keptIds.has(titleId(title))),
  ]);
}

/** The deck in the form that is stored on the device, with these ratings. */
export const createSavedDeck = (ratings: DeckRatings) =>
  toSavedDeck({ ...getOnboardingData(store.getState()).onboardingMovies, ...ratings });
