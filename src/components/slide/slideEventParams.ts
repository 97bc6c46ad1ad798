import type { BannerRecord, TitleRecord } from '@/constants/records';
import { checkStringLength } from '@/utils/title/titleEvents';

// Event parameters for taps on slides, shared by all carousels.

/** Returns the `eventAction` of a tap. Shortens the name if the action would be too long for analytics. */
function getSlideEventAction(contentType: string, name: string, service: string): string {
  const createAction = (displayName: string) => `/banner_click/${contentType}/${displayName}/${service}`;
  return checkStringLength(createAction(name)) ? createAction(name.slice(0, 25)) : createAction(name);
}

export const getTitleEventAction = (contentType: string, { name = '', where_to_watch }: TitleRecord) =>
  getSlideEventAction(contentType, name, where_to_watch?.[0]?.provider?.name ?? '');

export const getBannerEventAction = ({ name = '' }: BannerRecord) => getSlideEventAction('banner', name, '');

export const getBannerEventLabel = ({ banner_type = '', name = '' }: BannerRecord) =>
  `${banner_type}/${name}`;
