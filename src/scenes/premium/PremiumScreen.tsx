import { useCallback, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { getHeaderBlurStyle, MainHeader } from '@/components/page/header/MainHeader';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { useReportTabVisit } from '@/components/page/useReportTabVisit';
import { StickySubscriptionBanner } from '@/components/plan/StickySubscriptionBanner';
import { setPaymentSuccessBanner, setSyncSubscriptionScreen } from '@/store/actions/user';
import { NO_PAYMENT_BANNER } from '@/store/reducers/account';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { FreePackActivatedModal } from './FreePackActivatedModal';
import { PremiumSkeleton } from './PremiumSkeleton';
import { usePremiumWidgets } from './usePremiumWidgets';
import { SubscriptionWidgetList } from './widgets/SubscriptionWidgetList';

const reloadWidgets = () => void store.dispatch(setSyncSubscriptionScreen(true));
const TAB_VISIT = { eventAction: '/premium', screenName: '/premium', screenClass: '/premium' };

/** The tab that the app starts on. The server decides which widgets it shows. */
export function PremiumScreen() {
  useReportTabVisit(TAB_VISIT);
  const { status, widgets, loadCount, tryAgain } = usePremiumWidgets();
  const scrollOffset = useRef(new Animated.Value(0)).current;
  const [blurStyle] = useState(() => getHeaderBlurStyle(scrollOffset));

  return (
    <ScreenBackground edges="bottom">
      {status === 'loading' && <PremiumSkeleton />}
      {(status === 'empty' || status === 'failed') && (
        <EmptyOrErrorView
          isEmpty={status === 'empty'}
          errorKey="premiumerror"
          reason="No widgets"
          handleTryAgain={tryAgain}
        />
      )}
      {status === 'loaded' && (
        <SubscriptionWidgetList
          widgets={widgets}
          loadCount={loadCount}
          scrollOffset={scrollOffset}
          onRefresh={reloadWidgets}
        />
      )}
      <PurchaseBanner />
      <MainHeader screenName="HomeScreen" blurViewStyle={blurStyle} />
      <FreePackActivatedModal />
    </ScreenBackground>
  );
}

const clearPurchaseBanner = () => store.dispatch(setPaymentSuccessBanner(NO_PAYMENT_BANNER));

function PurchaseBanner() {
  const { show, planName, details } = useSelector(
    (state: RootState) => state.paymentReducer.paymentSuccessBanner,
  );
  useFocusEffect(useCallback(() => () => void clearPurchaseBanner(), []));
  if (!show) return null;
  return (
    <StickySubscriptionBanner
      status={details ? 'addedSubscriptionDetails' : 'addedSubscription'}
      planName={details || planName}
      onPress={clearPurchaseBanner}
    />
  );
}
