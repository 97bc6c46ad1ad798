import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { askStore } from '@/store/askStore';
import { MINUTE } from '@/utils/dates';
import { loadContentTypeOf, loadKeyOf } from './loadKey';

export type TitleAnswer = { movies?: TitleRecord[]; shows?: TitleRecord[] };
type Opener = Partial<TitleDetailParams>;

let titleOfStart: { key: string; askedAt: number; answer: Promise<TitleAnswer> } | undefined;

/**
 * Prefetches the title of the link that starts the app. On a slow connection, it shouldn't wait until the tabs below
 * have rendered, and then compete with their rows.
 */
export function askForTitleOfStart(params: Opener): void {
  const answer = requestTitle(params);
  // The phone may not have been online yet, so the page requests the title again.
  answer.catch((_toldToThePage) => (titleOfStart = undefined));
  titleOfStart = { key: loadKeyOf(params), askedAt: Date.now(), answer };
}

/** Requests the title with this key, for a page that was opened with these parameters. */
export function requestTitle(params: Opener, key = loadKeyOf(params)): Promise<TitleAnswer> {
  const early = titleOfStart;
  titleOfStart = undefined;
  // Android may close the window before the link is followed, and open the page in the next one.
  if (early?.key === key && Date.now() - early.askedAt < MINUTE) return early.answer;
  const type =
    loadContentTypeOf(params) === 'show' ? 'INITIATE_FETCH_SHOW_DETAIL' : 'INITIATE_FETCH_MOVIE_DETAIL';
  // The opener's `providerId` only applies to its own title.
  const providerId = (key === loadKeyOf(params) && params.providerId) || undefined;
  return askStore(type, { seoUrl: key, providerId });
}
