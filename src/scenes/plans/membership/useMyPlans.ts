import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { refreshPlans, useOwnPlans } from '@/account/plans/ownPlans';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { hasService, plansWith, waysToWatch } from '@/account/plans/watching';
import { biggerPlans, leastLossFirst } from '@/account/purchase/planExchange';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { usePageParams } from '@/utils/appNavigation';

/** The user's plans, asked for anew whenever somebody comes to the page. What is known already stands at once. */
export function useMyPlans() {
  const { movieOrShowData: title, partnerDetails: service } = usePageParams<'MySubscription'>();
  const catalogue = usePlansOnSale();
  const plans = useOwnPlans();
  const [answer, setAnswer] = useState<'waiting' | 'arrived' | 'failed'>('waiting');

  const load = useCallback(async () => {
    setAnswer('waiting');
    setAnswer((await refreshPlans()) ? 'arrived' : 'failed');
  }, []);
  useFocusEffect(
    useCallback(() => {
      void load();
      void reportKeptPayment();
    }, [load]),
  );

  // Whoever has looked at a service on the way from a title wants the service now.
  const { isInPlan, plansToBuy } = service
    ? { isInPlan: hasService(plans, service), plansToBuy: plansWith(service, catalogue, plans) }
    : waysToWatch(title ?? {}, plans, catalogue);
  const playWanted = isInPlan ? [] : leastLossFirst(plansToBuy, plans);
  const isForWanted = playWanted.length > 0;
  const purpose = service ? `with ${service.name}` : `that play ${title?.name}`;
  return {
    load: plans.length > 0 || answer === 'arrived' ? ('ready' as const) : answer,
    plans,
    /** Plans "that play" a title or match, or "with" a service, when somebody has come for them and there are any. */
    purpose: isForWanted ? purpose : undefined,
    /** The title or match that they want to watch. */
    title,
    offers: isForWanted ? playWanted : biggerPlans(catalogue, plans),
    tryAgain: () => void load(),
  };
}
