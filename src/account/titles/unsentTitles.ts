import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { parseSavedRecord } from '@/store/savedRecords';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { isSameTitle } from '@/utils/title/titleIdentity';
import type { UserListName } from './userLists';

/** The lists that haven't loaded from the server yet, each with the titles that still have to be sent there. */
type UnsentTitles = Partial<Record<UserListName, TitleRecord[]>>;
const STORAGE_KEY = 'guestTitles';

let unsentTitles: UnsentTitles = {};
export const getUnsentTitles = (): UnsentTitles => unsentTitles;

export async function saveUnsentTitles(titles: UnsentTitles): Promise<void> {
  unsentTitles = titles;
  if (Object.keys(titles).length > 0) await saveOnDevice([[STORAGE_KEY, JSON.stringify(titles)]]);
  else await storage.remove(STORAGE_KEY).catch(logIfBug);
}

/** Loads the unsent titles that earlier runs of the app saved on the device, and returns all unsent titles. */
export async function restoreUnsentTitles(): Promise<UnsentTitles> {
  const savedTitles = parseSavedRecord(
    STORAGE_KEY,
    await storage.get(STORAGE_KEY).catch(fallbackTo(null)),
  ) as UnsentTitles | undefined;
  unsentTitles = { ...savedTitles, ...unsentTitles };
  return unsentTitles;
}

/** Call this when a title no longer needs to be sent, for example because the user has removed it from the list. */
export async function removeUnsentTitle(listName: UserListName, title: TitleRecord): Promise<void> {
  const titles = unsentTitles[listName];
  const remainingTitles = titles?.filter((other) => other !== title && !isSameTitle(other, title));
  if (titles && titles.length !== remainingTitles?.length)
    await saveUnsentTitles({ ...unsentTitles, [listName]: remainingTitles });
}
