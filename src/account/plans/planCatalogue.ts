import { useSelector } from 'react-redux';
import { constUrls } from '@/api/constUrls';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { subscriptionPlan, type SubscriptionPlan } from '@/constants/records';
import { listOf, record } from '@/constants/shapes';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { platformName } from '@/platform/platformName';
import { useLoad } from '@/platform/useLoad';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { priceOf } from './watching';

const planCatalogue = record({ subscriptionplans: listOf(subscriptionPlan) });

/** The plans that can be bought, or those of them that carry the service with this id. */
export async function fetchPlans(service?: string): Promise<SubscriptionPlan[]> {
  const params = service ? { provider: service, platform: platformName() } : undefined;
  const answer = await plainRequest.get(constUrls.getPlans(), { params });
  return bodyInShape(planCatalogue, answer).subscriptionplans ?? [];
}

/** The plan whose price the banners show. Of two equally cheap ones the first. */
function cheapestPlan(plans: SubscriptionPlan[]): SubscriptionPlan | undefined {
  return plans
    .filter((plan) => plan.free_plan !== true)
    .reduce<SubscriptionPlan | undefined>(
      (cheapest, plan) => (cheapest && priceOf(cheapest) <= priceOf(plan) ? cheapest : plan),
      undefined,
    );
}

let plansOfStart: Promise<SubscriptionPlan[]> | undefined;

/** Asks for the plans before anything is drawn, because the first tab waits for them. */
export function askForPlansOfStart(): void {
  plansOfStart = fetchPlans();
  plansOfStart.catch(() => (plansOfStart = undefined));
}

let running: Promise<boolean> | undefined;

/**
 * Brings the catalogue of plans into the stores, and the lowest price with it. Answers whether that worked. One request
 * serves everybody who waits for them.
 */
export const loadPlansAndLowestPrice = (): Promise<boolean> =>
  (running ??= load().finally(() => (running = undefined)));

/** Asks once more where the start could not bring the plans on sale. */
export const loadMissingPlansOnSale = async (): Promise<boolean> =>
  getPlansOnSale(store.getState()).length > 0 || loadPlansAndLowestPrice();

/** The plans on sale, for a component that offers them. */
export function usePlansOnSale(): SubscriptionPlan[] {
  useLoad(loadMissingPlansOnSale);
  return useSelector(getPlansOnSale);
}

async function load(): Promise<boolean> {
  const answer = plansOfStart ?? fetchPlans();
  plansOfStart = undefined;
  try {
    const plans = await answer;
    store.dispatch(subscriptionPlanCarsuelData(plans));
    actionDispatch(actions.LOWEST_PRICE_TO_DISPLAY, cheapestPlan(plans) ?? []);
    return true;
  } catch {
    // The stores keep what they had.
    return false;
  }
}
