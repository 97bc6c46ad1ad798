import { useState } from 'react';
import { useSelector } from 'react-redux';
import { useIsSignedIn } from '@/account/currentUser';
import { lacksPlans, loadMissingPlans } from '@/account/plans/ownPlans';
import { useWhenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { getIsPremiumUser } from '@/store/selectors';
import type { Standing } from './watchOffer';

/** The person's present standing, which changes when they come back from buying a plan. */
export function useStanding(): Standing {
  const isSignedIn = useIsSignedIn();
  const isPremium = useSelector(getIsPremiumUser);
  const plan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0));
  const [isLookingUp, setIsLookingUp] = useState(lacksPlans);
  useWhenConnected(() => loadMissingPlans().then(() => setIsLookingUp(false)));
  return { isSignedIn, isPremium, plan, isUnknown: isLookingUp && !plan };
}
