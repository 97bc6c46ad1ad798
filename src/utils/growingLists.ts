import { newEntries } from './title/titleIdentity';

/** One answer about a list, and what the server says of a further one: a page, 0, or nothing where it does not say. */
export type EntryPage<Entry> = {
  entries: readonly Entry[];
  nextPage?: number;
  /** Where the server names it, a list goes on behind a longer gap. */
  lastPage?: number;
  /** The server has sent all that it was asked for, and may send more at once. */
  isFull?: boolean;
};
type Asked<Page> = Promise<Page | undefined>;

/** Some servers refuse to send more entries at once. Others know no pages, and send a long list only as a whole. */
const LARGEST_PAGE = 100;
/**
 * After so many pages in a row without anything, a list has ended, whatever the server says. One that only ever names a next
 * page names it behind the end, too.
 */
const mostEmptyPages = ({ lastPage }: EntryPage<unknown>) => (lastPage ? 10 : 4);

/**
 * Asks for page after page until there is enough. Empty pages are passed over. The list has ended where its pages do not go
 * on: a server that repeats itself would be asked without end.
 */
export async function entriesUntil<Entry extends object, Page extends EntryPage<Entry>>(
  isEnough: (entries: readonly Entry[]) => boolean,
  page: number,
  ask: (page: number) => Asked<Page>,
  recordIn?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  let number = page;
  let entries: readonly Entry[] = [];
  let emptyPages = 0;
  while (true) {
    const answer = await ask(number);
    if (!answer) return undefined;
    const others = newEntries(answer.entries, entries, recordIn);
    entries = [...entries, ...others];
    emptyPages = answer.entries.length > 0 ? 0 : emptyPages + 1;
    const isRepeated = emptyPages === 0 && others.length === 0;
    const isDone = isEnough(entries);
    const { nextPage = isDone ? number + 1 : 0 } = answer;
    const isWhole = nextPage <= number || isRepeated || emptyPages === mostEmptyPages(answer);
    if (isDone || isWhole) return { ...answer, entries, nextPage: isWhole ? 0 : nextPage };
    number = nextPage;
  }
}

/** The next page of a list, with what is new on it. One that others above have filled with known entries is passed over. */
export async function nextEntries<Entry extends object, Page extends EntryPage<Entry>>(
  known: readonly Entry[],
  page: number,
  ask: (page: number) => Asked<Page>,
  recordIn?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  const newIn = (entries: readonly Entry[]) => newEntries(entries, known, recordIn);
  const answer = await entriesUntil((entries) => newIn(entries).length > 0, page, ask, recordIn);
  return answer && { ...answer, entries: newIn(answer.entries) };
}

/**
 * The first page of a list, or where that is empty, the first one after it on which there is something. Where no further one
 * can be had, nothing was found.
 */
export async function firstPage<Page extends EntryPage<object>>(
  ask: (page?: number) => Asked<Page>,
): Asked<Page> {
  const first = await ask();
  if (!first?.nextPage || first.entries.length > 0) return first;
  return (await nextEntries<object, Page>([], first.nextPage, ask)) ?? { ...first, nextPage: 0 };
}

/**
 * So many entries from the beginning of a list, or as many as it takes. A server may send fewer at once, whatever it is asked
 * for: the others come by pages then.
 */
export async function firstEntries<Entry extends object, Page extends EntryPage<Entry>>(
  limit: number,
  ask: (wish: { limit: number; page?: number }) => Asked<Page & EntryPage<Entry>>,
  isEnough = (entries: readonly Entry[]) => entries.length >= limit,
): Asked<Page> {
  let size = limit;
  let answer = await ask({ limit });
  if (!answer && limit > LARGEST_PAGE) {
    size = LARGEST_PAGE;
    answer = await ask({ limit: size });
  }
  const entries = newEntries(answer?.entries ?? []);
  if (!answer?.nextPage) return answer && { ...answer, entries };
  // One longer answer is quicker than many pages, as long as the server sends all that it is asked for.
  if (answer.isFull && size === limit && !isEnough(entries)) return firstEntries(2 * limit, ask, isEnough);
  return entriesUntil(isEnough, 1, async (page) => (page > 1 ? ask({ limit: size, page }) : answer));
}
