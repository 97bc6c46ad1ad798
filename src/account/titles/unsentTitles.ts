import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { parseSavedRecord } from '@/store/savedRecords';
import { saveOnDevice } from '@/store/saveOnDevice';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { isSameTitle } from '@/utils/title/titleIdentity';
import type { UserListName } from './userLists';

/** The lists that haven't loaded from the server yet, each with the titles that still have to be sent there. */
type UnsentTitles = Partial<Record<UserListName, TitleRecord[]>>;
const KEY = 'guestTitles';

let unsent: UnsentTitles = {};
export const unsentTitles = (): UnsentTitles => unsent;

export async function keepUnsent(titles: UnsentTitles): Promise<void> {
  unsent = titles;
  if (Object.keys(titles).length > 0) await saveOnDevice([[KEY, JSON.stringify(titles)]]);
  else await storage.remove(KEY).catch(logIfBug);
}

/** Adds what the last run left unsent. */
export async function readUnsent(): Promise<UnsentTitles> {
  const kept = parseSavedRecord(KEY, await storage.get(KEY).catch(fallbackTo(null))) as
    UnsentTitles | undefined;
  unsent = { ...kept, ...unsent };
  return unsent;
}

/** Drops a title that needn't be sent, such as one that the user has removed from the list in the meantime. */
export async function removeUnsent(name: UserListName, title: TitleRecord): Promise<void> {
  const titles = unsent[name];
  const others = titles?.filter((other) => other !== title && !isSameTitle(other, title));
  if (titles && titles.length !== others?.length) await keepUnsent({ ...unsent, [name]: others });
}
