import { ValueOfMin } from '@/constants/refreshInterval';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';
import { isPastMaxAge } from './homeSync';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from './storageKeys';

// Small values saved on the device that are neither settings nor shown on a page. New settings belong in the list in
// `store/persistence.ts`. If storage fails, every check returns false.

const FOR_YOU_REFRESH_KEY = 'FORYOU_AUTO_REFRESH_15MIN';
const LIKE_DISLIKE_CLICK_KEY = 'LIKE_DISLIKE_CLICK_STORAGE_KEY';

const createSaver = (key: string) => (text: string) => saveOnDevice([[key, text]]);
const createValueCheck = (key: string, expectedText: string) => () =>
  storage.get(key).then((text) => text === expectedText, fallbackTo(false));
const createUnsetCheck = (key: string) => () =>
  storage.get(key).then((text) => text == null, fallbackTo(false));

/** Returns a check that is only true the first time it runs on this device. It then saves a flag. */
const createFirstTimeCheck = (key: string) => async () => {
  const isFirst = await createUnsetCheck(key)();
  if (isFirst) void createSaver(key)('true');
  return isFirst;
};

export const checkIfFirstLaunch = createFirstTimeCheck('HAS_LAUNCHED');
// The watchlist button counts the titles itself. These checks only keep it from repeating its sign-in prompts.
export const checkIf10ThAddLikedMovie = createFirstTimeCheck('ADD_10TH_LIKED_MOVIE_STORAGE_KEY');
export const checkIf25ThAddLikedMovie = createFirstTimeCheck('ADD_25TH_LIKED_MOVIE_STORAGE_KEY');

export const userHasOnboarded = createValueCheck(HAS_ONBOARDED_STORAGE_KEY, 'true');
export const nonOnboardedUser = createValueCheck(HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'true');

export const checkIfFirstClickLikeDislike = createUnsetCheck(LIKE_DISLIKE_CLICK_KEY);
export const storeFirstLikeDislikeClick = createSaver(LIKE_DISLIKE_CLICK_KEY);

export const storeAutoRefreshTime = createSaver(FOR_YOU_REFRESH_KEY);

/**
 * Returns whether For You is due for a refresh. It's due 15 minutes after the saved time, or 5 hours if midnight is in
 * between. Saves the current time if there is none yet.
 */
export async function checkIf15MinTime(now = new Date()): Promise<boolean> {
  const savedText = await storage.get(FOR_YOU_REFRESH_KEY).catch(fallbackTo(''));
  if (savedText === null) void storeAutoRefreshTime(now.toString());
  if (!savedText) return false;
  const savedTime = new Date(savedText);
  const getMinuteOfDay = (time: Date) => 60 * time.getHours() + time.getMinutes();
  return getMinuteOfDay(now) - getMinuteOfDay(savedTime) >= ValueOfMin || isPastMaxAge(savedText);
}
