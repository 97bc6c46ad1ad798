import { removeDuplicates } from './title/titleIdentity';

/** One page of a list. `nextPage` is 0 after the last page, and undefined if the server doesn't say. */
export type EntryPage<Entry> = {
  entries: readonly Entry[];
  nextPage?: number;
  /** If the server sends it, more empty pages are skipped before the list counts as complete. */
  lastPage?: number;
  /** The server sent as many entries as requested, so it may accept a higher limit. */
  isFull?: boolean;
};
type FetchedPage<Page> = Promise<Page | undefined>;

/** Some servers refuse longer pages. Others have no pages, and only send a long list in one piece. */
const MAX_PAGE_SIZE = 100;
/**
 * After this many empty pages in a row, a list counts as complete, whatever the server says. Servers that only send
 * `nextPage` keep sending it past the end.
 */
const getMaxEmptyPages = ({ lastPage }: EntryPage<unknown>) => (lastPage ? 10 : 4);

/**
 * Requests page after page until there are enough entries. Skips empty pages. Stops if the page number doesn't increase
 * or all entries repeat, because some servers would go on forever.
 */
export async function fetchEntriesUntil<Entry extends object, Page extends EntryPage<Entry>>(
  isEnough: (entries: readonly Entry[]) => boolean,
  page: number,
  ask: (page: number) => FetchedPage<Page>,
  recordIn?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  let number = page;
  let entries: readonly Entry[] = [];
  let emptyPages = 0;
  while (true) {
    const answer = await ask(number);
    if (!answer) return undefined;
    const others = removeDuplicates(answer.entries, entries, recordIn);
    entries = [...entries, ...others];
    emptyPages = answer.entries.length > 0 ? 0 : emptyPages + 1;
    const isRepeated = emptyPages === 0 && others.length === 0;
    const isDone = isEnough(entries);
    const { nextPage = isDone ? number + 1 : 0 } = answer;
    const isWhole = nextPage <= number || isRepeated || emptyPages === getMaxEmptyPages(answer);
    if (isDone || isWhole) return { ...answer, entries, nextPage: isWhole ? 0 : nextPage };
    number = nextPage;
  }
}

/** Returns the next page without known entries. Skips pages that have nothing new, because the list has moved down. */
export async function fetchNextEntries<Entry extends object, Page extends EntryPage<Entry>>(
  known: readonly Entry[],
  page: number,
  ask: (page: number) => FetchedPage<Page>,
  recordIn?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  const newIn = (entries: readonly Entry[]) => removeDuplicates(entries, known, recordIn);
  const answer = await fetchEntriesUntil((entries) => newIn(entries).length > 0, page, ask, recordIn);
  return answer && { ...answer, entries: newIn(answer.entries) };
}

/** Returns the first page or, if it's empty, the next one with entries. If that fails to load, nothing was found. */
export async function fetchFirstPage<Page extends EntryPage<object>>(
  ask: (page?: number) => FetchedPage<Page>,
): FetchedPage<Page> {
  const first = await ask();
  if (!first?.nextPage || first.entries.length > 0) return first;
  return (await fetchNextEntries<object, Page>([], first.nextPage, ask)) ?? { ...first, nextPage: 0 };
}

/**
 * Returns the first `limit` entries of a list, or as many as `isEnough` demands. If the server sends fewer at once, the
 * rest is loaded page by page.
 */
export async function fetchFirstEntries<Entry extends object, Page extends EntryPage<Entry>>(
  limit: number,
  ask: (wish: { limit: number; page?: number }) => FetchedPage<Page & EntryPage<Entry>>,
  isEnough = (entries: readonly Entry[]) => entries.length >= limit,
): FetchedPage<Page> {
  let size = limit;
  let answer = await ask({ limit });
  if (!answer && limit > MAX_PAGE_SIZE) {
    size = MAX_PAGE_SIZE;
    answer = await ask({ limit: size });
  }
  const entries = removeDuplicates(answer?.entries ?? []);
  if (!answer?.nextPage) return answer && { ...answer, entries };
  // One longer response is faster than many pages, if the server sends as much as requested.
  if (answer.isFull && size === limit && !isEnough(entries))
    return fetchFirstEntries(2 * limit, ask, isEnough);
  return fetchEntriesUntil(isEnough, 1, async (page) => (page > 1 ? ask({ limit: size, page }) : answer));
}
