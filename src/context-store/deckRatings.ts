import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { flushScheduledSaves } from '@/store/scheduleSave';
import { parseSavedRecord } from '@/store/savedRecords';
import { toSavedDeck } from '@/store/savedTitles';
import { getOnboardingData } from '@/store/selectors';
import type { RatedList } from '@/store/shared/swipeDeck';
import { store } from '@/store/store';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { getTitleId } from '@/utils/title/titleFacts';
import { STORAGE_KEYS } from './storageKeys';

type DeckRatings = Record<RatedList, TitleRecord[]>;

const { APP_STATE_ONBOARDINGMOVIES: DECK_KEY } = STORAGE_KEYS;

const createRatings = (getTitles: (list: RatedList) => TitleRecord[]): DeckRatings => ({
  likedMoviesOrShows: getTitles('likedMoviesOrShows'),
  dislikedMoviesOrShows: getTitles('dislikedMoviesOrShows'),
});

async function readSavedRatings(): Promise<DeckRatings> {
  // Ratings from a recent sign-in may not have been saved yet.
  flushScheduledSaves();
  const savedRatings = parseSavedRecord(DECK_KEY, await storage.get(DECK_KEY)) as
    Partial<DeckRatings> | undefined;
  return createRatings((list) => savedRatings?.[list] ?? []);
}

// Each save includes all earlier ratings, so it waits for the previous one.
let lastSave: Promise<void> = Promise.resolve();

/**
 * Saves a rating on the device immediately, so that neither a restart nor a failing server can lose it. A later rating
 * of a title replaces the earlier one.
 */
export function saveDeckRating(list: RatedList, title: TitleRecord): void {
  const save = async () => {
    const previousRatings = await readSavedRatings();
    const ratings = createRatings((key) => [
      ...previousRatings[key].filter((ratedTitle) => getTitleId(ratedTitle) !== getTitleId(title)),
      ...(key === list ? [title] : []),
    ]);
    await saveOnDevice([[DECK_KEY, JSON.stringify(createDeckRecord(ratings))]]);
  };
  // If storage can't be read, nothing is saved, because that would overwrite the earlier ratings.
  lastSave = lastSave.then(save).catch(logIfBug);
}

/** Returns all ratings from swipe decks, both those on the device and those in the store. */
export async function getAllDeckRatings(): Promise<DeckRatings> {
  await lastSave;
  const savedRatings = await readSavedRatings().catch(fallbackTo(createRatings(() => [])));
  const savedIds = new Set(
    [...savedRatings.likedMoviesOrShows, ...savedRatings.dislikedMoviesOrShows].map(getTitleId),
  );
  const { onboardingMovies } = getOnboardingData(store.getState());
  return createRatings((list) => [
    ...savedRatings[list],
    ...onboardingMovies[list].filter((title) => !savedIds.has(getTitleId(title))),
  ]);
}

export const createDeckRecord = (ratings: DeckRatings) =>
  toSavedDeck({ ...getOnboardingData(store.getState()).onboardingMovies, ...ratings });
