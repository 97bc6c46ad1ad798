import { useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { signedInUserId } from '@/account/currentUser';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { partnerOffer } from './partnerOffer';

const isPremium = () => !!store.getState().userProfileReducer.userInfo.isPremiumUser;

const STEP = 'subscription_plan_selected';

/** Resolves when the recommendation engine knows, or cannot be reached. */
async function reportOffer({ name = '' }: ProviderRecord, plan: SubscriptionPlan): Promise<void> {
  const label = `${name}/${plan.name ?? ''}`;
  const product = plan.product_id ?? '';
  trackSubscriptionStep(STEP, 'providers_page', { eventLabel: label, eventValue: plan.plan_code ?? '' });
  const details = {
    event_category: STEP,
    event_action: 'click',
    event_label: label,
    event_value: product,
    formatted_id: product,
    page_name: 'ChannelPartnerDetails',
  };
  await sendEngineEvent(STEP, details, signedInUserId());
}

/** Which plan the page of a service offers, if any: a first one, or a bigger one. */
export function usePartnerOffer(partner: ProviderRecord, link?: string) {
  const navigation = useAppNavigation();
  const catalogue = useSelector(
    (state: RootState) => state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data,
  );
  const hasPlans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.length > 0);
  const isSignedIn = useSelector((state: RootState) => !!getUserData(state).isLogin);
  const hasBoughtAsGuest = useContextStore((state) => !!state.userInfo.isUserDummy);
  const offersUpgrade = useContextStore((state) => state.showUpgradeAd);
  const [isPremiumUser] = useState(isPremium);
  const offer = useMemo(() => partnerOffer(catalogue, partner, link), [catalogue, partner, link]);

  const holdsPlan = hasPlans && (isSignedIn || hasBoughtAsGuest);
  const offerCard = offer && !holdsPlan && ('offer' as const);
  const upgradeCard = !isPremiumUser && ('upgrade' as const);
  return {
    card: offersUpgrade ? upgradeCard : offerCard,
    showPlanPromo: !holdsPlan,
    offer,
    openOffer: async () => {
      if (!offer) return;
      await reportOffer(partner, offer.plan);
      navigation.navigate('SubscriptionPlanDetail', { item: offer.plan });
    },
  };
}
