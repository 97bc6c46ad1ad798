import { useSelector } from 'react-redux';
import { constUrls } from '@/api/constUrls';
import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { pagedNonEmpty, pricedPlanRecord, type SubscriptionPlan } from '@/constants/records';
import { listOf } from '@/constants/shapes';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { useLoad } from '@/platform/useLoad';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { isFreePack } from './isFreePack';
import { getPlanPrice } from './planCoverage';

const plansResponse = pagedNonEmpty({ subscriptionplans: listOf(pricedPlanRecord) });

async function fetchPlansOnSale(): Promise<SubscriptionPlan[]> {
  const { subscriptionplans = [] } = await getBodyOrThrow(
    plansResponse,
    httpRequest.get(constUrls.getPlans()),
  );
  return subscriptionplans;
}

/** Finds the plan whose price the banners show. */
function findCheapestPaidPlan(plans: SubscriptionPlan[]): SubscriptionPlan | undefined {
  return plans
    .filter((plan) => !isFreePack(plan))
    .reduce<SubscriptionPlan | undefined>(
      (cheapest, plan) => (cheapest && getPlanPrice(cheapest) <= getPlanPrice(plan) ? cheapest : plan),
      undefined,
    );
}

let prefetchedPlans: Promise<SubscriptionPlan[]> | undefined;

/** Fetches the plans on sale before anything renders, because the initial tab waits for them. */
export function prefetchPlansOnSale(): void {
  prefetchedPlans = fetchPlansOnSale();
  prefetchedPlans.catch((_handledWhenLoading) => (prefetchedPlans = undefined));
}

let pendingLoad: Promise<boolean> | undefined;

/**
 * Loads the plans on sale and the lowest price into the stores. Returns whether that worked. Concurrent callers share
 * one request.
 */
export const loadPlansAndLowestPrice = (): Promise<boolean> =>
  (pendingLoad ??= fetchAndStorePlansOnSale().finally(() => (pendingLoad = undefined)));

export const loadPlansOnSaleIfNeeded = async (): Promise<boolean> =>
  getPlansOnSale(store.getState()).length > 0 || loadPlansAndLowestPrice();

export function usePlansOnSale(): SubscriptionPlan[] {
  useLoad(loadPlansOnSaleIfNeeded);
  return useSelector(getPlansOnSale);
}

function storePlansOnSale(plans: SubscriptionPlan[]): void {
  store.dispatch(subscriptionPlanCarsuelData(plans));
  // In the store, an empty list stands for no plan.
  actionDispatch(actions.LOWEST_PRICE_TO_DISPLAY, findCheapestPaidPlan(plans) ?? []);
}

/** Call this if the server charges a different price, so that all pages show what the user will pay. */
export function correctPrice(planCode: string, price: number): void {
  const withNewPrice = (plan: SubscriptionPlan): SubscriptionPlan => {
    if (plan.plan_code !== planCode) return plan;
    const { actual_price = price } = plan.plan_discount ?? {};
    const discount = Math.max(actual_price - price, 0);
    const plan_discount = { actual_price, price_after_discount: price };
    return {
      ...plan,
      plan_discount: { ...plan_discount, discount_value: discount, promo_discount: discount },
    };
  };
  storePlansOnSale(getPlansOnSale(store.getState()).map(withNewPrice));
}

async function fetchAndStorePlansOnSale(): Promise<boolean> {
  const request = prefetchedPlans ?? fetchPlansOnSale();
  prefetchedPlans = undefined;
  try {
    storePlansOnSale(await request);
    return true;
  } catch (error) {
    logIfBug(error);
    // The stores keep the previous plans.
    return false;
  }
}
