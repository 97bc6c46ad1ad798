import { newEntries } from './title/titleIdentity';

/** One answer about a list, and what the server says of a further one: a page, 0, or nothing where it does not say. */
export type EntryPage<Entry> = { entries: readonly Entry[]; nextPage?: number };
type Asked<Page> = Promise<Page | undefined>;

/** Some servers refuse to send more entries at once. Others know no pages, and send a long list only as a whole. */
const LARGEST_PAGE = 100;
/** After so many pages in a row without anything, a list has ended, whatever the server says. */
const MOST_EMPTY_PAGES = 10;

/**
 * The next page of a list, with what is new on it. An empty page, or one that others above have filled with known entries,
 * is passed over. The list has ended where its pages do not go on: a server that repeats itself would be asked without end.
 */
export async function nextEntries<Entry extends object, Page extends EntryPage<Entry>>(
  known: readonly Entry[],
  page: number,
  ask: (page: number) => Asked<Page>,
  recordIn?: (entry: Entry) => object,
): Promise<(Page & { nextPage: number }) | undefined> {
  let number = page;
  let passed: readonly Entry[] = [];
  let emptyPages = 0;
  while (true) {
    const answer = await ask(number);
    if (!answer) return undefined;
    const entries = newEntries(answer.entries, known, recordIn);
    const { nextPage = entries.length > 0 ? number + 1 : 0 } = answer;
    emptyPages = answer.entries.length > 0 ? 0 : emptyPages + 1;
    const isRepeated = emptyPages === 0 && !newEntries(answer.entries, passed, recordIn).length;
    if (nextPage <= number || isRepeated || emptyPages === MOST_EMPTY_PAGES)
      return { ...answer, entries, nextPage: 0 };
    if (entries.length > 0) return { ...answer, entries, nextPage };
    passed = [...passed, ...answer.entries];
    number = nextPage;
  }
}

/** The first page of a list, or where that is empty, the first one after it on which there is something. */
export async function firstPage<Page extends EntryPage<object>>(
  ask: (page?: number) => Asked<Page>,
): Asked<Page> {
  const first = await ask();
  if (!first?.nextPage || first.entries.length > 0) return first;
  return nextEntries<object, Page>([], first.nextPage, ask);
}

/**
 * So many entries from the beginning of a list. A server may send fewer at once, whatever it is asked for: the others come
 * by pages then.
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
  let list = answer && { ...answer, entries: newEntries(answer.entries) };
  while (list?.nextPage && !isEnough(list.entries)) {
    const { entries } = list;
    const more = await nextEntries(entries, list.nextPage, (page) => ask({ limit: size, page }));
    list = more && { ...more, entries: [...entries, ...more.entries] };
  }
  return list;
}
