import { reply } from '../http/router.mjs';

const BOOKED_AFTER = 3000;

/** Active plans have their own codes. Only the free pack keeps the code that it's given by. */
const ownCode = (code) => code.replace(/^strimzo_(?!one$)/, 'yearly_');

/** Checks the receipt at once, but activates the plan later. */
async function switchOnLater({ headers, state }, next) {
  const asIfNew = { ...state, people: new Map(), person: () => ({ ...state.person(headers), plans: [] }) };
  const answer = await next({ state: asIfNew });
  if (answer.status >= 400) return answer;
  setTimeout(async () => {
    await next();
    for (const plan of state.person(headers).plans) plan.plan_code = ownCode(plan.plan_code);
  }, BOOKED_AFTER);
  return reply(202, 'Accepted');
}

/** Refuses the first report of a payment, as if the gateway hadn't captured the money yet. */
function reportPayment(request, next) {
  const order = request.state.orders.find(({ order_id }) => order_id === request.body?.razorpay_order_id);
  if (!order?.price || order.isCaptured) return switchOnLater(request, next);
  order.isCaptured = true;
  return reply(409, { message: 'This payment has not been captured yet.' });
}

export const purchaseHandlers = {
  'POST content/v4.1/web/plansubscribe/subscribeplancallback': reportPayment,
  'POST content/v4.1/web/plansubscribe/applepaysubscribe': switchOnLater,
  'POST content/v2.1/web/upgradeplan/apple': switchOnLater,
};
