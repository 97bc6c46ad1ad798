import { removeDuplicates } from './title/titleIdentity';

/** One page of a list. `nextPage` is 0 on the last page, and undefined if the server doesn't say. */
export type EntryPage<Entry> = {
  entries: readonly Entry[];
  nextPage?: number;
  /** The number of the last page, if the server sends it. */
  lastPage?: number;
  /** Whether the server sent as many entries as requested. If so, it may accept a higher limit. */
  isFull?: boolean;
};
/** Resolves to undefined if the page has failed to load. */
type PagePromise<Page> = Promise<Page | undefined>;

/**
 * Some servers refuse longer pages. Only use this limit after such a refusal, because servers that don't support paging
 * must send a long list in one response.
 */
const MAX_PAGE_SIZE = 100;
/**
 * After this many empty pages in a row, a list is treated as complete. The limit is lower for servers that don't send
 * `lastPage`, because they keep sending `nextPage` past the end.
 */
const getMaxEmptyPages = ({ lastPage }: EntryPage<unknown>) => (lastPage ? 10 : 4);

/**
 * Requests page after page until there are enough entries. Skips empty pages. Stops if the page number doesn't increase
 * or a page only repeats earlier entries, because some servers would go on forever.
 */
export async function fetchEntriesUntil<Entry extends object, Page extends EntryPage<Entry>>(
  isEnough: (entries: readonly Entry[]) => boolean,
  startPage: number,
  fetchPage: (page: number) => PagePromise<Page>,
  getRecordToCompare?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  let currentPage = startPage;
  let entries: readonly Entry[] = [];
  let emptyPageCount = 0;
  while (true) {
    const response = await fetchPage(currentPage);
    if (!response) return undefined;
    const newEntries = removeDuplicates(response.entries, entries, getRecordToCompare);
    entries = [...entries, ...newEntries];
    emptyPageCount = response.entries.length > 0 ? 0 : emptyPageCount + 1;
    const isRepeated = emptyPageCount === 0 && newEntries.length === 0;
    const hasEnough = isEnough(entries);
    // If the server doesn't say whether there is another page, assume that there is one if it has sent enough entries.
    const { nextPage = hasEnough ? currentPage + 1 : 0 } = response;
    const isComplete = nextPage <= currentPage || isRepeated || emptyPageCount === getMaxEmptyPages(response);
    if (hasEnough || isComplete) return { ...response, entries, nextPage: isComplete ? 0 : nextPage };
    currentPage = nextPage;
  }
}

/**
 * Returns the new entries of the next page that has any. Some pages only repeat known entries, because new ones at the
 * top of the list push them down.
 */
export async function fetchNextEntries<Entry extends object, Page extends EntryPage<Entry>>(
  knownEntries: readonly Entry[],
  page: number,
  fetchPage: (page: number) => PagePromise<Page>,
  getRecordToCompare?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  const findNewEntries = (entries: readonly Entry[]) =>
    removeDuplicates(entries, knownEntries, getRecordToCompare);
  const response = await fetchEntriesUntil(
    (entries) => findNewEntries(entries).length > 0,
    page,
    fetchPage,
    getRecordToCompare,
  );
  return response && { ...response, entries: findNewEntries(response.entries) };
}

/**
 * Returns the first page or, if it's empty, the next one with entries. If only the next one fails to load, returns an
 * empty list.
 */
export async function fetchFirstNonEmptyPage<Page extends EntryPage<object>>(
  fetchPage: (page?: number) => PagePromise<Page>,
): PagePromise<Page> {
  const firstPage = await fetchPage();
  if (!firstPage?.nextPage || firstPage.entries.length > 0) return firstPage;
  return (
    (await fetchNextEntries<object, Page>([], firstPage.nextPage, fetchPage)) ?? { ...firstPage, nextPage: 0 }
  );
}

/**
 * Loads a list from the start until `isEnough` returns true. By default, that's after `count` entries. If the server
 * doesn't send them all at once, loads the others page by page.
 */
export async function fetchFirstEntries<Entry extends object, Page extends EntryPage<Entry>>(
  count: number,
  fetchPage: (request: { limit: number; page?: number }) => PagePromise<Page & EntryPage<Entry>>,
  isEnough = (entries: readonly Entry[]) => entries.length >= count,
): PagePromise<Page> {
  let pageSize = count;
  let response = await fetchPage({ limit: count });
  if (!response && count > MAX_PAGE_SIZE) {
    pageSize = MAX_PAGE_SIZE;
    response = await fetchPage({ limit: pageSize });
  }
  const entries = removeDuplicates(response?.entries ?? []);
  if (!response?.nextPage) return response && { ...response, entries };
  // One longer response is faster than many pages, if the server sends as much as requested.
  if (response.isFull && pageSize === count && !isEnough(entries))
    return fetchFirstEntries(2 * count, fetchPage, isEnough);
  return fetchEntriesUntil(isEnough, 1, async (page) =>
    page > 1 ? fetchPage({ limit: pageSize, page }) : response,
  );
}
