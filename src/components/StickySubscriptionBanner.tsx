export const BANNER_HEIGHT = 110;

type StickySubscriptionBannerProps = {
  status?: 'watchMoreBanner' | 'addedSubscription' | 'addedSubscriptionDetails';
  planName?: string;
  onPress?: () => void;
};

export function StickySubscriptionBanner(_props: StickySubscriptionBannerProps) {
  return null;
}
