import { platformName } from '@/platform/platformName';

type AdsPlace = { content_type: string; adCode: string; isPremiumUser: boolean };
type Box = { width: number; height: number };

const PROMOTION: Box = { width: 390, height: 150 };
const IPHONE_PROMOTION: Box = { width: 300, height: 280 };

export const isPromotion = (content_type?: string) => content_type === 'ads_promotion';

/** Returns the size of an ad on Home, or undefined if this user shouldn't see it. Subscribers see promotions too. */
export function adBox(
  { content_type, adCode, isPremiumUser }: AdsPlace,
  pageHasAds: boolean,
): Box | undefined {
  if (isPromotion(content_type)) {
    if (isPremiumUser) return platformName() === 'ios' ? IPHONE_PROMOTION : PROMOTION;
    return adCode ? PROMOTION : undefined;
  }
  if (isPremiumUser || !adCode) return undefined;
  return pageHasAds ? { width: 300, height: 280 } : { width: 0, height: 0 };
}
