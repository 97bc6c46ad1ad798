import { expect, test } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import { MINUTE } from '@/utils/dates';
import {
  decideOutcome,
  joinTermKeys,
  type PurchaseOutcome,
  type ReportResult,
  type PaymentSheetStatus,
} from './purchaseOutcome';
import type { Payment } from './purchaseState';

const NOW = 100 * MINUTE;

const OLD_TERM = { plan_code: 'plus', subscription_id: 's1', expiry: '2026', status: 'non_renewing' };
const NEW_TERM = { plan_code: 'plus', subscription_id: 's2', expiry: '2027', status: 'live' };
const REPLACED_PLAN = { ...NEW_TERM, status: 'cancelled' };
const OTHER_PLAN = { plan_code: 'max', subscription_id: 's3', expiry: '2027', status: 'live' };

const paymentWithoutReceipt: Payment = {
  id: 'o1',
  planCode: 'plus',
  planName: 'Plus',
  clientId: 'asha',
  reportTo: 'gateway',
  openAt: NOW - MINUTE,
  termBefore: joinTermKeys([OLD_TERM, OTHER_PLAN]),
};
const payment: Payment = { ...paymentWithoutReceipt, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };

const PLAN_WITH_OTHER_CODE = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const PLAN_WITH_OTHER_NAME = { ...PLAN_WITH_OTHER_CODE, name: 'Strimzo Plus, 12 months' };

const UNREACHABLE = undefined;
type ServerPlans = UserSubscription[] | typeof UNREACHABLE;

test.each<[PurchaseOutcome, string, PaymentSheetStatus, ServerPlans]>([
  ['notPaid', 'the user cancels the payment', 'cancelled', []],
  [
    'notPaid',
    'the user cancels the payment, and the server only lists the old plan',
    'cancelled',
    [OLD_TERM],
  ],
  ['bought', 'the payment seems cancelled, but the server lists the plan', 'cancelled', [NEW_TERM, OLD_TERM]],
  ['notPaid', 'the user cancels the payment, even if the server is unreachable', 'cancelled', UNREACHABLE],
  ['notPaid', 'the payment fails', 'failed', []],
  ['bought', 'the payment seems to fail, but the server lists the plan', 'failed', [NEW_TERM]],
  ['awaitingApproval', 'the purchase needs approval', 'awaitingApproval', []],
  [
    'awaitingApproval',
    'the purchase needs approval, even if the server is unreachable',
    'awaitingApproval',
    UNREACHABLE,
  ],
])('a payment without a receipt is "%s" if %s', (outcome, _case, sheetStatus, plans) =>
  expect(decideOutcome({ payment: paymentWithoutReceipt, sheetStatus, plans, now: NOW })).toBe(outcome),
);

const oldPayment: Payment = { ...paymentWithoutReceipt, openAt: NOW - 20 * MINUTE };

test.each<[PurchaseOutcome, string, ServerPlans, Payment]>([
  ['undecided', 'the server lists no plans yet', [], paymentWithoutReceipt],
  ['bought', 'the server lists the plan', [NEW_TERM], paymentWithoutReceipt],
  ['bought', 'the server lists the plan under another code', [PLAN_WITH_OTHER_CODE], paymentWithoutReceipt],
  ['past', 'the server has replaced the plan since', [OTHER_PLAN, REPLACED_PLAN], paymentWithoutReceipt],
  ['notPaid', 'the server still lists no plans after 20 minutes', [], oldPayment],
  ['undecided', 'the server is unreachable after 20 minutes', UNREACHABLE, oldPayment],
  [
    'notPaid',
    "the App Store hasn't confirmed it after 20 minutes",
    UNREACHABLE,
    { ...oldPayment, reportTo: 'appStore' },
  ],
])(
  'without a receipt or a result from the payment sheet, a payment is "%s" if %s',
  (outcome, _case, plans, payment) =>
    expect(decideOutcome({ payment, sheetStatus: 'unknown', plans, now: NOW })).toBe(outcome),
);

const REPORTS = {
  'an accepted payment': 'accepted',
  'a refused payment': 'refused',
  'a payment with an uncertain refusal': 'uncertain',
  'a payment without a response': undefined,
} satisfies Record<string, ReportResult>;

const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };

test.each<[keyof typeof REPORTS, PurchaseOutcome, string, ServerPlans, Partial<Payment>?]>([
  ['an accepted payment', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['an accepted payment', 'bought', "it renews a plan whose expiry date hasn't changed yet", [OLD_TERM]],
  [
    'an accepted payment',
    'bought',
    'the server lists a new plan with another name',
    [OTHER_PLAN, PLAN_WITH_OTHER_NAME],
  ],
  ['an accepted payment', 'undecided', 'the server lists no plans yet', []],
  ['an accepted payment', 'undecided', 'the server is unreachable', UNREACHABLE],
  ['an accepted payment', 'undecided', 'the server only lists a different, older plan', [OTHER_PLAN]],
  [
    'an accepted payment',
    'undecided',
    'the server only lists a free pack',
    [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
  ],
  [
    'an accepted payment',
    'undecided',
    'the server has only renewed the plan that the user is replacing',
    [{ ...OTHER_PLAN, expiry: '2028' }],
    { givesUp: OTHER_PLAN.plan_code },
  ],
  [
    'an accepted payment',
    'undecided',
    'the server only lists a plan from another purchase',
    [PLAN_WITH_OTHER_NAME],
    { alsoEnds: PLAN_WITH_OTHER_NAME },
  ],
  ['a refused payment', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['a refused payment', 'lost', 'the server lists a new plan with another name', [PLAN_WITH_OTHER_NAME]],
  ['a refused payment', 'lost', 'the server only lists the old plan', [OLD_TERM]],
  ['a refused payment', 'undecided', 'the server is unreachable', UNREACHABLE],
  ['a refused payment', 'undecided', 'the server accepted it before', [], { isAccepted: true }],
  ['a payment with an uncertain refusal', 'bought', 'the server lists the plan', [NEW_TERM]],
  [
    'a payment with an uncertain refusal',
    'undecided',
    'the server lists no plans after 14 minutes',
    [],
    { toldAt: NOW - 14 * MINUTE },
  ],
  [
    'a payment with an uncertain refusal',
    'lost',
    'the server lists no plans after 16 minutes',
    [],
    { toldAt: NOW - 16 * MINUTE },
  ],
  ['a payment without a response', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['a payment without a response', 'past', 'the plan has ended since', [REPLACED_PLAN]],
  ['a payment without a response', 'undecided', 'the server lists no plans yet', []],
  ['a payment without a response', 'lost', 'the server lists no plans after a day', [], reportedYesterday],
  [
    'a payment without a response',
    'bought',
    'the server lists the plan after a day',
    [NEW_TERM],
    reportedYesterday,
  ],
  [
    'a payment without a response',
    'undecided',
    'the server is unreachable after a day',
    UNREACHABLE,
    reportedYesterday,
  ],
  [
    'an accepted payment',
    'lost',
    'the server lists no plans after a day',
    [],
    { ...reportedYesterday, isAccepted: true },
  ],
])('%s is "%s" if %s', (reportName, outcome, _case, plans, changes) => {
  const facts = { payment: { ...payment, ...changes }, reportResult: REPORTS[reportName], plans, now: NOW };
  // After the app has restarted, it no longer knows what the payment sheet reported.
  expect(decideOutcome({ ...facts, sheetStatus: 'paid' })).toBe(outcome);
  expect(decideOutcome({ ...facts, sheetStatus: 'unknown' })).toBe(outcome);
});
