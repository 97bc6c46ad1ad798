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
const givingUp: PlanSelection = { ...selection, givesUp: 'mini' };
const otherSelection: PlanSelection = { ...selection, planCode: 'max' };
const payment: Payment = {
  ...{ id: 'p1', planCode: 'plus', planName: 'Plus', clientId: 'asha' },
  ...{ reportTo: 'gateway', receipt: {} },
};
const none: Purchase = { step: 'none' };
const ordering: Purchase = { step: 'ordering', selection };
const paying: Purchase = { step: 'paying', selection };
const repriced: Purchase = { step: 'asking', selection, price: 699, currency: '₹' };
const currentPlan = { plan_code: 'mini', name: 'Mini' };
const replacing: Purchase = { step: 'asking', selection, price: 639, currency: '₹', currentPlan };
const settling: Purchase = { step: 'settling', payment, isLate: false };
const late: Purchase = { step: 'settling', payment, isLate: true };
const bought: Purchase = { step: 'bought', payment };
const cancelled: Purchase = { step: 'ended', reason: 'cancelled', message: 'Closed' };

const tapped: PurchaseEvent = { type: 'priceTapped', selection: otherSelection };
const notOrdered = { type: 'notOrdered', reason: 'cancelled', message: 'Closed' } as const;

test.each<[string, Purchase, PurchaseEvent, Purchase]>([
  ['a tap begins', none, tapped, { step: 'ordering', selection: otherSelection }],
  ['another try after the last one', cancelled, tapped, { step: 'ordering', selection: otherSelection }],
  ['another plan while the order is made', ordering, tapped, { step: 'ordering', selection: otherSelection }],
  ['another plan in place of an answer', replacing, tapped, { step: 'ordering', selection: otherSelection }],
  ['the price is the one shown', ordering, { type: 'orderArrived', selection, price: 639 }, paying],
  ['the store names the price itself', ordering, { type: 'orderArrived', selection }, paying],
  ['the price is lower by now', ordering, { type: 'orderArrived', selection, price: 599 }, paying],
  ['the price is higher', ordering, { type: 'orderArrived', selection, price: 699 }, repriced],
  [
    'the price is in other money',
    ordering,
    { type: 'orderArrived', selection, price: 639, currency: '$' },
    { ...repriced, price: 639, currency: '$' },
  ],
  [
    'the other price is fine',
    { ...repriced, currency: '$' },
    { type: 'agreed' },
    { step: 'ordering', selection: { ...selection, price: 699, currency: '$' } },
  ],
  [
    'another plan would end',
    ordering,
    { type: 'orderArrived', selection, price: 639, currentPlan },
    replacing,
  ],
  ['the other plan may end', replacing, { type: 'agreed' }, { step: 'ordering', selection: givingUp }],
  [
    'the end of the other plan has been agreed to',
    { step: 'ordering', selection: givingUp },
    { type: 'orderArrived', selection: givingUp, currentPlan },
    { step: 'paying', selection: givingUp },
  ],
  ['paid', paying, { type: 'sheetClosed', payment }, settling],
  ['paid although the page is gone', none, { type: 'sheetClosed', payment }, settling],
  ['the server does not sell the plan', ordering, { ...notOrdered, selection }, cancelled],
  ['the server is not heard', settling, { type: 'stillOpen' }, late],
  ['somebody does not want to wait', late, { type: 'tryNowPressed' }, settling],
  ['the server is heard at last', late, { type: 'planArrived' }, bought],
  [
    'the server knows of no such payment',
    settling,
    { type: 'notBought', reason: 'refused', message: 'Write to us' },
    { step: 'ended', reason: 'refused', message: 'Write to us' },
  ],
  ['an older payment goes before a new order', ordering, { type: 'olderPaymentFound', payment }, settling],
  [
    'the older one was over already',
    settling,
    { type: 'olderPaymentOver', payment, selection: otherSelection },
    { step: 'ordering', selection: otherSelection },
  ],
  ['the page is left before the payment', ordering, { type: 'pageLeft' }, none],
  ['the end has been seen', bought, { type: 'pageLeft' }, none],
  ['the buyer signs out', late, { type: 'givenUp', payment }, none],
])('moves to the right step: %s', (_case, before, event, after) =>
  expect(purchaseAfter(before, event)).toEqual(after),
);

test.each<[string, Purchase, PurchaseEvent]>([
  ['a second tap while somebody pays', paying, tapped],
  ['a tap while a payment is settled', late, tapped],
  ['the order of a purchase that was given up', none, { type: 'orderArrived', selection, price: 639 }],
  ['the order of the plan before', ordering, { type: 'orderArrived', selection: otherSelection, price: 639 }],
  ['the end of the plan before', paying, { ...notOrdered, selection: otherSelection }],
  ['a page that is left while somebody pays', paying, { type: 'pageLeft' }],
  ['a page that is left while a payment is settled', late, { type: 'pageLeft' }],
  ['an older payment while somebody pays', paying, { type: 'olderPaymentFound', payment }],
  ['the buyer of before, who has gone', ordering, { type: 'givenUp', payment }],
  [
    'the end of an older payment that took long',
    late,
    { type: 'olderPaymentOver', payment, selection: otherSelection },
  ],
  ['a second failure of the report', late, { type: 'stillOpen' }],
])('ignores %s', (_case, purchase, event) => expect(purchaseAfter(purchase, event)).toBe(purchase));
