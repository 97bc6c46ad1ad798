import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { isFreePack } from '@/account/plans/isFreePack';
import { useUserPlans } from '@/account/plans/userPlans';
import { loadPlansAndLowestPrice } from '@/account/plans/plansOnSale';
import { usePlanCoverage } from '@/account/plans/usePlanCoverage';
import { planCovers } from '@/account/plans/planCoverage';
import { findFreePacks, isFreePackOffered } from '@/account/purchase/planSwitch';
import { pickReturnParams } from '@/components/plan/openPlan';
import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { parsePlanLink } from './planLink';

/** In milliseconds. Gives this page time to render before a link opens its plan on top. */
const LINK_OPEN_DELAY = 500;

const NO_TITLE: TitleRecord = {};

const sortMatchingPlansFirst = (plans: SubscriptionPlan[], title: TitleRecord) => [
  ...plans.filter((plan) => planCovers(plan, title)),
  ...plans.filter((plan) => !planCovers(plan, title)),
];

/** Returns the plans that the user can choose from: all, or only those with the title or match they want to watch. */
export function usePlanList() {
  const { filter, movieOrShowData } = usePageParams<'SubscriptionPlanPage'>();
  const title = movieOrShowData ?? NO_TITLE;
  const plansOnSale = useSelector(getPlansOnSale);
  const userPlans = useUserPlans();
  const { plansToBuy } = usePlanCoverage(title);
  const allPlans = plansOnSale.filter((plan) => !isFreePack(plan) || isFreePackOffered(userPlans));
  const matchingPlans = [...findFreePacks(title, userPlans, plansOnSale), ...plansToBuy];
  /** The title for which the user has chosen to see all plans. For another title, the page filters them again. */
  const [unfilteredTitle, setUnfilteredTitle] = useState<TitleRecord>();
  const isFiltered =
    !!filter &&
    title !== unfilteredTitle &&
    matchingPlans.length > 0 &&
    matchingPlans.length < allPlans.length;
  const hasNoPlansOnSale = plansOnSale.length === 0;
  const [isLoading, setIsLoading] = useState(hasNoPlansOnSale);
  const [hasFailed, setHasFailed] = useState(false);
  useAutoOpenLinkedPlan(plansOnSale);

  const loadPlans = useCallback(async () => {
    setIsLoading(true);
    setHasFailed(!(await loadPlansAndLowestPrice()));
    setIsLoading(false);
  }, []);
  // The app normally loads the plans on sale at startup, but may have been offline.
  useEffect(() => {
    if (hasNoPlansOnSale) void loadPlans();
  }, [hasNoPlansOnSale, loadPlans]);

  return {
    plans: isFiltered ? matchingPlans : sortMatchingPlansFirst(allPlans, title),
    titleToWatch: movieOrShowData,
    isFiltered,
    isLoading,
    hasFailed,
    tryAgain: () => void loadPlans(),
    showAllPlans: () => setUnfilteredTitle(title),
  };
}

/** Opens the plan from a link as soon as the plans on sale have loaded. Runs each time the link is opened. */
function useAutoOpenLinkedPlan(plansOnSale: SubscriptionPlan[]) {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanPage'>();
  const link = params.seoUrl ?? params.params?.seoUrl;
  const lastOpenedParams = useRef<object>(undefined);

  const openLinkedPlan = useEffectEvent(() => {
    const planLink = parsePlanLink(link);
    const linkedPlan = planLink && plansOnSale.find(({ plan_code }) => plan_code === planLink.planCode);
    if (!linkedPlan || lastOpenedParams.current === params) return;
    lastOpenedParams.current = params;
    // Don't use `navigate`: if another plan's page is open further down, that would return to it.
    navigation.push('SubscriptionPlanDetail', {
      ...pickReturnParams(params),
      item: linkedPlan,
      couponToApplyFromNotif: planLink.coupon,
    });
  });
  useEffect(() => {
    if (!link) return;
    const timer = setTimeout(() => navigation.whenVisible(() => openLinkedPlan()), LINK_OPEN_DELAY);
    return () => clearTimeout(timer);
  }, [plansOnSale, link, params, navigation]);
}
