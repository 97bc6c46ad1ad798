import { AD_SIZES } from '@/constants/adSizes';

const SDK_SIZES: Record<string, string> = {
  [AD_SIZES.BANNER]: 'banner',
  [AD_SIZES.LARGE_BANNER]: 'largeBanner',
  [AD_SIZES.MEDIUM_RECTANGLE]: 'mediumRectangle',
  [AD_SIZES.FULL_BANNER]: 'fullBanner',
  [AD_SIZES.LEADERBOARD]: 'leaderBoard',
  [AD_SIZES.SMART_BANNER]: 'smartBanner',
};

/** Returns the ad SDK's name for one of `AD_SIZES`. Unknown sizes become banners. */
export const getAdSize = (adSize?: string): string => SDK_SIZES[adSize ?? ''] ?? 'banner';
