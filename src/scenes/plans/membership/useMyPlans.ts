import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { refreshPlans, useUserPlans } from '@/account/plans/userPlans';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { hasService, plansWith, waysToWatch } from '@/account/plans/watching';
import { biggerPlans, leastLossFirst } from '@/account/purchase/planExchange';
import { resumeOpenPayment } from '@/account/purchase/purchase';
import { usePageParams } from '@/utils/appNavigation';

/** Returns the user's plans: those already known at first, then fresh ones each time the page gets focus. */
export function useMyPlans() {
  const { movieOrShowData: title, partnerDetails: service } = usePageParams<'MySubscription'>();
  const catalogue = usePlansOnSale();
  const plans = useUserPlans();
  const [answer, setAnswer] = useState<'waiting' | 'arrived' | 'failed'>('waiting');

  const load = useCallback(async () => {
    setAnswer('waiting');
    setAnswer((await refreshPlans()) ? 'arrived' : 'failed');
  }, []);
  useFocusEffect(
    useCallback(() => {
      void load();
      void resumeOpenPayment();
    }, [load]),
  );

  // Users who went from a title to a service want the service.
  const { isInPlan, plansToBuy } = service
    ? { isInPlan: hasService(plans, service), plansToBuy: plansWith(service, catalogue, plans) }
    : waysToWatch(title ?? {}, plans, catalogue);
  const playWanted = isInPlan ? [] : leastLossFirst(plansToBuy, plans);
  const isForWanted = playWanted.length > 0;
  const purpose = service ? `with ${service.name}` : `that include ${title?.name}`;
  return {
    load: plans.length > 0 || answer === 'arrived' ? ('ready' as const) : answer,
    plans,
    /** Completes the heading "Plans ...", such as "with ZEE5". Undefined if `offers` are just bigger plans. */
    purpose: isForWanted ? purpose : undefined,
    /** The title or match that the user wants to watch, if any. */
    title,
    offers: isForWanted ? playWanted : biggerPlans(catalogue, plans),
    tryAgain: () => void load(),
  };
}
