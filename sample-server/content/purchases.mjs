import { findPlan } from '../catalogue/plans.mjs';
import { createId } from '../catalogue/random.mjs';
import { reply } from '../http/router.mjs';
import { getPlanDiscount, isAppStorePlan, createSubscription } from './plans.mjs';

const DAY = 24 * 60 * 60 * 1000;
const INDIAN_TIME_OFFSET = 5.5 * 60 * 60 * 1000;
/** Returns the end of a day in India. Plans end at that time, so that a 30-day plan starts with 30 full days left. */
const getEndOfDay = (daysFromToday) =>
  new Date(
    Math.ceil((Date.now() + INDIAN_TIME_OFFSET) / DAY + daysFromToday) * DAY - INDIAN_TIME_OFFSET - 1000,
  ).toISOString();

/** Whether the plan expired more than three days ago without being renewed. In that case, the user may pay again. */
const isRenewalOverdue = ({ expiry }) => Date.parse(expiry) < Date.now() - 3 * DAY;

/**
 * Activates a plan and ends the others. App Store plans only end when the user buys another plan in the App Store.
 * Reporting the same payment again has no effect.
 */
function activatePlan(user, plan, paymentId, price = plan.plan_discount.price_after_discount) {
  const subscription_id = `sub_${paymentId}`;
  if (!user.plans.some((userPlan) => userPlan.subscription_id === subscription_id)) {
    const now = new Date().toISOString();
    const expiry = getEndOfDay(plan.free_plan ? 30 : 365);
    const newPlan = { ...createSubscription(plan), subscription_id, price, purchase_date: now, expiry };
    const previousPlans = user.plans.map((userPlan) =>
      isAppStorePlan(userPlan) && !isAppStorePlan(newPlan)
        ? userPlan
        : { ...userPlan, status: 'cancelled', cancellation_date: now },
    );
    user.plans = [newPlan, ...previousPlans];
  }
  return { message: `${plan.name} is now active` };
}

/** The payment gateway charges the returned amount, which is in paise. */
function createOrder({ body, headers, state }) {
  const plan = findPlan(body?.plan_code);
  if (!headers.client_id) return reply(401, { message: 'Please sign in first.' });
  if (!plan || plan.free_plan) return reply(404, { message: 'This plan is no longer available.' });
  const [userPlan] = state.getUser(headers).plans;
  if (userPlan?.plan_code === plan.plan_code && userPlan.status === 'live' && !isRenewalOverdue(userPlan))
    return reply(409, { message: `You already have ${plan.name}.` });
  const price = getPlanDiscount(plan, body.coupon).price_after_discount;
  // The ID is short, because users may have to copy it into an email.
  const order_id = createId('order', `${headers.client_id} ${state.orders.length} ${Date.now()}`).slice(0, 8);
  state.orders.push({ order_id, price, plan_code: plan.plan_code, client_id: headers.client_id });
  return { data: { order_id, amount: price * 100, currency: 'INR' } };
}

/** Activates the ordered plan. The signature proves that the gateway was paid, so free orders don't need one. */
function confirmPayment({ body, headers, state }) {
  const order = state.orders.find(({ order_id }) => order_id === body?.razorpay_order_id);
  const isGenuine =
    order &&
    order.client_id === headers.client_id &&
    (order.price === 0 ||
      (body.razorpay_signature === `sample-signature-${order.order_id}` &&
        String(body.razorpay_payment_id).endsWith(order.order_id)));
  if (!isGenuine) return reply(402, { message: 'We couldn’t find this payment.' });
  const { razorpay_payment_id = order.order_id } = body;
  return activatePlan(state.getUser(headers), findPlan(order.plan_code), razorpay_payment_id, order.price);
}

/** Activates an App Store plan. If another user has reported the receipt before, the plan moves to this user. */
function confirmAppStorePurchase({ body, headers, state }) {
  const plan = findPlan(body?.plan_code);
  const receipt = Buffer.from(String(body?.receipt_data ?? ''), 'base64').toString();
  if (!plan || receipt !== `${plan.plan_code}:${body.transaction_id}`)
    return reply(402, { message: 'We couldn’t find this purchase.' });
  const user = state.getUser(headers);
  const paymentId = `apple_${body.transaction_id}`;
  for (const otherUser of state.users.values())
    if (otherUser !== user)
      otherUser.plans = otherUser.plans.filter(
        ({ subscription_id }) => subscription_id !== `sub_${paymentId}`,
      );
  return activatePlan(user, plan, paymentId);
}

/** Gives users the free pack once, and only if all their other plans are cancelled. */
function grantFreePack({ headers, state }) {
  const user = state.getUser(headers);
  if (user.plans.some(({ free_plan, status }) => free_plan || status !== 'cancelled'))
    return reply(409, { message: 'You are already Subscribed with this number.' });
  return activatePlan(user, findPlan('strimzo_one'), `free_${user.id}`);
}

export const purchaseRoutes = {
  'POST content/v4.1/web/plansubscribe/subscribeplan': createOrder,
  'POST content/v4.1/web/plansubscribe/subscribeplancallback': confirmPayment,
  'POST content/v4.1/web/plansubscribe/applepaysubscribe': confirmAppStorePurchase,
  'POST content/v2.1/web/upgradeplan/apple': confirmAppStorePurchase,
  'POST content/v4.1/mobile/ott-trial': grantFreePack,
  // Returns the account of a guest who buys a plan in the App Store.
  'POST content/v2.1/mobile/user/quill-dummy-login': ({ body }) => ({
    data: { clientId: createId('guest', String(body?.device_id)), name: '', email: '' },
  }),
};
