import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { readKept } from '@/store/keptRecords';
import { storeTexts } from '@/store/storeTexts';
import { noteCaught, otherwise } from '@/utils/caught';
import { isSameTitle } from '@/utils/title/titleIdentity';
import type { OwnListName } from './ownLists';

/** The lists that haven't loaded from the server yet, each with the titles that still have to be sent there. */
type UnsentTitles = Partial<Record<OwnListName, TitleRecord[]>>;
const KEY = 'guestTitles';

let unsent: UnsentTitles = {};
export const unsentTitles = (): UnsentTitles => unsent;

export async function keepUnsent(titles: UnsentTitles): Promise<void> {
  unsent = titles;
  if (Object.keys(titles).length > 0) await storeTexts([[KEY, JSON.stringify(titles)]]);
  else await storage.remove(KEY).catch(noteCaught);
}

/** Adds what the last run left unsent. */
export async function readUnsent(): Promise<UnsentTitles> {
  const kept = readKept(KEY, await storage.get(KEY).catch(otherwise(null))) as UnsentTitles | undefined;
  unsent = { ...kept, ...unsent };
  return unsent;
}

/** Drops a title that needn't be sent, such as one that the user has removed from the list in the meantime. */
export async function leaveBehind(name: OwnListName, title: TitleRecord): Promise<void> {
  const titles = unsent[name];
  const others = titles?.filter((other) => other !== title && !isSameTitle(other, title));
  if (titles && titles.length !== others?.length) await keepUnsent({ ...unsent, [name]: others });
}
