import { planWithCode } from '../catalogue/plans.mjs';
import { idFor } from '../catalogue/random.mjs';
import { reply } from '../http/router.mjs';
import { discountOf, isApples, subscriptionTo } from './plans.mjs';

const DAY = 24 * 60 * 60 * 1000;
const INDIAN_TIME = 5.5 * 60 * 60 * 1000;
/** Plans run until midnight in India, so that a 30-day plan has 30 days left from the start. */
const endOfDay = (days) =>
  new Date(Math.ceil((Date.now() + INDIAN_TIME) / DAY + days) * DAY - INDIAN_TIME - 1000).toISOString();

/** The renewal has failed for days, and the user can pay manually. */
const hasFailedToRenew = ({ expiry }) => Date.parse(expiry) < Date.now() - 3 * DAY;

const refuse = (status, message) => reply(status, { message });

/**
 * Activates a plan and ends the others. App Store plans only end when another one is bought there. Reporting the same
 * payment again has no effect.
 */
function switchOn(person, plan, paymentId, price = plan.plan_discount.price_after_discount) {
  const subscription_id = `sub_${paymentId}`;
  if (!person.plans.some((owned) => owned.subscription_id === subscription_id)) {
    const now = new Date().toISOString();
    const expiry = endOfDay(plan.free_plan ? 30 : 365);
    const bought = { ...subscriptionTo(plan), subscription_id, price, purchase_date: now, expiry };
    const before = person.plans.map((owned) =>
      isApples(owned) && !isApples(bought)
        ? owned
        : { ...owned, status: 'cancelled', cancellation_date: now },
    );
    person.plans = [bought, ...before];
  }
  return { message: `${plan.name} is now active` };
}

/** Creates an order. The gateway charges the amount returned here. */
function order({ body, headers, state }) {
  const plan = planWithCode(body?.plan_code);
  if (!headers.client_id) return refuse(401, 'Please sign in first.');
  if (!plan || plan.free_plan) return refuse(404, 'This plan is no longer available.');
  const [owned] = state.person(headers).plans;
  if (owned?.plan_code === plan.plan_code && owned.status === 'live' && !hasFailedToRenew(owned))
    return refuse(409, `You already have ${plan.name}.`);
  const price = discountOf(plan, body.coupon).price_after_discount;
  // Short, as users may have to copy it into an email.
  const order_id = idFor('order', `${headers.client_id} ${state.orders.length} ${Date.now()}`).slice(0, 8);
  state.orders.push({ order_id, price, plan_code: plan.plan_code, client_id: headers.client_id });
  return { data: { order_id, amount: price * 100, currency: 'INR' } };
}

/** The signature proves that the gateway received the payment. Free orders don't need one. */
function reportPayment({ body, headers, state }) {
  const paid = state.orders.find(({ order_id }) => order_id === body?.razorpay_order_id);
  const isGenuine =
    paid &&
    paid.client_id === headers.client_id &&
    (paid.price === 0 ||
      (body.razorpay_signature === `sample-signature-${paid.order_id}` &&
        String(body.razorpay_payment_id).endsWith(paid.order_id)));
  if (!isGenuine) return refuse(402, 'We couldn’t find this payment.');
  const { razorpay_payment_id = paid.order_id } = body;
  return switchOn(state.person(headers), planWithCode(paid.plan_code), razorpay_payment_id, paid.price);
}

/** The App Store receipt names its plan. The plan moves to the user who reported it last. */
function reportStorePurchase({ body, headers, state }) {
  const plan = planWithCode(body?.plan_code);
  const receipt = Buffer.from(String(body?.receipt_data ?? ''), 'base64').toString();
  if (!plan || receipt !== `${plan.plan_code}:${body.transaction_id}`)
    return refuse(402, 'We couldn’t find this purchase.');
  const buyer = state.person(headers);
  const paymentId = `apple_${body.transaction_id}`;
  for (const other of state.people.values())
    if (other !== buyer)
      other.plans = other.plans.filter(({ subscription_id }) => subscription_id !== `sub_${paymentId}`);
  return switchOn(buyer, plan, paymentId);
}

/** Each user gets it once, and not on top of another plan. */
function giveFreePack({ headers, state }) {
  const person = state.person(headers);
  if (person.plans.some(({ free_plan, status }) => free_plan || status !== 'cancelled'))
    return refuse(409, 'You are already Subscribed with this number.');
  return switchOn(person, planWithCode('strimzo_one'), `free_${person.id}`);
}

export const purchaseRoutes = {
  'POST content/v4.1/web/plansubscribe/subscribeplan': order,
  'POST content/v4.1/web/plansubscribe/subscribeplancallback': reportPayment,
  'POST content/v4.1/web/plansubscribe/applepaysubscribe': reportStorePurchase,
  'POST content/v2.1/web/upgradeplan/apple': reportStorePurchase,
  'POST content/v4.1/mobile/ott-trial': giveFreePack,
  'POST content/v2.1/mobile/user/quill-dummy-login': ({ body }) => ({
    data: { clientId: idFor('guest', String(body?.device_id)), name: '', email: '' },
  }),
};
