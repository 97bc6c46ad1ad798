import { useSelector } from 'react-redux';
import type { SportsRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getKnownPlansOnSale } from '@/store/selectors';
import { waysToWatch, type WaysToWatch } from './watching';

/** With which service and plan the person on this phone watches a title, match or tournament. */
export function useWaysToWatch(event: SportsRecord): WaysToWatch {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  return waysToWatch(event, plans, useSelector(getKnownPlansOnSale));
}
