import type { BannerRecord, TitleRecord } from '@/constants/records';
import { checkStringLength } from '@/utils/title/titleEvents';

// Event parameters for taps on slides, shared by all carousels.

/** Returns the path of a click. If it is too long, the name is shortened. */
function getClickPath(contentType: string, name: string, service: string): string {
  const createPath = (displayName: string) => `/banner_click/${contentType}/${displayName}/${service}`;
  return checkStringLength(createPath(name)) ? createPath(name.slice(0, 25)) : createPath(name);
}

export const getTitleSlidePath = (contentType: string, { name = '', where_to_watch }: TitleRecord) =>
  getClickPath(contentType, name, where_to_watch?.[0]?.provider?.name ?? '');

export const getBannerSlidePath = ({ name = '' }: BannerRecord) => getClickPath('banner', name, '');

export const getBannerLabel = ({ banner_type = '', name = '' }: BannerRecord) => `${banner_type}/${name}`;
