import { expect, test } from 'vitest';
import { MINUTE } from '@/utils/dates';
import {
  decideOutcome,
  joinTermKeys,
  type PurchaseOutcome,
  type ReportResult,
  type SheetStatus,
} from './purchaseOutcome';
import type { Payment } from './purchaseState';

const NOW = 100 * MINUTE;

const OLD_TERM = { plan_code: 'plus', subscription_id: 's1', expiry: '2026', status: 'non_renewing' };
const NEW_TERM = { plan_code: 'plus', subscription_id: 's2', expiry: '2027', status: 'live' };
const REPLACED_PLAN = { ...NEW_TERM, status: 'cancelled' };
const OTHER_PLAN = { plan_code: 'max', subscription_id: 's3', expiry: '2027', status: 'live' };

const order: Payment = {
  id: 'o1',
  planCode: 'plus',
  planName: 'Plus',
  clientId: 'asha',
  reportTo: 'gateway',
  openAt: NOW - MINUTE,
  termBefore: joinTermKeys([OLD_TERM, OTHER_PLAN]),
};
const payment: Payment = { ...order, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };

const PLAN_WITH_OTHER_CODE = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const PLAN_WITH_OTHER_NAME = { ...PLAN_WITH_OTHER_CODE, name: 'Strimzo Plus, 12 months' };

const SERVER_PLANS = {
  'is unreachable': undefined,
  'has no plan': [],
  'has the plan': [NEW_TERM],
  'has the plan beside the old one': [NEW_TERM, OLD_TERM],
  'has the plan under another code': [PLAN_WITH_OTHER_CODE],
  'has a new plan with another name': [PLAN_WITH_OTHER_NAME],
  'has only the plan from that purchase': [PLAN_WITH_OTHER_NAME],
  'has an old plan and a new one with another name': [OTHER_PLAN, PLAN_WITH_OTHER_NAME],
  'has only the old plan': [OLD_TERM],
  'has only another old plan': [OTHER_PLAN],
  'has only renewed the other plan': [{ ...OTHER_PLAN, expiry: '2028' }],
  'has only a free pack': [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
  'has ended the plan since': [REPLACED_PLAN],
  'has replaced the plan since': [OTHER_PLAN, REPLACED_PLAN],
};
type ServerState = keyof typeof SERVER_PLANS;

const oldOrder: Payment = { ...order, openAt: NOW - 20 * MINUTE };
const ORDERS = {
  'an order': order,
  'an old order': oldOrder,
  'an old App Store order': { ...oldOrder, reportTo: 'appStore' },
} satisfies Record<string, Payment>;

test.each<[keyof typeof ORDERS, SheetStatus, PurchaseOutcome, ServerState]>([
  ['an order', 'cancelled', 'notPaid', 'has no plan'],
  ['an order', 'cancelled', 'notPaid', 'has only the old plan'],
  ['an order', 'cancelled', 'bought', 'has the plan beside the old one'],
  ['an order', 'cancelled', 'notPaid', 'is unreachable'],
  ['an order', 'failed', 'notPaid', 'has no plan'],
  ['an order', 'failed', 'bought', 'has the plan'],
  ['an order', 'awaitingApproval', 'awaitingApproval', 'has no plan'],
  ['an order', 'awaitingApproval', 'awaitingApproval', 'is unreachable'],
  ['an order', 'unknown', 'undecided', 'has no plan'],
  ['an order', 'unknown', 'bought', 'has the plan'],
  ['an order', 'unknown', 'bought', 'has the plan under another code'],
  ['an order', 'unknown', 'past', 'has replaced the plan since'],
  ['an old order', 'unknown', 'notPaid', 'has no plan'],
  ['an old order', 'unknown', 'undecided', 'is unreachable'],
  ['an old App Store order', 'unknown', 'notPaid', 'is unreachable'],
])('%s with the sheet status "%s" is "%s" if the server %s', (name, sheet, outcome, server) =>
  expect(decideOutcome({ payment: ORDERS[name], sheet, plans: SERVER_PLANS[server], now: NOW })).toBe(
    outcome,
  ),
);

const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };
const PAYMENTS = {
  'a payment': payment,
  'a payment reported 14 minutes ago': { ...payment, toldAt: NOW - 14 * MINUTE },
  'a payment reported 16 minutes ago': { ...payment, toldAt: NOW - 16 * MINUTE },
  'a payment reported yesterday': { ...payment, ...reportedYesterday },
  'a payment accepted before': { ...payment, isAccepted: true },
  'a payment accepted yesterday': { ...payment, ...reportedYesterday, isAccepted: true },
  'a payment to replace another plan': { ...payment, givesUp: OTHER_PLAN.plan_code },
  'a payment approved after another purchase': { ...payment, alsoEnds: PLAN_WITH_OTHER_NAME },
} satisfies Record<string, Payment>;

test.each<[keyof typeof PAYMENTS, NonNullable<ReportResult> | 'unanswered', PurchaseOutcome, ServerState]>([
  ['a payment', 'accepted', 'bought', 'has the plan'],
  ['a payment', 'accepted', 'bought', 'has only the old plan'],
  ['a payment', 'accepted', 'bought', 'has an old plan and a new one with another name'],
  ['a payment', 'accepted', 'undecided', 'has no plan'],
  ['a payment', 'accepted', 'undecided', 'is unreachable'],
  ['a payment', 'accepted', 'undecided', 'has only another old plan'],
  ['a payment', 'accepted', 'undecided', 'has only a free pack'],
  ['a payment to replace another plan', 'accepted', 'undecided', 'has only renewed the other plan'],
  [
    'a payment approved after another purchase',
    'accepted',
    'undecided',
    'has only the plan from that purchase',
  ],
  ['a payment', 'refused', 'bought', 'has the plan'],
  ['a payment', 'refused', 'lost', 'has a new plan with another name'],
  ['a payment', 'refused', 'lost', 'has only the old plan'],
  ['a payment', 'refused', 'undecided', 'is unreachable'],
  ['a payment accepted before', 'refused', 'undecided', 'has no plan'],
  ['a payment', 'uncertain', 'bought', 'has the plan'],
  ['a payment reported 14 minutes ago', 'uncertain', 'undecided', 'has no plan'],
  ['a payment reported 16 minutes ago', 'uncertain', 'lost', 'has no plan'],
  ['a payment', 'unanswered', 'bought', 'has the plan'],
  ['a payment', 'unanswered', 'past', 'has ended the plan since'],
  ['a payment', 'unanswered', 'undecided', 'has no plan'],
  ['a payment reported yesterday', 'unanswered', 'lost', 'has no plan'],
  ['a payment reported yesterday', 'unanswered', 'bought', 'has the plan'],
  ['a payment reported yesterday', 'unanswered', 'undecided', 'is unreachable'],
  ['a payment accepted yesterday', 'accepted', 'lost', 'has no plan'],
])('%s whose latest report was %s is "%s" if the server %s', (name, reportResult, outcome, server) => {
  const report = reportResult === 'unanswered' ? undefined : reportResult;
  const facts = { payment: PAYMENTS[name], report, plans: SERVER_PLANS[server], now: NOW };
  // After the app has restarted, it no longer knows what the payment sheet reported.
  expect(decideOutcome({ ...facts, sheet: 'paid' })).toBe(outcome);
  expect(decideOutcome({ ...facts, sheet: 'unknown' })).toBe(outcome);
});
