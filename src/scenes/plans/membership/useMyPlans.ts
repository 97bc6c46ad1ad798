import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { biggerPlans } from '@/account/purchase/planExchange';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { refreshPlans, useOwnPlans } from '@/account/plans/ownPlans';

/** The user's plans, asked for anew whenever somebody comes to the page. What is known already stands at once. */
export function useMyPlans() {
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

  return {
    load: plans.length > 0 || answer === 'arrived' ? ('ready' as const) : answer,
    plans,
    upgrades: plans.length > 0 ? biggerPlans(catalogue, plans[0]) : [],
    tryAgain: () => void load(),
  };
}
