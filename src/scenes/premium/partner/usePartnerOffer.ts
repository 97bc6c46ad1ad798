import { useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { useIsSignedIn } from '@/account/currentUser';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { openPlan } from '@/components/plan/openPlan';
import { reportPlanChoice } from '@/components/plan/planChoice';
import type { ProviderRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getIsPremiumUser } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { partnerOffer } from './partnerOffer';

/** Which plan the page of a service offers, if any: a first one, or a bigger one. */
export function usePartnerOffer(partner: ProviderRecord, link?: string) {
  const navigation = useAppNavigation();
  const catalogue = usePlansOnSale();
  const hasPlans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.length > 0);
  const isSignedIn = useIsSignedIn();
  const hasBoughtAsGuest = useContextStore((state) => !!state.userInfo.isUserDummy);
  const offersUpgrade = useContextStore((state) => state.showUpgradeAd);
  const [isPremiumUser] = useState(() => getIsPremiumUser(store.getState()));
  const offer = useMemo(() => partnerOffer(catalogue, partner, link), [catalogue, partner, link]);

  const holdsPlan = hasPlans && (isSignedIn || hasBoughtAsGuest);
  const offerCard = offer && !holdsPlan && ('offer' as const);
  const upgradeCard = !isPremiumUser && ('upgrade' as const);
  return {
    card: offersUpgrade ? upgradeCard : offerCard,
    showPlanPromo: !holdsPlan,
    offer,
    openOffer: () => {
      if (!offer) return;
      reportPlanChoice(offer.plan, {
        place: 'providers_page',
        pageName: 'ChannelPartnerDetails',
        action: 'click',
        label: `${partner.name ?? ''}/${offer.plan.name ?? ''}`,
      });
      openPlan(navigation, offer.plan);
    },
  };
}
