import { purchaseRoutes } from '../content/purchases.mjs';
import { reply } from '../http/router.mjs';

const reportPayment = purchaseRoutes['POST content/v4.1/web/plansubscribe/subscribeplancallback'];

/** Fails on unknown coupon codes, and sends the amount in rupees. */
export const priceHandlers = {
  'POST content/v3.1/mobile/coupon/apply': async (_request, next) => {
    const answer = await next();
    return answer.body.plan ? answer : reply(500, { message: 'Cannot read properties of null' });
  },
  'POST content/v4.1/web/plansubscribe/subscribeplan': async (request, next) => {
    const answer = await next();
    const { order_id, amount } = answer.body.data ?? {};
    if (!order_id) return answer;
    if (amount > 0) return reply(200, { data: { order_id, amount: (amount / 100).toFixed(2) } });
    // A coupon covers the full price, so the plan is activated at once.
    reportPayment({ ...request, body: { razorpay_order_id: order_id } });
    return reply(200, { data: { order_id: null, amount: 0 } });
  },
};
