import { ValueOfMin } from '@/constants/refreshInterval';
import { storage } from '@/platform/storage';
import { saveOnDevice } from '@/store/saveOnDevice';
import { fallbackTo } from '@/utils/caughtErrors';
import { isOutdated } from './homeSync';
import { HAS_NON_ONBOARDED_USER_STORAGE_KEY, HAS_ONBOARDED_STORAGE_KEY } from './storageKeys';

// Small flags stored on the device that are neither settings nor shown on a page. New settings belong in the list in
// `store/persistence.ts`. If storage fails, every check returns false.

const FOR_YOU_REFRESH = 'FORYOU_AUTO_REFRESH_15MIN';
const LIKE_DISLIKE_CLICK = 'LIKE_DISLIKE_CLICK_STORAGE_KEY';

const saveUnder = (key: string) => (text: string) => saveOnDevice([[key, text]]);
const holds = (key: string, wanted: string) => () =>
  storage.get(key).then((text) => text === wanted, fallbackTo(false));
const isUnset = (key: string) => () => storage.get(key).then((text) => text == null, fallbackTo(false));

/** True only the first time on this device. */
const firstTime = (key: string) => async () => {
  const isFirst = await isUnset(key)();
  if (isFirst) void saveUnder(key)('true');
  return isFirst;
};

export const checkIfFirstLaunch = firstTime('HAS_LAUNCHED');
export const checkIf10ThAddLikedMovie = firstTime('ADD_10TH_LIKED_MOVIE_STORAGE_KEY');
export const checkIf25ThAddLikedMovie = firstTime('ADD_25TH_LIKED_MOVIE_STORAGE_KEY');

export const userHasOnboarded = holds(HAS_ONBOARDED_STORAGE_KEY, 'true');
export const nonOnboardedUser = holds(HAS_NON_ONBOARDED_USER_STORAGE_KEY, 'true');

export const checkIfFirstClickLikeDislike = isUnset(LIKE_DISLIKE_CLICK);
export const storeFirstLikeDislikeClick = saveUnder(LIKE_DISLIKE_CLICK);

export const storeAutoRefreshTime = saveUnder(FOR_YOU_REFRESH);

/** Whether For You needs a refresh. Compares times of day, which fails after midnight until `isOutdated` applies. */
export async function checkIf15MinTime(now = new Date()): Promise<boolean> {
  const text = await storage.get(FOR_YOU_REFRESH).catch(fallbackTo(''));
  if (text === null) void storeAutoRefreshTime(now.toString());
  if (!text) return false;
  const then = new Date(text);
  const minutes = (time: Date) => 60 * time.getHours() + time.getMinutes();
  return minutes(now) - minutes(then) >= ValueOfMin || isOutdated(text);
}
