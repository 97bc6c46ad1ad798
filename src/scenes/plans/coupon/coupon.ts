import { useEffect, useState } from 'react';
import { currentClientId } from '@/account/currentUser';
import { correctPrice } from '@/account/plans/planCatalogue';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { constUrls } from '@/api/constUrls';
import { appAuthorization } from '@/api/httpClients';
import { bodyInShape, plainRequest } from '@/api/plainRequest';
import { subscriptionPlan, type SubscriptionPlan } from '@/constants/records';
import { listOf, number, record, text } from '@/constants/shapes';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { CouponDetails, StoreState } from '@/context-store/types';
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

/** The plan of each open page that sells one. The same plan can be open twice, with other pages between. */
const onSale: PlanWithCode[] = [];
const isOnSale = ({ plan_code }: PlanWithCode) => onSale.some((plan) => plan.plan_code === plan_code);

/** The plan keeps its coupon until the last of its pages has closed. */
export function useCouponWhileOpen(plan: PlanWithCode): void {
  const [own] = useState(() => ({ plan_code: plan.plan_code }));
  useEffect(() => {
    onSale.push(own);
    return () => {
      onSale.splice(onSale.indexOf(own), 1);
      if (!isOnSale(own)) removeCoupon(own);
    };
  }, [own]);
}

async function askForDiscount(coupon: string, plan: SubscriptionPlan) {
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
  if (discount?.price_after_discount === undefined) throw new Error('The coupon is not for this plan');
  return { message, discount };
}

/** Applies a coupon to a plan. Answers whether it counts, and what the server says to the user. */
export async function applyCoupon(code: string, plan: SubscriptionPlan) {
  const { message, discount } = await askForDiscount(code, plan).catch(() => ({
    message: 'Something went wrong.',
    discount: undefined,
  }));
  if (discount && isOnSale(plan))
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
