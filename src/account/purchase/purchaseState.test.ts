import { expect, test } from 'vitest';
import {
  purchaseAfter,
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
  ...{ id: 'p1', planCode: 'plus', planName: 'Plus', clientId: 'asha' },
  ...{ reportTo: 'gateway', receipt: {} },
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
const cancelled: Purchase = { step: 'ended', reason: 'cancelled', message: 'Closed' };

const tapped: PurchaseEvent = { type: 'priceTapped', selection: otherSelection };
const notOrdered = { type: 'notOrdered', reason: 'cancelled', message: 'Closed' } as const;

test.each<[string, Purchase, PurchaseEvent, Purchase]>([
  ['the first tap', none, tapped, { step: 'ordering', selection: otherSelection }],
  ['a new try after the last one ended', cancelled, tapped, { step: 'ordering', selection: otherSelection }],
  [
    'a tap on another plan while the order is prepared',
    ordering,
    tapped,
    { step: 'ordering', selection: otherSelection },
  ],
  [
    'a tap on another plan while the app asks for confirmation',
    confirmingReplacement,
    tapped,
    { step: 'ordering', selection: otherSelection },
  ],
  ['an order at the price shown', ordering, { type: 'orderArrived', selection, price: 639 }, paying],
  [
    'an order without a price, because the store sets it',
    ordering,
    { type: 'orderArrived', selection },
    paying,
  ],
  ['an order at a lower price', ordering, { type: 'orderArrived', selection, price: 599 }, paying],
  ['an order at a higher price', ordering, { type: 'orderArrived', selection, price: 699 }, confirmingPrice],
  [
    'an order in another currency',
    ordering,
    { type: 'orderArrived', selection, price: 639, currency: '$' },
    { ...confirmingPrice, price: 639, currency: '$' },
  ],
  [
    'the user accepts the new price',
    { ...confirmingPrice, currency: '$' },
    { type: 'agreed' },
    { step: 'ordering', selection: { ...selection, price: 699, currency: '$' } },
  ],
  [
    'an order that would end another plan',
    ordering,
    { type: 'orderArrived', selection, price: 639, currentPlan },
    confirmingReplacement,
  ],
  [
    'the user agrees to give up the other plan',
    confirmingReplacement,
    { type: 'agreed' },
    { step: 'ordering', selection: replacingSelection },
  ],
  [
    'an order that ends a plan the user has agreed to give up',
    { step: 'ordering', selection: replacingSelection },
    { type: 'orderArrived', selection: replacingSelection, currentPlan },
    { step: 'paying', selection: replacingSelection },
  ],
  ['the payment sheet closes', paying, { type: 'sheetClosed', payment }, settling],
  [
    'the payment sheet closes after the user has left the page',
    none,
    { type: 'sheetClosed', payment },
    settling,
  ],
  ["the server doesn't sell the plan", ordering, { ...notOrdered, selection }, cancelled],
  ['the server has no result yet', settling, { type: 'stillOpen' }, delayed],
  ['the user retries', delayed, { type: 'tryNowPressed' }, settling],
  ['the plan arrives late', delayed, { type: 'planArrived' }, bought],
  [
    'the server refuses the payment',
    settling,
    { type: 'notBought', reason: 'refused', message: 'Write to us' },
    { step: 'ended', reason: 'refused', message: 'Write to us' },
  ],
  [
    'an older payment is found before a new order',
    ordering,
    { type: 'olderPaymentFound', payment },
    settling,
  ],
  [
    'the plan of the older payment has already ended',
    settling,
    { type: 'olderPaymentOver', payment, selection: otherSelection },
    { step: 'ordering', selection: otherSelection },
  ],
  ['the user leaves the page before paying', ordering, { type: 'pageLeft' }, none],
  ['the user leaves the page after the purchase', bought, { type: 'pageLeft' }, none],
  ['the buyer signs out', delayed, { type: 'abandoned', payment }, none],
])('moves to the right step: %s', (_case, purchase, event, expected) =>
  expect(purchaseAfter(purchase, event)).toEqual(expected),
);

test.each<[string, Purchase, PurchaseEvent]>([
  ['a second tap while the user pays', paying, tapped],
  ['a tap while a payment is being settled', delayed, tapped],
  ['the order of an abandoned purchase', none, { type: 'orderArrived', selection, price: 639 }],
  [
    'the order for the previous selection',
    ordering,
    { type: 'orderArrived', selection: otherSelection, price: 639 },
  ],
  ['the failure of the previous selection', paying, { ...notOrdered, selection: otherSelection }],
  ['leaving the page while the user pays', paying, { type: 'pageLeft' }],
  ['leaving the page while a payment is being settled', delayed, { type: 'pageLeft' }],
  ['an older payment while the user pays', paying, { type: 'olderPaymentFound', payment }],
  ['the sign-out of a previous buyer', ordering, { type: 'abandoned', payment }],
  [
    'the end of an older payment after a delay',
    delayed,
    { type: 'olderPaymentOver', payment, selection: otherSelection },
  ],
  ['a second try without a result', delayed, { type: 'stillOpen' }],
])('ignores %s', (_case, purchase, event) => expect(purchaseAfter(purchase, event)).toBe(purchase));
