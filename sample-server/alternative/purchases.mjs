import { reply } from '../http/router.mjs';

const ACTIVATION_DELAY = 3000;

/** Active plans have a different code from the one they're sold under, except for the free pack. */
const toActivePlanCode = (code) => code.replace(/^strimzo_(?!one$)/, 'yearly_');

/** Activates the plan after a delay. To refuse invalid payments immediately, tries them on a copy of the user first. */
async function activateLater({ headers, state }, next) {
  const scratchState = {
    ...state,
    users: new Map(),
    getUser: () => ({ ...state.getUser(headers), plans: [] }),
  };
  const response = await next({ state: scratchState });
  if (response.status >= 400) return response;
  setTimeout(async () => {
    await next();
    for (const plan of state.getUser(headers).plans) plan.plan_code = toActivePlanCode(plan.plan_code);
  }, ACTIVATION_DELAY);
  return reply(202, 'Accepted');
}

/** Refuses the first report of a payment, as if the gateway hadn't captured the money yet. */
function confirmOnSecondReport(request, next) {
  const order = request.state.orders.find(({ order_id }) => order_id === request.body?.razorpay_order_id);
  if (!order?.price || order.isCaptured) return activateLater(request, next);
  order.isCaptured = true;
  return reply(409, { message: 'This payment has not been captured yet.' });
}

export const purchaseHandlers = {
  'POST content/v4.1/web/plansubscribe/subscribeplancallback': confirmOnSecondReport,
  'POST content/v4.1/web/plansubscribe/applepaysubscribe': activateLater,
  'POST content/v2.1/web/upgradeplan/apple': activateLater,
};
