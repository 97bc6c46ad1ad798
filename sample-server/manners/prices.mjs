import { purchaseRoutes } from '../content/purchases.mjs';
import { reply } from '../http/router.mjs';

const reportPayment = purchaseRoutes['POST content/v4.1/web/plansubscribe/subscribeplancallback'];

/** It stumbles over codes that it has forgotten, and names what is to be paid in rupees. */
export const priceManners = {
  'POST content/v3.1/mobile/coupon/apply': async (_request, next) => {
    const answer = await next();
    return answer.body.plan ? answer : reply(500, { message: 'Cannot read properties of null' });
  },
  'POST content/v4.1/web/plansubscribe/subscribeplan': async (request, next) => {
    const answer = await next();
    const { order_id, amount } = answer.body.data ?? {};
    if (!order_id) return answer;
    if (amount > 0) return reply(200, { data: { order_id, amount: (amount / 100).toFixed(2) } });
    // A coupon has paid for everything, so the plan is switched on at once.
    reportPayment({ ...request, body: { razorpay_order_id: order_id } });
    return reply(200, { data: { order_id: null, amount: 0 } });
  },
};
