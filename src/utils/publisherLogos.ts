import type { ImageSourcePropType } from 'react-native';
import { CONTENT_PUBLISHERS_NAMES } from '@/constants/publishers';
import { IMAGES } from '@/theme/images';
import { NO_IMAGE } from './imageUrls';

const LOGOS: Record<string, ImageSourcePropType> = {
  [CONTENT_PUBLISHERS_NAMES.KOLVAR_EXPRESS]: IMAGES.KolvarExpressNew,
  [CONTENT_PUBLISHERS_NAMES.MASALA_REEL]: IMAGES.Masalareel,
  [CONTENT_PUBLISHERS_NAMES.DAILY_QUILL]: IMAGES.Dailyquill,
  [CONTENT_PUBLISHERS_NAMES.SCREEN_ALMANAC]: IMAGES.ScreenAlmanac,
};

/** Returns a publisher's logo, which loads from `logoUrl` if the app doesn't include it. */
export const publisherLogoByName = (publisher?: string, logoUrl?: string): ImageSourcePropType =>
  LOGOS[publisher ?? ''] ?? { uri: logoUrl || NO_IMAGE };
