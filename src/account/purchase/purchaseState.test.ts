import { expect, test } from 'vitest';
import {
  purchaseReducer,
  type Payment,
  type PlanSelection,
  type Purchase,
  type PurchaseEvent,
} from './purchaseState';

const selection: PlanSelection = {
  planCode: 'plus',
  planName: 'Plus',
  price: 639,
  currency: '₹',
  clientId: 'asha',
};
const replacingSelection: PlanSelection = { ...selection, givesUp: 'mini' };
const otherSelection: PlanSelection = { ...selection, planCode: 'max' };
const payment: Payment = {
  id: 'p1',
  planCode: 'plus',
  planName: 'Plus',
  clientId: 'asha',
  reportTo: 'gateway',
  receipt: {},
};
const none: Purchase = { step: 'none' };
const ordering: Purchase = { step: 'ordering', selection };
const paying: Purchase = { step: 'paying', selection };
const confirmingPrice: Purchase = { step: 'confirming', selection, price: 699, currency: '₹' };
const currentPlan = { plan_code: 'mini', name: 'Mini' };
const confirmingReplacement: Purchase = {
  step: 'confirming',
  selection,
  price: 639,
  currency: '₹',
  currentPlan,
};
const settling: Purchase = { step: 'settling', payment, isDelayed: false };
const delayed: Purchase = { step: 'settling', payment, isDelayed: true };
const bought: Purchase = { step: 'bought', payment };
const cancelled: Purchase = { step: 'notBought', reason: 'cancelled', message: 'Closed' };

const newRequest: PurchaseEvent = { type: 'purchaseRequested', selection: otherSelection };
const orderFailed = { type: 'notOrdered', reason: 'cancelled', message: 'Closed' } as const;

test.each<[string, Purchase, PurchaseEvent, Purchase]>([
  ['orders a plan when the user taps it', none, newRequest, { step: 'ordering', selection: otherSelection }],
  [
    'orders another plan after a cancelled purchase',
    cancelled,
    newRequest,
    { step: 'ordering', selection: otherSelection },
  ],
  [
    'orders another plan if the user taps it while the order is being prepared',
    ordering,
    newRequest,
    { step: 'ordering', selection: otherSelection },
  ],
  [
    'orders another plan if the user taps it instead of confirming the first',
    confirmingReplacement,
    newRequest,
    { step: 'ordering', selection: otherSelection },
  ],
  ['lets the user pay the price shown', ordering, { type: 'orderArrived', selection, price: 639 }, paying],
  [
    'lets the user pay if the App Store sets the price',
    ordering,
    { type: 'orderArrived', selection },
    paying,
  ],
  ['lets the user pay a lower price', ordering, { type: 'orderArrived', selection, price: 599 }, paying],
  [
    'asks the user to confirm a higher price',
    ordering,
    { type: 'orderArrived', selection, price: 699 },
    confirmingPrice,
  ],
  [
    'asks the user to confirm a different currency',
    ordering,
    { type: 'orderArrived', selection, price: 639, currency: '$' },
    { ...confirmingPrice, price: 639, currency: '$' },
  ],
  [
    'orders at the new price once the user accepts it',
    { ...confirmingPrice, currency: '$' },
    { type: 'orderConfirmed' },
    { step: 'ordering', selection: { ...selection, price: 699, currency: '$' } },
  ],
  [
    'asks the user to confirm the loss of their current plan',
    ordering,
    { type: 'orderArrived', selection, price: 639, currentPlan },
    confirmingReplacement,
  ],
  [
    'orders the plan once the user agrees to give up their current one',
    confirmingReplacement,
    { type: 'orderConfirmed' },
    { step: 'ordering', selection: replacingSelection },
  ],
  [
    "doesn't ask again about a plan that the user agreed to give up",
    { step: 'ordering', selection: replacingSelection },
    { type: 'orderArrived', selection: replacingSelection, currentPlan },
    { step: 'paying', selection: replacingSelection },
  ],
  ['settles the payment when the payment sheet closes', paying, { type: 'sheetClosed', payment }, settling],
  [
    'settles the payment even if the user leaves the page before the payment sheet closes',
    none,
    { type: 'sheetClosed', payment },
    settling,
  ],
  ['ends the purchase if no order is placed', ordering, { ...orderFailed, selection }, cancelled],
  [
    'marks the purchase as delayed if the server has no outcome yet',
    settling,
    { type: 'outcomeDelayed' },
    delayed,
  ],
  [
    'no longer marks the purchase as delayed when the user retries',
    delayed,
    { type: 'retryRequested' },
    settling,
  ],
  ['completes a delayed purchase when the plan arrives', delayed, { type: 'planArrived' }, bought],
  [
    'ends the purchase if the server refuses the payment',
    settling,
    { type: 'notBought', reason: 'lost', message: 'Write to us' },
    { step: 'notBought', reason: 'lost', message: 'Write to us' },
  ],
  ['settles an older payment before a new order', ordering, { type: 'olderPaymentFound', payment }, settling],
  [
    "orders the new plan if the older payment's plan has already ended",
    settling,
    { type: 'olderPlanEnded', payment, selection: otherSelection },
    { step: 'ordering', selection: otherSelection },
  ],
  ['forgets the order when the user leaves the page before paying', ordering, { type: 'pageLeft' }, none],
  ['forgets a completed purchase when the user leaves the page', bought, { type: 'pageLeft' }, none],
  ['forgets the purchase when the buyer signs out', delayed, { type: 'abandoned', payment }, none],
])('%s', (_case, purchase, event, expected) => expect(purchaseReducer(purchase, event)).toEqual(expected));

test.each<[string, Purchase, PurchaseEvent]>([
  ['a second tap while the user pays', paying, newRequest],
  ['a tap while a payment is being settled', delayed, newRequest],
  ['an order that arrives after the user left', none, { type: 'orderArrived', selection, price: 639 }],
  [
    'an order for a plan that the user no longer wants',
    ordering,
    { type: 'orderArrived', selection: otherSelection, price: 639 },
  ],
  [
    'a failed order for a plan that the user no longer wants',
    paying,
    { ...orderFailed, selection: otherSelection },
  ],
  ['the user leaving the page while paying', paying, { type: 'pageLeft' }],
  ['the user leaving the page while a payment is being settled', delayed, { type: 'pageLeft' }],
  ['an older payment while the user pays', paying, { type: 'olderPaymentFound', payment }],
  ['the sign-out of a previous buyer', ordering, { type: 'abandoned', payment }],
  [
    "the end of an older payment's plan once the purchase is delayed",
    delayed,
    { type: 'olderPlanEnded', payment, selection: otherSelection },
  ],
  ['a delay that is already known', delayed, { type: 'outcomeDelayed' }],
])('ignores %s', (_case, purchase, event) => expect(purchaseReducer(purchase, event)).toBe(purchase));
