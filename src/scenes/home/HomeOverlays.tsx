import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { BANNER_HEIGHT, StickySubscriptionBanner } from '@/components/plan/StickySubscriptionBanner';
import { ScrollToTopButton } from '@/components/ui/button/ScrollToTopButton';
import { getStoreData, storeData } from '@/context-store/homeSync';
import { useContextStore } from '@/context-store/StoreProvider';
import { moderateScale } from '@/theme/scale';
import { PLAN_CANCEL_BANNER_HEIGHT } from './plans/PlanCancelBanner';

type HomeOverlaysProps = {
  showHomeBanner: boolean;
  showBackToTopButton: boolean;
  isPremiumUser: boolean;
  onBackToTop: () => void;
};

const DISMISSALS_KEY = 'SHOWHIDE_HOMESCREEN_BANNER';
const MAX_DISMISSALS = 2;

async function readDismissalCount(): Promise<number> {
  const saved = (await getStoreData(DISMISSALS_KEY)) as { count?: unknown } | null;
  return Number(saved?.count) || 0;
}

/** The plan offer and the back-to-top button, which appear when the user has scrolled far enough. */
export const HomeOverlays = memo(function HomeOverlays({
  showHomeBanner,
  showBackToTopButton,
  isPremiumUser,
  onBackToTop,
}: HomeOverlaysProps) {
  const cheapestPlan = useContextStore((state) => state.lowestPriceArr);
  const hasOffer = 'currency_symbol' in cheapestPlan && !!cheapestPlan.currency_symbol;
  const isCancelBannerShown = useContextStore((state) => state.planCancelSuccessBanner.show);
  const [isDismissed, setIsDismissed] = useState(false);
  const [isBannerVisible, setIsBannerVisible] = useState(false);
  const [bannerHeight, setBannerHeight] = useState(BANNER_HEIGHT);
  const isDismissing = useRef(false);
  /** 0 if hidden, 1 if visible. */
  const bannerPosition = useRef(new Animated.Value(0)).current;
  /** The sum of this and `bannerPosition` places the button: hidden up to 3, visible at 4, above the banner at 5. */
  const buttonPosition = useRef(new Animated.Value(2)).current;

  const slideBanner = useCallback(
    async (direction: 'in' | 'out', onEnd?: (dismissals: number) => void) => {
      const isSlidingIn = direction === 'in';
      const dismissals = await readDismissalCount();
      if (dismissals >= MAX_DISMISSALS) return;
      // Scrolling while the banner closes must not bring it back.
      if (isSlidingIn && isDismissing.current) return;
      setIsBannerVisible(isSlidingIn);
      Animated.spring(bannerPosition, { toValue: isSlidingIn ? 1 : 0, useNativeDriver: true }).start(() =>
        onEnd?.(dismissals),
      );
    },
    [bannerPosition],
  );

  useEffect(() => {
    const shouldShowOffer = showHomeBanner && hasOffer && !isPremiumUser && !isDismissed;
    void slideBanner(shouldShowOffer ? 'in' : 'out');
  }, [showHomeBanner, hasOffer, isPremiumUser, isDismissed, slideBanner]);

  useEffect(() => {
    Animated.spring(buttonPosition, { toValue: showBackToTopButton ? 4 : 1, useNativeDriver: true }).start();
  }, [buttonPosition, showBackToTopButton]);

  const dismiss = () => {
    // The user may tap again while the banner closes.
    if (isDismissing.current) return;
    isDismissing.current = true;
    void slideBanner('out', (dismissals) => {
      void storeData(DISMISSALS_KEY, { count: dismissals + 1 });
      setIsDismissed(true);
    });
  };

  const bannerShift = bannerPosition.interpolate({
    inputRange: [0, 1],
    outputRange: [bannerHeight + moderateScale(4), 0],
  });
  const buttonShift = Animated.add(buttonPosition, bannerPosition).interpolate({
    inputRange: [3, 4, 5],
    outputRange: [BANNER_HEIGHT, 0, -bannerHeight],
    extrapolate: 'clamp',
  });
  return (
    <>
      <Animated.View
        aria-hidden={!isBannerVisible}
        onLayout={({ nativeEvent }) => setBannerHeight(nativeEvent.layout.height)}
        style={[styles.banner, { transform: [{ translateY: bannerShift }] }]}
      >
        {!isPremiumUser && <StickySubscriptionBanner status="watchMoreBanner" onPress={dismiss} />}
      </Animated.View>
      <Animated.View
        aria-hidden={!showBackToTopButton}
        style={[
          styles.backToTop,
          isCancelBannerShown && styles.aboveCancelBanner,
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
  backToTop: { position: 'absolute', right: moderateScale(14), bottom: 10 },
  aboveCancelBanner: { bottom: 10 + PLAN_CANCEL_BANNER_HEIGHT },
});
