import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import { MINUTE } from '@/utils/dates';
import { contentTypeToLoad, seoKeyOf } from './titleFromParams';

export type TitleAnswer = { movies?: TitleRecord[]; shows?: TitleRecord[] };
type TitleParams = Partial<TitleDetailParams>;

let prefetchedTitle: { key: string; askedAt: number; answer: Promise<TitleAnswer> } | undefined;

/**
 * Prefetches the title of the link that starts the app. On a slow connection, it shouldn't wait until the tabs below
 * have rendered, and then compete with their rows.
 */
export function prefetchTitle(params: TitleParams): void {
  const answer = requestTitle(params);
  // The phone may not have been online yet, so the page requests the title again.
  answer.catch((_toldToThePage) => (prefetchedTitle = undefined));
  prefetchedTitle = { key: seoKeyOf(params), askedAt: Date.now(), answer };
}

/** Requests the title with this key, for a page that was opened with these parameters. */
export function requestTitle(params: TitleParams, key = seoKeyOf(params)): Promise<TitleAnswer> {
  const early = prefetchedTitle;
  prefetchedTitle = undefined;
  // Android may close the window before the link is followed, and open the page in the next one.
  if (early?.key === key && Date.now() - early.askedAt < MINUTE) return early.answer;
  const type =
    contentTypeToLoad(params) === 'show' ? 'INITIATE_FETCH_SHOW_DETAIL' : 'INITIATE_FETCH_MOVIE_DETAIL';
  // The opener's `providerId` only applies to its own title.
  const providerId = (key === seoKeyOf(params) && params.providerId) || undefined;
  return dispatchRequest(type, { seoUrl: key, providerId });
}
