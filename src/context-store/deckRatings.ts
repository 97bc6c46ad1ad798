import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { writeWaiting } from '@/store/keepOnDevice';
import { readKept } from '@/store/keptRecords';
import { keptDeck } from '@/store/keptTitles';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { noteCaught, otherwise } from '@/utils/caught';
import { titleId } from '@/utils/title/titleFacts';
import { STORAGE_KEYS } from './storageKeys';

type List = 'likedMoviesOrShows' | 'dislikedMoviesOrShows';
type DeckRatings = Record<List, TitleRecord[]>;

const { APP_STATE_ONBOARDINGMOVIES: KEY } = STORAGE_KEYS;

const inBothLists = (titlesOf: (list: List) => TitleRecord[]): DeckRatings => ({
  likedMoviesOrShows: titlesOf('likedMoviesOrShows'),
  dislikedMoviesOrShows: titlesOf('dislikedMoviesOrShows'),
});

async function ratingsOnDevice(): Promise<DeckRatings> {
  writeWaiting();
  const kept = readKept(KEY, await storage.get(KEY)) as Partial<DeckRatings> | undefined;
  return inBothLists((list) => kept?.[list] ?? []);
}

// Each write includes all earlier ratings, so it waits for the previous one.
let lastWrite: Promise<void> = Promise.resolve();

/**
 * Stores a rating on the device at once, so that neither a restart nor a failing server can lose it. A later rating of
 * a title replaces the earlier one.
 */
export function keepRating(list: List, title: TitleRecord): void {
  const write = async () => {
    const before = await ratingsOnDevice();
    const ratings = inBothLists((name) => [
      ...before[name].filter((other) => titleId(other) !== titleId(title)),
      ...(name === list ? [title] : []),
    ]);
    await storeTexts([[KEY, JSON.stringify(deckToKeep(ratings))]]);
  };
  // If the earlier ratings can't be read, they aren't overwritten.
  lastWrite = lastWrite.then(write).catch(noteCaught);
}

/** All ratings from swipe decks, both those on the device and those in the store. */
export async function allRatings(): Promise<DeckRatings> {
  await lastWrite;
  const kept = await ratingsOnDevice().catch(otherwise(inBothLists(() => [])));
  const keptIds = new Set([...kept.likedMoviesOrShows, ...kept.dislikedMoviesOrShows].map(titleId));
  const { onboardingMovies } = getOnboardingData(store.getState());
  return inBothLists((list) => [
    ...kept[list],
    ...onboardingMovies[list].filter((title) => !keptIds.has(titleId(title))),
  ]);
}

/** The deck in the form that is stored on the device, with these ratings. */
export const deckToKeep = (ratings: DeckRatings) =>
  keptDeck({ ...getOnboardingData(store.getState()).onboardingMovies, ...ratings });
