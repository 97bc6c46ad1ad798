import type { TitleRecord } from '@/constants/records';
import { findShortEnough } from '@/utils/title/titleEvents';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { paidOrFree } from '@/utils/title/showings';

const dropEnd = (text: string, length: number) => text.slice(0, -length);

/** Returns a title's path with shortened names, so that analytics don't cut off the episode at the end. */
export function pathWithShortNames(
  title: string,
  service: string,
  path: (title: string, service: string) => string,
): string {
  const shortTitle = title.slice(0, 25);
  return findShortEnough(
    path(title, service),
    path(shortTitle, service),
    path(shortTitle, dropEnd(service, 10)),
  );
}

/** Returns what was played, such as "/show/Kadal/ZEE5/S1E2". */
export function getPlayEventAction(title: TitleRecord, episodeCode = ''): string {
  const { content_type, name = '', where_to_watch } = title;
  const service = where_to_watch?.[0]?.provider?.name ?? '';
  return pathWithShortNames(
    name,
    service,
    (shortName, shortService) => `/${content_type}/${shortName}/${shortService}/${episodeCode}`,
  );
}

/** Returns what kind of title was played. `about` is its genres or sport, cut by the first of `cuts` that suffices. */
export function getPlayEventLabel(title: TitleRecord, about: string, cuts: number[]): string {
  const path = (text: string) => `/${getPrimaryLanguage(title) ?? ''}/${text}/${paidOrFree(title)}`;
  return findShortEnough(path(about), ...cuts.map((cut) => path(dropEnd(about, cut))));
}
