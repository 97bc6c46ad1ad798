import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { refreshPlans, useOwnPlans } from '@/account/plans/ownPlans';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { goodPlan, waysToWatch } from '@/account/plans/watching';
import { biggerPlans, leastLossFirst } from '@/account/purchase/planExchange';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { usePageParams } from '@/utils/appNavigation';

/** The user's plans, asked for anew whenever somebody comes to the page. What is known already stands at once. */
export function useMyPlans() {
  const { movieOrShowData: title } = usePageParams<'MySubscription'>();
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

  const { isInPlan, plansToBuy } = waysToWatch(title ?? {}, plans, catalogue);
  const playTitle = isInPlan ? [] : leastLossFirst(plansToBuy, goodPlan(plans));
  return {
    load: plans.length > 0 || answer === 'arrived' ? ('ready' as const) : answer,
    plans,
    /** The title or match that somebody has come for, when there are plans that play it. */
    title: playTitle.length > 0 ? title : undefined,
    offers: playTitle.length > 0 ? playTitle : plans.length > 0 ? biggerPlans(catalogue, plans[0]) : [],
    tryAgain: () => void load(),
  };
}
