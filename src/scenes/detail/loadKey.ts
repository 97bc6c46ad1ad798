import { titleOfCard } from '@/account/titles/markTitleFlags';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { getContentType } from '@/utils/title/titleEvents';

type Opener = Partial<TitleDetailParams>;

/** The address of a title's page on our web site names the kind of title before its key. */
function keyInAddress(address = ''): string {
  if (!address.startsWith(config.WEB_SITE_ROOT)) return address;
  const path = address.slice(config.WEB_SITE_ROOT.length);
  return path.slice(path.indexOf('/') + 1);
}

/** The key by which the server knows the title. Without any, "/" leads to the server's "not found". */
export const loadKeyOf = ({ seoKey, params, seoUrl, seoUrl1 = '', seoUrl2 = '' }: Opener): string =>
  seoKey || params?.seoUrl || keyInAddress(seoUrl) || `${seoUrl1}/${seoUrl2}`;

/** What can be drawn before the server has answered. Links bring nothing but an id. */
export function titleKnownBy({ item, name, contentType }: Opener): TitleRecord {
  if (item?.name) return titleOfCard(item);
  return name ? { name, content_type: contentType } : {};
}

/** Films or series: whom to ask, and what events call the page. */
export const loadContentTypeOf = ({ format, contentType }: Opener) => getContentType(format || contentType);
