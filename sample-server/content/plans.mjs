import { plans } from '../catalogue/plans.mjs';

const DAY = 24 * 60 * 60 * 1000;
const carries = (plan, id) => plan.providers.some((provider) => provider._id === id);

/** A plan as its subscribers get it. */
export function subscriptionTo(plan, { daysLeft = 200 } = {}) {
  return {
    plan_code: plan.plan_code,
    product_id: plan.product_id,
    subscription_id: `sub_${plan.plan_code}`,
    name: plan.name,
    description: plan.description,
    price: plan.plan_discount.price_after_discount,
    duration: plan.duration,
    status: 'live',
    purchase_date: new Date(Date.now() - 30 * DAY).toISOString(),
    expiry: new Date(Date.now() + daysLeft * DAY).toISOString(),
    free_plan: plan.free_plan,
    providers: plan.providers,
  };
}

const hasEnded = ({ status, expiry }) =>
  status === 'cancelled' || (status === 'non_renewing' && expiry < new Date().toISOString());

/** Returns the plans that haven't ended. */
export const goodPlans = ({ plans }) => plans.filter((plan) => !hasEnded(plan));

/** Whether the plan was bought in the App Store. See purchases.mjs. */
export const isApples = ({ subscription_id }) => !!subscription_id?.startsWith('sub_apple_');

/** Returns the plans, with renewal turned off for matching ones. */
const withEnded = (plans, isMeant) =>
  plans.map((plan) =>
    plan.status === 'live' && isMeant(plan)
      ? { ...plan, status: 'non_renewing', cancellation_date: new Date().toISOString() }
      : plan,
  );

/** Turns off renewal, as users do on Apple's own page. */
export const endApplePlans = (person) => void (person.plans = withEnded(person.plans, isApples));

/** The share of the price that each coupon takes off, for any plan. Other codes are refused. */
const COUPONS = { BARISH: 1 / 5, TOHFA: 1 };
const shareOff = (code) => COUPONS[String(code).trim().toUpperCase()];

/** Returns the price of a plan, with or without a coupon. */
export function discountOf({ plan_discount }, coupon) {
  const share = shareOff(coupon);
  if (!share) return plan_discount;
  const coupon_discount = Math.round(plan_discount.price_after_discount * share);
  const price_after_discount = plan_discount.price_after_discount - coupon_discount;
  const promo_discount = plan_discount.actual_price - price_after_discount;
  return { ...plan_discount, coupon_discount, price_after_discount, promo_discount };
}

function applyCoupon({ body }) {
  if (!shareOff(body?.coupon)) return { code: 1021, message: 'This coupon code is not valid.' };
  const discounted = plans.map((plan) => ({
    plan_code: plan.plan_code,
    plan_discount: discountOf(plan, body.coupon),
  }));
  return { code: 1022, message: 'Coupon applied', plan: { plans: { strimzo: discounted } } };
}

export const planRoutes = {
  'GET content/v2.1/web/subscriptionplans/getplans': ({ query }) => ({
    subscriptionplans: query.provider ? plans.filter((plan) => carries(plan, query.provider)) : plans,
  }),
  'GET content/v4.1/mobile/plansubscribe/getusersubscription': ({ headers, state }) => ({
    plans: headers.client_id ? state.person(headers).plans : [],
  }),
  // App Store plans can only be cancelled by the user, in the App Store. The response is the same.
  'DELETE content/v4.1/web/plansubscribe/cancelsubscription': ({ headers, state }) => {
    const person = state.person(headers);
    person.plans = withEnded(
      person.plans,
      (plan) => plan.subscription_id === headers.subscriptionid && !isApples(plan),
    );
    return { message: 'Your plan will not be renewed' };
  },
  'POST content/v3.1/mobile/coupon/apply': applyCoupon,
};
