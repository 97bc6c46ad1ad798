import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { isFreePack } from '@/account/plans/isFreePack';
import { useUserPlans } from '@/account/plans/userPlans';
import { loadPlansAndLowestPrice } from '@/account/plans/planCatalogue';
import { useWaysToWatch } from '@/account/plans/useWaysToWatch';
import { planIncludes } from '@/account/plans/watching';
import { freePacksFor, isFreePackOffered } from '@/account/purchase/planExchange';
import { pickReturnParams } from '@/components/plan/openPlan';
import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { parsePlanLink } from './planLink';

/** Gives this page time to render before a link opens its plan on top. */
const LINK_OPEN_DELAY = 500;

const NO_TITLE: TitleRecord = {};

/** Puts the plans that play the title or match first. */
const matchingPlansFirst = (plans: SubscriptionPlan[], title: TitleRecord) => [
  ...plans.filter((plan) => planIncludes(plan, title)),
  ...plans.filter((plan) => !planIncludes(plan, title)),
];

/**
 * Returns the plans on sale: all of them, or those that play what the user came for. The user's own plans and upgrades
 * are under "My Subscription".
 */
export function usePlanList() {
  const { filter, movieOrShowData: wanted } = usePageParams<'SubscriptionPlanPage'>();
  const title = wanted ?? NO_TITLE;
  const catalogue = useSelector(getPlansOnSale);
  const own = useUserPlans();
  const { plansToBuy } = useWaysToWatch(title);
  const allPlans = catalogue.filter((plan) => !isFreePack(plan) || isFreePackOffered(own));
  const fitting = [...freePacksFor(title, own, catalogue), ...plansToBuy];
  /** The title whose filter the user cleared. The page may be reused for another title, which is filtered again. */
  const [titleLeft, setTitleLeft] = useState<TitleRecord>();
  const isFiltered =
    !!filter && title !== titleLeft && fitting.length > 0 && fitting.length < allPlans.length;
  const [isLoading, setIsLoading] = useState(catalogue.length === 0);
  const [hasFailed, setHasFailed] = useState(false);
  useOpenLinkedPlan(catalogue);

  // The app may have started without a connection.
  const hasNoPlans = catalogue.length === 0;
  const loadCatalogue = useCallback(async () => {
    setIsLoading(true);
    setHasFailed(!(await loadPlansAndLowestPrice()));
    setIsLoading(false);
  }, []);
  useEffect(() => {
    if (hasNoPlans) void loadCatalogue();
  }, [hasNoPlans, loadCatalogue]);

  return {
    plans: isFiltered ? fitting : matchingPlansFirst(allPlans, title),
    /** The title or match that the user wants to watch, if any. */
    wanted,
    isFiltered,
    isLoading,
    hasFailed,
    tryAgain: () => void loadCatalogue(),
    showAllPlans: () => setTitleLeft(title),
  };
}

/** Opens the plan that a link names once the catalogue has it. Does so each time the link is opened. */
function useOpenLinkedPlan(catalogue: SubscriptionPlan[]) {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanPage'>();
  const link = visit.seoUrl ?? visit.params?.seoUrl;
  const followed = useRef<object>(undefined);

  const openLinkedPlan = useEffectEvent(() => {
    const linked = parsePlanLink(link);
    const item = linked && catalogue.find(({ plan_code }) => plan_code === linked.planCode);
    if (!item || followed.current === visit) return;
    followed.current = visit;
    // Not `navigate`: the page of another plan may be open further down.
    navigation.push('SubscriptionPlanDetail', {
      ...pickReturnParams(visit),
      item,
      couponToApplyFromNotif: linked.coupon,
    });
  });
  useEffect(() => {
    if (!link) return;
    const timer = setTimeout(() => navigation.whenInFront(() => openLinkedPlan()), LINK_OPEN_DELAY);
    return () => clearTimeout(timer);
  }, [catalogue, link, visit, navigation]);
}
