import type { BannerRecord, TitleRecord } from '@/constants/records';
import { checkStringLength } from '@/utils/title/titleEvents';

// Event parameters for taps on slides, shared by all carousels.

/** Returns the path that identifies a click. Shortens the name if the path would be too long for analytics. */
function getClickPath(contentType: string, name: string, service: string): string {
  const createPath = (displayName: string) => `/banner_click/${contentType}/${displayName}/${service}`;
  return checkStringLength(createPath(name)) ? createPath(name.slice(0, 25)) : createPath(name);
}

export const getTitleClickPath = (contentType: string, { name = '', where_to_watch }: TitleRecord) =>
  getClickPath(contentType, name, where_to_watch?.[0]?.provider?.name ?? '');

export const getBannerClickPath = ({ name = '' }: BannerRecord) => getClickPath('banner', name, '');

export const getBannerEventLabel = ({ banner_type = '', name = '' }: BannerRecord) =>
  `${banner_type}/${name}`;
