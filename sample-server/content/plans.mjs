import { plans } from '../catalogue/plans.mjs';

const DAY = 24 * 60 * 60 * 1000;
const includesService = (plan, id) => plan.providers.some((provider) => provider._id === id);

/** Creates the record of a user's plan. */
export function createSubscription(plan, { daysLeft = 200 } = {}) {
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

/** Live plans renew automatically, so they don't end on their expiry date. */
const hasEnded = ({ status, expiry }) =>
  status === 'cancelled' || (status === 'non_renewing' && expiry < new Date().toISOString());

export const getCurrentPlans = ({ plans }) => plans.filter((plan) => !hasEnded(plan));

/** Whether the plan was bought in the App Store. purchases.mjs creates these IDs. */
export const isAppStorePlan = ({ subscription_id }) => !!subscription_id?.startsWith('sub_apple_');

const stopRenewals = (plans, matches) =>
  plans.map((plan) =>
    plan.status === 'live' && matches(plan)
      ? { ...plan, status: 'non_renewing', cancellation_date: new Date().toISOString() }
      : plan,
  );

/** Turns off renewal for App Store plans, as users do on Apple's page. */
export function stopAppStoreRenewals(user) {
  user.plans = stopRenewals(user.plans, isAppStorePlan);
}

/** The discount of each coupon, as a fraction of the plan's current price. Other codes are refused. */
const DISCOUNT_RATES = { BARISH: 1 / 5, TOHFA: 1 };
const getDiscountRate = (code) => DISCOUNT_RATES[String(code).trim().toUpperCase()];

export function getPlanDiscount({ plan_discount }, coupon) {
  const discountRate = getDiscountRate(coupon);
  if (!discountRate) return plan_discount;
  const coupon_discount = Math.round(plan_discount.price_after_discount * discountRate);
  const price_after_discount = plan_discount.price_after_discount - coupon_discount;
  const promo_discount = plan_discount.actual_price - price_after_discount;
  return { ...plan_discount, coupon_discount, price_after_discount, promo_discount };
}

function applyCoupon({ body }) {
  if (!getDiscountRate(body?.coupon)) return { code: 1021, message: 'This coupon code is not valid.' };
  const discountedPlans = plans.map((plan) => ({
    plan_code: plan.plan_code,
    plan_discount: getPlanDiscount(plan, body.coupon),
  }));
  return { code: 1022, message: 'Coupon applied', plan: { plans: { strimzo: discountedPlans } } };
}

export const planRoutes = {
  'GET content/v2.1/web/subscriptionplans/getplans': ({ query }) => ({
    subscriptionplans: query.provider ? plans.filter((plan) => includesService(plan, query.provider)) : plans,
  }),
  'GET content/v4.1/mobile/plansubscribe/getusersubscription': ({ headers, state }) => ({
    plans: headers.client_id ? state.getUser(headers).plans : [],
  }),
  // Users can only cancel App Store plans on Apple's page. For those plans, this request succeeds, but has no effect.
  'DELETE content/v4.1/web/plansubscribe/cancelsubscription': ({ headers, state }) => {
    const user = state.getUser(headers);
    user.plans = stopRenewals(
      user.plans,
      (plan) => plan.subscription_id === headers.subscriptionid && !isAppStorePlan(plan),
    );
    return { message: 'Your plan will not be renewed' };
  },
  'POST content/v3.1/mobile/coupon/apply': applyCoupon,
};
