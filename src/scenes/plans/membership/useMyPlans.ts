import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { reportKeptPayment } from '@/account/purchase/purchase';
import { refreshPlans } from '@/account/plans/ownPlans';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';

const priceOf = ({ plan_discount }: SubscriptionPlan) => plan_discount?.price_after_discount ?? 0;

/** The plans that cost more than somebody pays now, the cheapest first. */
const biggerPlans = (catalogue: SubscriptionPlan[], current?: UserSubscription): SubscriptionPlan[] =>
  catalogue
    .filter((plan) => !plan.free_plan && plan.plan_code !== current?.plan_code)
    .filter((plan) => priceOf(plan) > (current?.price ?? 0))
    .sort((one, other) => priceOf(one) - priceOf(other));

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
    upgrades: biggerPlans(catalogue, plans[0]),
    tryAgain: () => void load(),
  };
}
