import { platformName } from '@/platform/platformName';

type AdSizeParams = { content_type: string; adCode: string; isPremiumUser: boolean; canShowAds: boolean };
type AdSize = { width: number; height: number };

const PROMOTION_SIZE: AdSize = { width: 390, height: 150 };
const PREMIUM_IPHONE_PROMOTION_SIZE: AdSize = { width: 300, height: 280 };

export const isPromotion = (content_type?: string) => content_type === 'ads_promotion';

/**
 * Returns the size of an ad on Home, or undefined if there is none for this user. Users with a plan only see
 * promotions. The server can turn off all other ads, which then take up no space.
 */
export function getHomeAdSize({
  content_type,
  adCode,
  isPremiumUser,
  canShowAds,
}: AdSizeParams): AdSize | undefined {
  if (isPromotion(content_type)) {
    if (isPremiumUser) return platformName() === 'ios' ? PREMIUM_IPHONE_PROMOTION_SIZE : PROMOTION_SIZE;
    return adCode ? PROMOTION_SIZE : undefined;
  }
  if (isPremiumUser || !adCode) return undefined;
  return canShowAds ? { width: 300, height: 280 } : { width: 0, height: 0 };
}
