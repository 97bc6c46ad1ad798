import { titleOfCard } from '@/account/titles/markTitleFlags';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { getContentType } from '@/utils/title/titleEvents';

type TitleParams = Partial<TitleDetailParams>;

/** On our website, the URL of a title's page has the kind of title before its key. */
function keyFromUrl(address = ''): string {
  if (!address.startsWith(config.WEB_SITE_ROOT)) return address;
  const path = address.slice(config.WEB_SITE_ROOT.length);
  return path.slice(path.indexOf('/') + 1);
}

/** Returns the key that identifies the title to the server. Without one, "/" makes the server answer "not found". */
export const seoKeyOf = ({ seoKey, params, seoUrl, seoUrl1 = '', seoUrl2 = '' }: TitleParams): string =>
  seoKey || params?.seoUrl || keyFromUrl(seoUrl) || `${seoUrl1}/${seoUrl2}`;

/** Returns what can be shown before the server answers. Links only contain an ID. */
export function titleFromParams({ item, name, contentType }: TitleParams): TitleRecord {
  if (item?.name) return titleOfCard(item);
  return name ? { name, content_type: contentType } : {};
}

/** Returns whether to load the title as a film or as a series. Analytics events name the page accordingly. */
export const contentTypeToLoad = ({ format, contentType }: TitleParams) =>
  getContentType(format || contentType);
