import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { fetchPlans, loadPlansAndLowestPrice } from '@/account/plans/planCatalogue';
import { FREE_PACK } from '@/constants/planCodes';
import type { SubscriptionPlan } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSale } from '@/store/selectors';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { planOfLink } from './planLink';

/** The page stands by then, so that the plan of a link opens on top of it. */
const LINK_PAUSE = 500;

/** The plans on the page: all of them, or those with the service that somebody came for. */
export function usePlanList() {
  const { filter, filterProviderId } = usePageParams<'SubscriptionPlanPage'>();
  const service = filter ? filterProviderId : undefined;
  const catalogue = useSelector(getPlansOnSale);
  const ownPlan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans.at(0)?.plan_code);
  /** The page can be open already when somebody comes for another service. */
  const [answer, setAnswer] = useState<{ service: string; plans: SubscriptionPlan[] }>();
  const plansWithService = answer && answer.service === service ? answer.plans : undefined;
  const [serviceLeft, setServiceLeft] = useState<string>();
  // When every plan has the service, there are no others to go back to.
  const isFiltered =
    !!service &&
    serviceLeft !== service &&
    (catalogue.length === 0 || plansWithService?.length !== catalogue.length);
  const [isCatalogueLoading, setIsCatalogueLoading] = useState(catalogue.length === 0);
  const [hasFailed, setHasFailed] = useState(false);
  useLinkedPlan(catalogue);

  const { state } = useLoad(async (isCurrent) => {
    const plans = service ? await fetchPlans(service) : [];
    if (service && isCurrent()) setAnswer({ service, plans });
    return true;
  }, service);

  // The app may have started without a connection.
  const hasNoPlans = catalogue.length === 0;
  const loadCatalogue = useCallback(async () => {
    setIsCatalogueLoading(true);
    setHasFailed(!(await loadPlansAndLowestPrice()));
    setIsCatalogueLoading(false);
  }, []);
  useEffect(() => {
    if (hasNoPlans) void loadCatalogue();
  }, [hasNoPlans, loadCatalogue]);

  const isOffered = ({ free_plan }: SubscriptionPlan) =>
    !free_plan || (platformName() === 'android' && ownPlan !== FREE_PACK);
  // Without any plan that has the service, there are the others.
  const shown = isFiltered && plansWithService?.length ? plansWithService : catalogue;
  return {
    plans: shown.filter(isOffered),
    isFiltered,
    isLoading:
      (isFiltered && !plansWithService && state !== 'missing') || (shown === catalogue && isCatalogueLoading),
    hasFailed,
    tryAgain: () => void loadCatalogue(),
    showAllPlans: () => setServiceLeft(service),
  };
}

/** Opens the plan that a link names, as soon as the catalogue knows it, and once for each time that the link comes. */
function useLinkedPlan(catalogue: SubscriptionPlan[]) {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanPage'>();
  const link = visit.seoUrl ?? visit.params?.seoUrl;
  const followed = useRef<object>(undefined);

  const openLinkedPlan = useEffectEvent(() => {
    const linked = planOfLink(link);
    const item = linked && catalogue.find(({ plan_code }) => plan_code === linked.planCode);
    if (!item || followed.current === visit) return;
    followed.current = visit;
    // The page of another plan can be open further down.
    navigation.push('SubscriptionPlanDetail', { item, couponToApplyFromNotif: linked.coupon });
  });
  useEffect(() => {
    if (!link) return;
    const timer = setTimeout(() => navigation.whenInFront(() => openLinkedPlan()), LINK_PAUSE);
    return () => clearTimeout(timer);
  }, [catalogue, link, visit, navigation]);
}
