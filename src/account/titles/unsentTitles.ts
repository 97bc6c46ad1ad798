import type { TitleRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import { readKept } from '@/store/keptRecords';
import { storeTexts } from '@/store/storeTexts';
import { noteCaught, otherwise } from '@/utils/caught';
import { isSameTitle } from '@/utils/title/titleIdentity';
import type { OwnListName } from './ownLists';

/** The lists that have not come from the server yet, each with the titles that are still to go there. */
type UnsentTitles = Partial<Record<OwnListName, TitleRecord[]>>;
const KEY = 'guestTitles';

let unsent: UnsentTitles = {};
export const unsentTitles = (): UnsentTitles => unsent;

export async function keepUnsent(titles: UnsentTitles): Promise<void> {
  unsent = titles;
  if (Object.keys(titles).length > 0) await storeTexts([[KEY, JSON.stringify(titles)]]);
  else await storage.remove(KEY).catch(noteCaught);
}

/** Adds what the last run has left. */
export async function readUnsent(): Promise<UnsentTitles> {
  const kept = readKept(KEY, await storage.get(KEY).catch(otherwise(null))) as UnsentTitles | undefined;
  unsent = { ...kept, ...unsent };
  return unsent;
}

/** A title that the server has, or that the person has taken off the list meanwhile, is not to go there any more. */
export async function leaveBehind(name: OwnListName, title: TitleRecord): Promise<void> {
  const titles = unsent[name];
  const others = titles?.filter((other) => other !== title && !isSameTitle(other, title));
  if (titles && titles.length !== others?.length) await keepUnsent({ ...unsent, [name]: others });
}
