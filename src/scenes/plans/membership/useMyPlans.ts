import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { biggerPlans } from '@/account/purchase/planExchange';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { refreshPlans } from '@/account/plans/ownPlans';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';

/** The user's plans, asked for anew whenever somebody comes to the page. What is known already stands at once. */
export function useMyPlans() {
  const catalogue = useSelector(getPlansOnSale);
  const [plans, setPlans] = useState(() => store.getState().plansReducer.mySubscriptionPlans);
  const [answer, setAnswer] = useState<'waiting' | 'arrived' | 'failed'>('waiting');

  const load = useCallback(async () => {
    setAnswer('waiting');
    const newest = await refreshPlans();
    if (newest) setPlans(newest);
    setAnswer(newest ? 'arrived' : 'failed');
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
