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

// A rating is written together with those before it, so each waits for the last one.
let lastWrite: Promise<void> = Promise.resolve();

/**
 * Keeps a rating on the device at once, where neither a restart nor a server that does not answer can take it away.
 * Of two opinions on a title the later one stays.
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
  // What the device refuses to read is not written over.
  lastWrite = lastWrite.then(write).catch(noteCaught);
}

/** All titles that were ever rated on a deck. The stores know only those of this run. */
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

/** The deck as the device keeps it, with all these ratings. */
export const deckToKeep = (ratings: DeckRatings) =>
  keptDeck({ ...getOnboardingData(store.getState()).onboardingMovies, ...ratings });
