import { purchaseRoutes } from '../content/purchases.mjs';
import { reply } from '../http/router.mjs';

const confirmPayment = purchaseRoutes['POST content/v4.1/web/plansubscribe/subscribeplancallback'];

/** Unknown coupon codes cause a server error. Order amounts are in rupees instead of paise. */
export const priceHandlers = {
  'POST content/v3.1/mobile/coupon/apply': async (_request, next) => {
    const response = await next();
    return response.body.plan ? response : reply(500, { message: 'Cannot read properties of null' });
  },
  'POST content/v4.1/web/plansubscribe/subscribeplan': async (request, next) => {
    const response = await next();
    const { order_id, amount } = response.body.data ?? {};
    if (!order_id) return response;
    if (amount > 0) return reply(200, { data: { order_id, amount: (amount / 100).toFixed(2) } });
    // A coupon covers the full price, so the plan is activated immediately.
    confirmPayment({ ...request, body: { razorpay_order_id: order_id } });
    return reply(200, { data: { order_id: null, amount: 0 } });
  },
};
