import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import type { Standing } from './watchOffer';

/** The person's present standing, which changes when they come back from buying a plan. */
export function useStanding(): Standing {
  const isSignedIn = useSelector((state: RootState) => !!getUserData(state).isLogin);
  const isPremium = useSelector((state: RootState) => !!state.userProfileReducer.userInfo.isPremiumUser);
  const plan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0));
  return { isSignedIn, isPremium, plan };
}
