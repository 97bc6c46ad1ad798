import { copyWithCurrentFlags } from '@/account/titles/markTitleFlags';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { getContentType } from '@/utils/title/titleEvents';

export type TitleParams = Partial<TitleDetailParams>;

/** Returns the key at the end of a URL on our website. Other strings are already keys, so they stay unchanged. */
function getKeyFromUrl(url = ''): string {
  if (!url.startsWith(config.WEB_SITE_ROOT)) return url;
  const path = url.slice(config.WEB_SITE_ROOT.length);
  return path.slice(path.indexOf('/') + 1);
}

/** Returns the key that identifies the title to the server. Without one, returns "/", which matches no title. */
export const getSeoKey = ({ seoKey, params, seoUrl, seoUrl1 = '', seoUrl2 = '' }: TitleParams): string =>
  seoKey || params?.seoUrl || getKeyFromUrl(seoUrl) || `${seoUrl1}/${seoUrl2}`;

/** Returns what the page can show while its title is loading: the card's data, just a name, or nothing. */
export function getInitialTitle({ item, name, contentType }: TitleParams): TitleRecord {
  if (item?.name) return copyWithCurrentFlags(item);
  return name ? { name, content_type: contentType } : {};
}

/** Returns "movie" or "show", which selects the request for the title, and names the page in analytics events. */
export const getContentTypeFromParams = ({ format, contentType }: TitleParams) =>
  getContentType(format || contentType);
