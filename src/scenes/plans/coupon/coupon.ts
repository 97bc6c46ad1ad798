import { useEffect } from 'react';
import { accountHeaders } from '@/account/accountHeaders';
import { correctPrice } from '@/account/plans/planCatalogue';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { parseBody, isRefused, plainRequest, refusalMessage, refusalStatus } from '@/api/plainRequest';
import { planAsSent, type SubscriptionPlan } from '@/constants/records';
import { listOf, number, record, text } from '@/constants/shapes';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { CouponDetails, StoreState } from '@/context-store/types';
import { loadWithRetry } from '@/platform/retry';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { UI_TEXT } from '@/theme/uiText';

const APPLIED = 1022;

const couponAnswer = record({
  code: number,
  message: text,
  plan: record({ plans: record({ strimzo: listOf(planAsSent) }) }),
});

type Discount = NonNullable<SubscriptionPlan['plan_discount']>;
type PlanWithCode = Pick<SubscriptionPlan, 'plan_code'>;

const couponIn = (state: StoreState, { plan_code = '' }: PlanWithCode): CouponDetails | undefined =>
  state.appliedCouponDetails[plan_code];

/** Returns the coupon applied to this plan. Coupons of other plans don't count. */
export const couponOf = (plan: PlanWithCode) => couponIn(contextStore.getState(), plan);
export const useCouponOf = (plan: PlanWithCode) => useContextStore((state) => couponIn(state, plan));

/** Whether the server hasn't confirmed the coupon yet, so that the price is unknown. */
export const isCouponPending = (coupon?: CouponDetails) =>
  !!coupon && coupon.priceAfterDiscount === undefined;

/** Returns a plan's price and saving, with the confirmed coupon, if any. */
export function usePlanPrice(plan: SubscriptionPlan) {
  const coupon = useCouponOf(plan);
  const { price_after_discount, promo_discount } = plan.plan_discount ?? {};
  return {
    price: coupon?.priceAfterDiscount ?? price_after_discount,
    saving: coupon?.saveUpto ?? promo_discount ?? 0,
  };
}

function setCoupon({ plan_code = '' }: PlanWithCode, coupon?: CouponDetails): void {
  const { [plan_code]: _before, ...others } = contextStore.getState().appliedCouponDetails;
  actionDispatch('GET_APPLIED_COUPON_DETAILS', coupon ? { ...others, [plan_code]: coupon } : others);
}
export const removeCoupon = (plan: PlanWithCode) => setCoupon(plan);

/** Derives the savings from the price where the server doesn't send them. */
function setCouponPrice(plan: SubscriptionPlan, couponName = '', price = 0, discount: Discount = {}): void {
  const { price_after_discount: listed = price, actual_price = listed } = plan.plan_discount ?? {};
  const { coupon_discount = listed - price, promo_discount = actual_price - price } = discount;
  setCoupon(plan, {
    couponName,
    priceDeducted: coupon_discount,
    priceAfterDiscount: price,
    saveUpto: promo_discount,
  });
}

/**
 * Takes over a price from the server that differs from the page's. The plan or its coupon has changed, or the coupon
 * isn't valid.
 */
export function applyServerPrice(plan: SubscriptionPlan, price: number): void {
  const { price_after_discount: listed = 0 } = plan.plan_discount ?? {};
  const coupon = couponOf(plan);
  if (coupon && price < listed) return setCouponPrice(plan, coupon.couponName, price);
  removeCoupon(plan);
  if (price !== listed) correctPrice(plan.plan_code ?? '', price);
}

/** The number of open pages on which users choose a plan. */
let openPlanPages = 0;

/** Keeps applied coupons as long as any page for choosing a plan is open. */
export function useClearCouponsOnLeave(): void {
  useEffect(() => {
    openPlanPages += 1;
    return () => {
      openPlanPages -= 1;
      if (openPlanPages === 0) actionDispatch('GET_APPLIED_COUPON_DETAILS', {});
    };
  }, []);
}

/** `advice` is for rejected coupons. */
type CouponAnswer = { message: string; advice?: string; discount?: Discount };

const NO_ANSWER: CouponAnswer = { message: 'Something went wrong.' };

async function fetchDiscount(coupon: string, plan: SubscriptionPlan): Promise<CouponAnswer> {
  const answer = await plainRequest.post(
    constUrls.applyCoupon,
    { coupon, product_id: config.RAZORPAY_PRODUCT_ID },
    { headers: { ...(await accountHeaders()), device_id: deviceInfo.uniqueId() } },
  );
  const { code, message = '', plan: answered } = parseBody(couponAnswer, answer);
  if (code !== APPLIED) return { message: message || UI_TEXT.invalidCoupon };
  const discounted = answered?.plans?.strimzo?.find(({ plan_code }) => plan_code === plan.plan_code);
  const discount = discounted?.plan_discount;
  // Without a price, the app can't tell what the plan costs.
  if (discount?.price_after_discount === undefined) return NO_ANSWER;
  return { message: message || `${coupon} ${UI_TEXT.appliedSuccessfully}`, discount };
}

/** Applies the server's answer to a coupon, and reports it. */
function applyCouponAnswer(code: string, plan: SubscriptionPlan, answer: CouponAnswer) {
  const { message, advice = UI_TEXT.tryAnotherCoupon, discount } = answer;
  if (discount && openPlanPages > 0) setCouponPrice(plan, code, discount.price_after_discount, discount);
  analyticsTracker.track(discount ? 'coupon_applied_success' : 'coupon_applied_failure', {
    eventAction: `/${code}`,
    eventLabel: `/${plan.name ?? ''}/${plan.plan_code ?? ''}`,
  });
  return { isApplied: !!discount, message, advice };
}

/** Some servers reject a coupon with an error status, and send the reason with it. */
const answerFromError = (error: unknown): CouponAnswer => ({
  message: (isRefused(error) && refusalMessage(error)) || NO_ANSWER.message,
  advice: refusalStatus(error) === undefined ? 'Please try again' : undefined,
});

/** Applies a coupon to a plan. Returns whether it was accepted, and a message for the user. */
export const applyCoupon = async (code: string, plan: SubscriptionPlan) =>
  applyCouponAnswer(code, plan, await fetchDiscount(code, plan).catch(answerFromError));

/**
 * The same for a coupon from a link, with retries until the server answers. Until then, the price is unknown, unless
 * the user removes the coupon.
 */
export function applyCouponFromLink(
  code: string,
  plan: SubscriptionPlan,
  tell: (outcome: ReturnType<typeof applyCouponAnswer>) => void,
): void {
  const before = couponOf(plan);
  const unchecked: CouponDetails = { couponName: code };
  setCoupon(plan, unchecked);
  const isWanted = () => couponOf(plan) === unchecked;
  let failures = 0;
  const answerOfFailure = (error: unknown) => {
    if (refusalStatus(error) !== undefined) failures += 1;
    // Retry once after a server error, as the server may be down for a moment. Some always fail for expired coupons.
    if (!isRefused(error) && failures < 2) throw error;
    return answerFromError(error);
  };
  const check = async () => {
    const answer = await fetchDiscount(code, plan).catch(answerOfFailure);
    if (!isWanted()) return true;
    setCoupon(plan, isCouponPending(before) ? undefined : before);
    tell(applyCouponAnswer(code, plan, answer));
    return true;
  };
  void loadWithRetry(check, isWanted);
}
