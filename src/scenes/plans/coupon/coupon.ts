import { useEffect } from 'react';
import { currentClientId } from '@/account/currentUser';
import { correctPrice } from '@/account/plans/planCatalogue';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { bodyInShape, plainRequest, refusalStatus } from '@/api/plainRequest';
import { subscriptionPlan, type SubscriptionPlan } from '@/constants/records';
import { listOf, number, record, text } from '@/constants/shapes';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { CouponDetails, StoreState } from '@/context-store/types';
import { bringInTime } from '@/platform/askAgain';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';

const APPLIED = 1022;

const couponAnswer = record({
  code: number,
  message: text,
  plan: record({ plans: record({ strimzo: listOf(subscriptionPlan) }) }),
});

type PlanWithCode = Pick<SubscriptionPlan, 'plan_code'>;

const couponIn = (state: StoreState, { plan_code = '' }: PlanWithCode): CouponDetails | undefined =>
  state.appliedCouponDetails[plan_code];

/** The coupon that makes this plan cheaper. One that was applied to another plan changes nothing here. */
export const couponOf = (plan: PlanWithCode) => couponIn(contextStore.getState(), plan);
export const useCouponOf = (plan: PlanWithCode) => useContextStore((state) => couponIn(state, plan));

/** Nobody can say yet whether the coupon counts, and what the plan costs with it. */
export const isUnchecked = (coupon?: CouponDetails) => !!coupon && coupon.priceAfterDiscount === undefined;

/** What a plan costs, and what that saves, for a component. */
export function useCostOf(plan: SubscriptionPlan) {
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

/** The server has named another price than the page: the plan or its coupon has changed, or the coupon does not count. */
export function takeNamedPrice(plan: SubscriptionPlan, price: number): void {
  const { price_after_discount: listed = 0, actual_price = 0 } = plan.plan_discount ?? {};
  const coupon = couponOf(plan);
  if (coupon && price < listed)
    return setCoupon(plan, {
      couponName: coupon.couponName,
      priceDeducted: listed - price,
      priceAfterDiscount: price,
      saveUpto: actual_price - price,
    });
  removeCoupon(plan);
  if (price !== listed) correctPrice(plan.plan_code ?? '', price);
}

/** How many pages are open on which plans are chosen. */
let openPages = 0;

/** Coupons stay with their plans for as long as somebody is choosing, from whichever page they look at a plan again. */
export function useCouponsWhileOpen(): void {
  useEffect(() => {
    openPages += 1;
    return () => {
      openPages -= 1;
      if (openPages === 0) actionDispatch('GET_APPLIED_COUPON_DETAILS', {});
    };
  }, []);
}

type CouponAnswer = { message: string; discount?: SubscriptionPlan['plan_discount'] };

const NO_ANSWER: CouponAnswer = { message: 'Something went wrong.' };

async function askForDiscount(coupon: string, plan: SubscriptionPlan): Promise<CouponAnswer> {
  const answer = await plainRequest.post(
    constUrls.applyCoupon,
    { coupon, product_id: config.RAZORPAY_PRODUCT_ID },
    {
      headers: {
        'Content-Type': 'application/json',
        client_id: currentClientId(),
        Authorization: appAuthorization,
        auth: await authStorage.getAuthToken(),
        device_id: deviceInfo.uniqueId(),
      },
    },
  );
  const { code, message = '', plan: answered } = bodyInShape(couponAnswer, answer);
  if (code !== APPLIED) return { message };
  const discounted = answered?.plans?.strimzo?.find(({ plan_code }) => plan_code === plan.plan_code);
  const discount = discounted?.plan_discount;
  // Without a price nobody could say what the plan costs now.
  return discount?.price_after_discount === undefined ? NO_ANSWER : { message, discount };
}

/** Takes over what the server has said to a coupon. */
function conclude(code: string, plan: SubscriptionPlan, { discount, message }: CouponAnswer) {
  if (discount && openPages > 0)
    setCoupon(plan, {
      couponName: code,
      priceDeducted: discount.coupon_discount,
      priceAfterDiscount: discount.price_after_discount,
      saveUpto: discount.promo_discount,
    });
  analyticsTracker.track(discount ? 'coupon_applied_success' : 'coupon_applied_failure', {
    eventAction: `/${code}`,
    eventLabel: `/${plan.name ?? ''}/${plan.plan_code ?? ''}`,
  });
  return { isApplied: !!discount, message };
}

/** Applies a coupon to a plan. Answers whether it counts, and what the server says to the user. */
export const applyCoupon = async (code: string, plan: SubscriptionPlan) =>
  conclude(code, plan, await askForDiscount(code, plan).catch(() => NO_ANSWER));

/** A server that is only down may still take the coupon. */
function answerOfRefusal(error: unknown): CouponAnswer {
  const status = refusalStatus(error) ?? 0;
  if (status >= 400 && status < 500) return NO_ANSWER;
  throw error;
}

/**
 * The same for the coupon of a link, for as long as it takes. Until then nobody can say what the plan costs, unless the
 * coupon is removed.
 */
export function takeCouponOfLink(
  code: string,
  plan: SubscriptionPlan,
  tell: (outcome: ReturnType<typeof conclude>) => void,
): void {
  const before = couponOf(plan);
  const unchecked: CouponDetails = { couponName: code };
  setCoupon(plan, unchecked);
  const isWanted = () => couponOf(plan) === unchecked;
  const check = async () => {
    const answer = await askForDiscount(code, plan).catch(answerOfRefusal);
    if (!isWanted()) return true;
    setCoupon(plan, isUnchecked(before) ? undefined : before);
    tell(conclude(code, plan, answer));
    return true;
  };
  void bringInTime(check, isWanted);
}
