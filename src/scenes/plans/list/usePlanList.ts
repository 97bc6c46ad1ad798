import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useSelector } from 'react-redux';
import { fetchPlans, loadPlansAndLowestPrice } from '@/account/plans/planCatalogue';
import { FREE_PACK } from '@/constants/planCodes';
import type { SubscriptionPlan } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { whenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { planOfLink } from './planLink';

/** The page stands by then, so that the plan of a link opens on top of it. */
const LINK_PAUSE = 500;

/** The plans on the page: all of them, or those with the service that somebody came for. */
export function usePlanList() {
  const { filter, filterProviderId } = usePageParams<'SubscriptionPlanPage'>();
  const service = filter ? filterProviderId : undefined;
  const catalogue = useSelector(
    (state: RootState) => state.subscriptionPlanCarsuelDataReducer.subscriptionPlanCarsuelData.data,
  );
  const ownPlan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0)?.plan_code);
  const [plansWithService, setPlansWithService] = useState<SubscriptionPlan[]>();
  const [showsAll, setShowsAll] = useState(false);
  const isFiltered = !!service && !showsAll;
  const [isLoading, setIsLoading] = useState(!!service || catalogue.length === 0);
  const [hasFailed, setHasFailed] = useState(false);
  useLinkedPlan(catalogue);

  useEffect(() => {
    if (!service) return;
    let isNewest = true;
    setIsLoading(true);
    fetchPlans(service)
      .catch(() => [])
      .then((plans) => {
        if (!isNewest) return;
        setIsLoading(false);
        if (plans.length === 0) return;
        setPlansWithService(plans);
        // Every plan has the service, so there are no others to go back to.
        if (plans.length === catalogue.length) setShowsAll(true);
      });
    return () => {
      isNewest = false;
    };
  }, [service, catalogue]);

  // The app may have started without a connection.
  const hasNoPlans = catalogue.length === 0;
  const loadCatalogue = useCallback(async () => {
    setIsLoading(true);
    setHasFailed(!(await loadPlansAndLowestPrice()));
    setIsLoading(false);
  }, []);
  useEffect(() => {
    if (hasNoPlans) return whenConnected(() => void loadCatalogue());
  }, [hasNoPlans, loadCatalogue]);

  const isOffered = ({ free_plan }: SubscriptionPlan) =>
    !free_plan || (platformName() === 'android' && ownPlan !== FREE_PACK);
  return {
    plans: ((isFiltered && plansWithService) || catalogue).filter(isOffered),
    isFiltered,
    isLoading,
    hasFailed,
    tryAgain: () => void loadCatalogue(),
    showAllPlans: () => setShowsAll(true),
  };
}

/** Opens the plan that a link names, as soon as the catalogue knows it. */
function useLinkedPlan(catalogue: SubscriptionPlan[]) {
  const navigation = useAppNavigation();
  const { seoUrl, params } = usePageParams<'SubscriptionPlanPage'>();
  const link = seoUrl ?? params?.seoUrl;

  const openLinkedPlan = useEffectEvent(() => {
    const linked = planOfLink(link);
    const item = linked && catalogue.find(({ plan_code }) => plan_code === linked.planCode);
    if (item) navigation.navigate('SubscriptionPlanDetail', { item, couponToApplyFromNotif: linked.coupon });
  });
  useEffect(() => {
    const timer = setTimeout(openLinkedPlan, LINK_PAUSE);
    return () => clearTimeout(timer);
  }, [catalogue, link]);
}
