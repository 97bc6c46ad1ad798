import type { BannerRecord, TitleRecord } from '@/constants/records';
import { checkStringLength } from '@/utils/title/titleEvents';

// Event parameters for taps on slides, shared by all carousels.

/** Returns the path of a click. If it is too long, the name is shortened. */
function clickPath(kind: string, name: string, service: string): string {
  const path = (shownName: string) => `/banner_click/${kind}/${shownName}/${service}`;
  return checkStringLength(path(name)) ? path(name.slice(0, 25)) : path(name);
}

export const titleSlidePath = (kind: string, { name = '', where_to_watch }: TitleRecord) =>
  clickPath(kind, name, where_to_watch?.[0]?.provider?.name ?? '');

export const bannerSlidePath = ({ name = '' }: BannerRecord) => clickPath('banner', name, '');

export const bannerLabel = ({ banner_type = '', name = '' }: BannerRecord) => `${banner_type}/${name}`;
