import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { BANNER_HEIGHT, StickySubscriptionBanner } from '@/components/plan/StickySubscriptionBanner';
import { ScrollToTopButton } from '@/components/ui/button/ScrollToTopButton';
import { getStoreData, storeData } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { moderateScale } from '@/theme/scale';
import { PLAN_CANCEL_BANNER_HEIGHT } from './plans/PlanCancelBanner';

type HomeOverlaysProps = {
  /** Both depend on how far the list is scrolled. */
  showHomeBanner: boolean;
  showBackToTopButton: boolean;
  isPremiumUser: boolean;
  onBackToTop: () => void;
};

const DISMISSALS_KEY = 'SHOWHIDE_HOMESCREEN_BANNER';
const MAX_DISMISSALS = 2;

async function readDismissalCount(): Promise<number> {
  const kept = (await getStoreData(DISMISSALS_KEY)) as { count?: unknown } | null;
  return Number(kept?.count) || 0;
}

/** The offer of a plan and the back-to-top button, which appear when the user has scrolled far. */
export const HomeOverlays = memo(function HomeOverlays({
  showHomeBanner,
  showBackToTopButton,
  isPremiumUser,
  onBackToTop,
}: HomeOverlaysProps) {
  const cheapestPlan = useContextStore((state) => state.lowestPriceArr);
  const hasOffer = 'currency_symbol' in cheapestPlan && !!cheapestPlan.currency_symbol;
  const hasCancelledPlan = useContextStore((state) => state.planCancelSuccessBanner.show);
  const [isDismissed, setIsDismissed] = useState(false);
  const [isBannerUp, setIsBannerUp] = useState(false);
  const [bannerHeight, setBannerHeight] = useState(BANNER_HEIGHT);
  const isDismissing = useRef(false);
  /** 0 is hidden, 1 is in place. */
  const banner = useRef(new Animated.Value(0)).current;
  /** Added to the banner's value. The sum is 3 if hidden, 4 in place, and 5 above the banner. */
  const button = useRef(new Animated.Value(2)).current;

  const slideBanner = useCallback(
    async (toValue: 0 | 1, then?: (dismissals: number) => void) => {
      const dismissals = await readDismissalCount();
      if (dismissals >= MAX_DISMISSALS) return;
      // Scrolling while the banner closes must not bring it back.
      if (toValue === 1 && isDismissing.current) return;
      setIsBannerUp(toValue === 1);
      Animated.spring(banner, { toValue, useNativeDriver: true }).start(() => then?.(dismissals));
    },
    [banner],
  );

  useEffect(() => {
    const isOffered = showHomeBanner && hasOffer && !isPremiumUser && !isDismissed;
    void slideBanner(isOffered ? 1 : 0);
  }, [showHomeBanner, hasOffer, isPremiumUser, isDismissed, slideBanner]);

  useEffect(() => {
    Animated.spring(button, { toValue: showBackToTopButton ? 4 : 1, useNativeDriver: true }).start();
  }, [button, showBackToTopButton]);

  const dismiss = () => {
    // The banner reports some taps twice.
    if (isDismissing.current) return;
    isDismissing.current = true;
    void slideBanner(0, (dismissals) => {
      void storeData(DISMISSALS_KEY, { count: dismissals + 1 });
      setIsDismissed(true);
    });
  };

  const bannerShift = banner.interpolate({
    inputRange: [0, 1],
    outputRange: [bannerHeight + moderateScale(4), 0],
  });
  const buttonShift = Animated.add(button, banner).interpolate({
    inputRange: [3, 4, 5],
    outputRange: [BANNER_HEIGHT, 0, -bannerHeight],
    extrapolate: 'clamp',
  });
  return (
    <>
      <Animated.View
        aria-hidden={!isBannerUp}
        onLayout={({ nativeEvent }) => setBannerHeight(nativeEvent.layout.height)}
        style={[styles.banner, { transform: [{ translateY: bannerShift }] }]}
      >
        {!isPremiumUser && <StickySubscriptionBanner status="watchMoreBanner" onPress={dismiss} />}
      </Animated.View>
      <Animated.View
        aria-hidden={!showBackToTopButton}
        style={[
          styles.buttonPlace,
          hasCancelledPlan && styles.aboveNews,
          { transform: [{ translateY: buttonShift }] },
        ]}
      >
        <ScrollToTopButton onPress={onBackToTop} />
      </Animated.View>
    </>
  );
});

const styles = StyleSheet.create({
  banner: { position: 'absolute', left: 0, right: 0, bottom: moderateScale(4) },
  buttonPlace: { position: 'absolute', right: moderateScale(14), bottom: 10 },
  aboveNews: { bottom: 10 + PLAN_CANCEL_BANNER_HEIGHT },
});
