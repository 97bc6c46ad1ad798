import { expect, test } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import { MINUTE } from '@/utils/dates';
import {
  decideOutcome,
  getTermKeys,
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
  termBefore: getTermKeys([OLD_TERM, OTHER_PLAN]),
};
const payment: Payment = { ...paymentWithoutReceipt, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };

const PLAN_WITH_OTHER_CODE = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const PLAN_WITH_OTHER_NAME = { ...PLAN_WITH_OTHER_CODE, name: 'Strimzo Plus, 12 months' };

const UNREACHABLE = undefined;
type ServerPlans = UserSubscription[] | typeof UNREACHABLE;

test.each<[PurchaseOutcome, string, PaymentSheetStatus, ServerPlans]>([
  ['notPaid', 'the user cancels', 'cancelled', []],
  ['notPaid', 'the user cancels, and the server only lists the old plan', 'cancelled', [OLD_TERM]],
  ['bought', 'the payment seems cancelled, but the server lists the plan', 'cancelled', [NEW_TERM, OLD_TERM]],
  ['notPaid', 'the user cancels, and the server is unreachable', 'cancelled', UNREACHABLE],
  ['notPaid', 'the payment fails', 'failed', []],
  ['bought', 'the payment seems to fail, but the server lists the plan', 'failed', [NEW_TERM]],
  ['awaitingApproval', 'the purchase needs approval', 'awaitingApproval', []],
  [
    'awaitingApproval',
    'the purchase needs approval, and the server is unreachable',
    'awaitingApproval',
    UNREACHABLE,
  ],
])('no receipt: "%s" if %s', (outcome, _case, sheetStatus, plans) =>
  expect(decideOutcome({ payment: paymentWithoutReceipt, sheetStatus, plans, now: NOW })).toBe(outcome),
);

const oldPayment: Payment = { ...paymentWithoutReceipt, openAt: NOW - 20 * MINUTE };

test.each<[PurchaseOutcome, string, ServerPlans, Payment]>([
  ['undecided', 'the server lists no plans yet', [], paymentWithoutReceipt],
  ['bought', 'the server lists the plan', [NEW_TERM], paymentWithoutReceipt],
  ['bought', 'the server lists the plan under another code', [PLAN_WITH_OTHER_CODE], paymentWithoutReceipt],
  ['planEnded', 'the plan has been replaced since', [OTHER_PLAN, REPLACED_PLAN], paymentWithoutReceipt],
  ['notPaid', 'the server still lists no plans after 20 minutes', [], oldPayment],
  ['undecided', 'the server is unreachable after 20 minutes', UNREACHABLE, oldPayment],
  [
    'notPaid',
    "the App Store hasn't confirmed the payment after 20 minutes",
    UNREACHABLE,
    { ...oldPayment, reportTo: 'appStore' },
  ],
])('no receipt or clear result: "%s" if %s', (outcome, _case, plans, payment) =>
  expect(decideOutcome({ payment, sheetStatus: 'unknown', plans, now: NOW })).toBe(outcome),
);

const REPORTS = {
  'receipt accepted': 'accepted',
  'receipt refused': 'refused',
  'uncertain refusal': 'uncertain',
  'no response': undefined,
} satisfies Record<string, ReportResult>;

const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };

test.each<[keyof typeof REPORTS, PurchaseOutcome, string, ServerPlans, Partial<Payment>?]>([
  ['receipt accepted', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['receipt accepted', 'bought', "the renewed plan's expiry date hasn't changed yet", [OLD_TERM]],
  [
    'receipt accepted',
    'bought',
    'the server lists a new plan with another name',
    [OTHER_PLAN, PLAN_WITH_OTHER_NAME],
  ],
  ['receipt accepted', 'undecided', 'the server lists no plans yet', []],
  ['receipt accepted', 'undecided', 'the server is unreachable', UNREACHABLE],
  ['receipt accepted', 'undecided', 'the server only lists a different, older plan', [OTHER_PLAN]],
  [
    'receipt accepted',
    'undecided',
    'the server only lists a free pack',
    [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
  ],
  [
    'receipt accepted',
    'undecided',
    'the server has only renewed the plan that the user is replacing',
    [{ ...OTHER_PLAN, expiry: '2028' }],
    { givesUp: OTHER_PLAN.plan_code },
  ],
  [
    'receipt accepted',
    'undecided',
    'the server only lists a plan from another purchase',
    [PLAN_WITH_OTHER_NAME],
    { alsoEnds: PLAN_WITH_OTHER_NAME },
  ],
  ['receipt refused', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['receipt refused', 'lost', 'the server lists a new plan with another name', [PLAN_WITH_OTHER_NAME]],
  ['receipt refused', 'lost', 'the server only lists the old plan', [OLD_TERM]],
  ['receipt refused', 'undecided', 'the server is unreachable', UNREACHABLE],
  ['receipt refused', 'undecided', 'the server accepted it before', [], { isAccepted: true }],
  ['uncertain refusal', 'bought', 'the server lists the plan', [NEW_TERM]],
  [
    'uncertain refusal',
    'undecided',
    'the server lists no plans after 14 minutes',
    [],
    { toldAt: NOW - 14 * MINUTE },
  ],
  [
    'uncertain refusal',
    'lost',
    'the server lists no plans after 16 minutes',
    [],
    { toldAt: NOW - 16 * MINUTE },
  ],
  ['no response', 'bought', 'the server lists the plan', [NEW_TERM]],
  ['no response', 'planEnded', 'the plan has ended since', [REPLACED_PLAN]],
  ['no response', 'undecided', 'the server lists no plans yet', []],
  ['no response', 'lost', 'the server lists no plans after a day', [], reportedYesterday],
  ['no response', 'bought', 'the server lists the plan after a day', [NEW_TERM], reportedYesterday],
  ['no response', 'undecided', 'the server is unreachable after a day', UNREACHABLE, reportedYesterday],
  [
    'receipt accepted',
    'lost',
    'the server lists no plans after a day',
    [],
    { ...reportedYesterday, isAccepted: true },
  ],
])('%s: "%s" if %s', (reportName, outcome, _case, plans, changes) => {
  const facts = { payment: { ...payment, ...changes }, reportResult: REPORTS[reportName], plans, now: NOW };
  // After the app has restarted, it no longer knows what the payment sheet reported.
  expect(decideOutcome({ ...facts, sheetStatus: 'paid' })).toBe(outcome);
  expect(decideOutcome({ ...facts, sheetStatus: 'unknown' })).toBe(outcome);
});
