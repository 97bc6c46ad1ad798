import type { ImageSourcePropType } from 'react-native';
import { CONTENT_PUBLISHERS_CODE, CONTENT_PUBLISHERS_NAMES } from '@/constants/publishers';
import { IMAGES } from '@/theme/images';
import { NO_PICTURE } from './articles';

const LOGO_BY_CODE: Record<string, ImageSourcePropType> = {
  [CONTENT_PUBLISHERS_CODE.KOLVAR_EXPRESS]: IMAGES.KolvarExpress,
  [CONTENT_PUBLISHERS_CODE.MASALA_REEL]: IMAGES.Masalareel,
  [CONTENT_PUBLISHERS_CODE.DAILY_QUILL]: IMAGES.Dailyquill,
  [CONTENT_PUBLISHERS_CODE.SCREEN_ALMANAC]: IMAGES.ScreenAlmanac,
  [CONTENT_PUBLISHERS_CODE.STRIMZO]: IMAGES.StrimZo,
};

const LOGO_BY_NAME: Record<string, ImageSourcePropType> = {
  [CONTENT_PUBLISHERS_NAMES.KOLVAR_EXPRESS]: IMAGES.KolvarExpressNew,
  [CONTENT_PUBLISHERS_NAMES.MASALA_REEL]: IMAGES.Masalareel,
  [CONTENT_PUBLISHERS_NAMES.DAILY_QUILL]: IMAGES.Dailyquill,
  [CONTENT_PUBLISHERS_NAMES.SCREEN_ALMANAC]: IMAGES.ScreenAlmanac,
};

const PUBLISHER_NAMES: (string | undefined)[] = Object.values(CONTENT_PUBLISHERS_NAMES);

const logoFrom =
  (logos: Record<string, ImageSourcePropType>) =>
  (publisher?: string, logoUrl?: string): ImageSourcePropType =>
    logos[publisher ?? ''] ?? { uri: logoUrl || NO_PICTURE };

/** The logo of a publisher code; one we do not ship comes from its address. */
export const publisherLogoByCode = logoFrom(LOGO_BY_CODE);

/** The logo of a source name; one we do not ship comes from its address. */
export const publisherLogoByName = logoFrom(LOGO_BY_NAME);

/** Whether a source is one of the publishers we know by name. */
export const publisherByNames = (name?: string): boolean => PUBLISHER_NAMES.includes(name);
