import { useEffect } from 'react';
import { getAccountHeaders } from '@/account/accountHeaders';
import { correctPrice } from '@/account/plans/plansOnSale';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { parseBody, isFinalFailure, httpRequest, getRefusalMessage, getErrorStatus } from '@/api/httpRequest';
import { planRecord, type SubscriptionPlan } from '@/constants/records';
import { listOf, number, record, text } from '@/constants/shapes';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { CouponDetails, StoreState } from '@/context-store/types';
import { loadWithRetry } from '@/platform/retry';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { UI_TEXT } from '@/theme/uiText';

const COUPON_APPLIED = 1022;

const couponResponse = record({
  code: number,
  message: text,
  plan: record({ plans: record({ strimzo: listOf(planRecord) }) }),
});

type Discount = NonNullable<SubscriptionPlan['plan_discount']>;
type PlanWithCode = Pick<SubscriptionPlan, 'plan_code'>;

const findCoupon = (state: StoreState, { plan_code = '' }: PlanWithCode): CouponDetails | undefined =>
  state.appliedCouponDetails[plan_code];

export const getAppliedCoupon = (plan: PlanWithCode) => findCoupon(contextStore.getState(), plan);
export const useAppliedCoupon = (plan: PlanWithCode) => useContextStore((state) => findCoupon(state, plan));

/** Whether the server still has to check the coupon. Until it has, the plan's price isn't known. */
export const isCouponPending = (coupon?: CouponDetails) =>
  !!coupon && coupon.priceAfterDiscount === undefined;

export function usePlanPrice(plan: SubscriptionPlan) {
  const coupon = useAppliedCoupon(plan);
  const { price_after_discount, promo_discount } = plan.plan_discount ?? {};
  return {
    price: coupon?.priceAfterDiscount ?? price_after_discount,
    saving: coupon?.saveUpto ?? promo_discount ?? 0,
  };
}

function setCoupon({ plan_code = '' }: PlanWithCode, coupon: CouponDetails | undefined): void {
  const { [plan_code]: _previousCoupon, ...otherCoupons } = contextStore.getState().appliedCouponDetails;
  actionDispatch(
    'GET_APPLIED_COUPON_DETAILS',
    coupon ? { ...otherCoupons, [plan_code]: coupon } : otherCoupons,
  );
}
export const removeCoupon = (plan: PlanWithCode) => setCoupon(plan, undefined);

/** Sets the plan's discounted price. If the server doesn't send the savings, they are calculated from the price. */
function setCouponPrice(plan: SubscriptionPlan, discount: Discount, couponName = ''): void {
  const { price_after_discount: price = 0 } = discount;
  const { price_after_discount: listedPrice = price, actual_price = listedPrice } = plan.plan_discount ?? {};
  const { coupon_discount = listedPrice - price, promo_discount = actual_price - price } = discount;
  setCoupon(plan, {
    couponName,
    priceDeducted: coupon_discount,
    priceAfterDiscount: price,
    saveUpto: promo_discount,
  });
}

/**
 * Shows the server's price for the plan. It may differ from the price on the page if the plan or its coupon has
 * changed, or if the coupon isn't valid.
 */
export function applyServerPrice(plan: SubscriptionPlan, price: number): void {
  const { price_after_discount: listedPrice = 0 } = plan.plan_discount ?? {};
  const coupon = getAppliedCoupon(plan);
  if (coupon && price < listedPrice)
    return setCouponPrice(plan, { price_after_discount: price }, coupon.couponName);
  removeCoupon(plan);
  if (price !== listedPrice) correctPrice(plan.plan_code ?? '', price);
}

let mountedPlanPageCount = 0;

/** Removes all coupons when the last page that uses this hook closes. */
export function useClearCouponsOnLeave(): void {
  useEffect(() => {
    mountedPlanPageCount += 1;
    return () => {
      mountedPlanPageCount -= 1;
      if (mountedPlanPageCount === 0) actionDispatch('GET_APPLIED_COUPON_DETAILS', {});
    };
  }, []);
}

/** `advice` tells users what to do if the coupon couldn't be applied. */
type CouponResult = { message: string; advice?: string; discount?: Discount };

const FAILED_RESULT: CouponResult = { message: 'Something went wrong.' };

async function fetchCouponResult(code: string, plan: SubscriptionPlan): Promise<CouponResult> {
  const response = await httpRequest.post(
    constUrls.applyCoupon,
    { coupon: code, product_id: config.RAZORPAY_PRODUCT_ID },
    { headers: { ...(await getAccountHeaders()), device_id: deviceInfo.uniqueId() } },
  );
  const { code: resultCode, message = '', plan: repricedPlans } = parseBody(couponResponse, response);
  if (resultCode !== COUPON_APPLIED) return { message: message || UI_TEXT.invalidCoupon };
  const discountedPlan = repricedPlans?.plans?.strimzo?.find(({ plan_code }) => plan_code === plan.plan_code);
  const discount = discountedPlan?.plan_discount;
  // Don't accept a coupon without a price, because users have to see what they will pay.
  if (discount?.price_after_discount === undefined) return FAILED_RESULT;
  return { message: message || `${code} ${UI_TEXT.appliedSuccessfully}`, discount };
}

/** Applies the discount if there is one and a plan page is still open. Reports the result to analytics. */
function applyAndReportResult(code: string, plan: SubscriptionPlan, result: CouponResult) {
  const { message, advice = UI_TEXT.tryAnotherCoupon, discount } = result;
  if (discount && mountedPlanPageCount > 0) setCouponPrice(plan, discount, code);
  analyticsTracker.track(discount ? 'coupon_applied_success' : 'coupon_applied_failure', {
    eventAction: `/${code}`,
    eventLabel: `/${plan.name ?? ''}/${plan.plan_code ?? ''}`,
  });
  return { isAccepted: !!discount, message, advice };
}

/** Some servers reject coupons with an error status, and a message for the user. */
const toFailedResult = (error: unknown): CouponResult => ({
  message: (isFinalFailure(error) && getRefusalMessage(error)) || FAILED_RESULT.message,
  advice: getErrorStatus(error) === undefined ? 'Please try again' : undefined,
});

export const applyCoupon = async (code: string, plan: SubscriptionPlan) =>
  applyAndReportResult(code, plan, await fetchCouponResult(code, plan).catch(toFailedResult));

/** Applies a coupon from a link. Retries until there is a result, or until the coupon is removed or replaced. */
export function applyCouponFromLink(
  code: string,
  plan: SubscriptionPlan,
  onResult: (outcome: ReturnType<typeof applyAndReportResult>) => void,
): void {
  const previousCoupon = getAppliedCoupon(plan);
  const pendingCoupon: CouponDetails = { couponName: code };
  setCoupon(plan, pendingCoupon);
  const isStillPending = () => getAppliedCoupon(plan) === pendingCoupon;
  let serverErrorCount = 0;
  const getResultOrRetry = (error: unknown) => {
    if (getErrorStatus(error) !== undefined) serverErrorCount += 1;
    // Without a connection, keep retrying. After a server error, retry only once: some servers always fail for expired
    // coupons.
    if (!isFinalFailure(error) && serverErrorCount < 2) throw error;
    return toFailedResult(error);
  };
  const checkCoupon = async () => {
    const result = await fetchCouponResult(code, plan).catch(getResultOrRetry);
    if (!isStillPending()) return true;
    setCoupon(plan, isCouponPending(previousCoupon) ? undefined : previousCoupon);
    onResult(applyAndReportResult(code, plan, result));
    return true;
  };
  void loadWithRetry(checkCoupon, isStillPending);
}
