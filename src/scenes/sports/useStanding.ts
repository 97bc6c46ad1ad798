import { useState } from 'react';
import { useSelector } from 'react-redux';
import { useIsSignedIn } from '@/account/currentUser';
import { lacksPlans, loadMissingPlans } from '@/account/plans/ownPlans';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { getIsPremiumUser } from '@/store/selectors';
import type { Standing } from './watchOffer';

/** The person's present standing, which changes when they come back from buying a plan. */
export function useStanding(): Standing {
  const isSignedIn = useIsSignedIn();
  const isPremium = useSelector(getIsPremiumUser);
  const plan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0));
  const [isIncomplete] = useState(lacksPlans);
  const { state } = useLoad(loadMissingPlans);
  return { isSignedIn, isPremium, plan, isUnknown: isIncomplete && state !== 'there' && !plan };
}
