import { expect, test } from 'vitest';
import {
  decideOutcome,
  getPlanTerms,
  type PurchaseOutcome,
  type ReportResult,
  type SheetStatus,
} from './purchaseOutcome';
import type { Payment } from './purchaseState';

const MINUTE = 60_000;
const NOW = 100 * MINUTE;

const OLD_TERM = { plan_code: 'plus', subscription_id: 's1', expiry: '2026', status: 'non_renewing' };
const NEW_TERM = { plan_code: 'plus', subscription_id: 's2', expiry: '2027', status: 'live' };
const REPLACED_PLAN = { ...NEW_TERM, status: 'cancelled' };
const OTHER_PLAN = { plan_code: 'max', subscription_id: 's3', expiry: '2027', status: 'live' };

const order: Payment = {
  ...{ id: 'o1', planCode: 'plus', planName: 'Plus', clientId: 'asha', reportTo: 'gateway' },
  ...{ openAt: NOW - MINUTE, termBefore: getPlanTerms([OLD_TERM, OTHER_PLAN]) },
};
const payment: Payment = { ...order, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const acceptedPayment: Payment = { ...payment, isAccepted: true };
const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };
const oldOrder: Payment = { ...order, openAt: NOW - 20 * MINUTE };
const oldAppStorePayment: Payment = { ...oldOrder, reportTo: 'appStore' };

const PLAN_WITH_OTHER_CODE = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const PLAN_WITH_OTHER_NAME = { ...PLAN_WITH_OTHER_CODE, name: 'Strimzo Plus, 12 months' };
const reportedRecently = { toldAt: NOW - 14 * MINUTE };
const reportedEarlier = { toldAt: NOW - 16 * MINUTE };

const paymentApprovedLate: Payment = { ...payment, alsoEnds: PLAN_WITH_OTHER_NAME };

const planChange: Payment = { ...payment, givesUp: OTHER_PLAN.plan_code };
const RENEWED_PLAN = { ...OTHER_PLAN, expiry: '2028' };

const PLANS_UNKNOWN = undefined;
const NO_PLANS: object[] = [];

test.each<
  [stored: string, SheetStatus, ReportResult, server: string, Payment, object[] | undefined, PurchaseOutcome]
>([
  ['an order', 'cancelled', undefined, 'has no plan', order, NO_PLANS, 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the old plan', order, [OLD_TERM], 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the plan', order, [NEW_TERM, OLD_TERM], 'bought'],
  ['an order', 'cancelled', undefined, 'is unreachable', order, PLANS_UNKNOWN, 'notPaid'],
  ['an order', 'failed', undefined, 'has no plan', order, NO_PLANS, 'notPaid'],
  ['an order', 'failed', undefined, 'has the plan', order, [NEW_TERM], 'bought'],
  ['an order', 'waiting', undefined, 'has no plan', order, NO_PLANS, 'waiting'],
  ['an order', 'waiting', undefined, 'is unreachable', order, PLANS_UNKNOWN, 'waiting'],
  ['an order', 'unknown', undefined, 'has no plan yet', order, NO_PLANS, 'open'],
  ['an order', 'unknown', undefined, 'has the plan', order, [NEW_TERM], 'bought'],
  [
    'an order',
    'unknown',
    undefined,
    'has replaced the plan since',
    order,
    [OTHER_PLAN, REPLACED_PLAN],
    'past',
  ],
  ['an old order', 'unknown', undefined, 'has no plan', oldOrder, NO_PLANS, 'notPaid'],
  ['an old order', 'unknown', undefined, 'is unreachable', oldOrder, PLANS_UNKNOWN, 'open'],
  [
    'an old App Store order',
    'unknown',
    undefined,
    'is unreachable',
    oldAppStorePayment,
    PLANS_UNKNOWN,
    'notPaid',
  ],
  ['a payment', 'paid', 'accepted', 'has the plan', payment, [NEW_TERM], 'bought'],
  ['a payment', 'paid', 'accepted', 'has extended the old plan', payment, [OLD_TERM], 'bought'],
  ['a payment', 'paid', 'accepted', 'has no plan yet', payment, NO_PLANS, 'open'],
  ['a payment', 'paid', 'accepted', 'is unreachable', payment, PLANS_UNKNOWN, 'open'],
  ['a payment', 'paid', 'refused', 'has the plan', payment, [NEW_TERM], 'bought'],
  [
    'a payment',
    'paid',
    'uncertain',
    'has no plan yet',
    { ...payment, ...reportedRecently },
    NO_PLANS,
    'open',
  ],
  [
    'a payment',
    'paid',
    'uncertain',
    'still has no plan',
    { ...payment, ...reportedEarlier },
    NO_PLANS,
    'refused',
  ],
  ['a payment', 'paid', 'uncertain', 'has the plan', payment, [NEW_TERM], 'bought'],
  [
    'a payment',
    'paid',
    'accepted',
    'has the plan under another name',
    payment,
    [OTHER_PLAN, PLAN_WITH_OTHER_NAME],
    'bought',
  ],
  ['a payment', 'paid', 'accepted', 'has only the old plans', payment, [OTHER_PLAN], 'open'],
  [
    'a plan change',
    'unknown',
    'accepted',
    'has renewed the old plan since',
    planChange,
    [RENEWED_PLAN],
    'open',
  ],
  [
    'a payment approved late',
    'unknown',
    'accepted',
    'has only a plan bought since',
    paymentApprovedLate,
    [PLAN_WITH_OTHER_NAME],
    'open',
  ],
  [
    'a payment',
    'paid',
    'accepted',
    'has only a free pack',
    payment,
    [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
    'open',
  ],
  ['a payment', 'paid', 'refused', 'has only another plan', payment, [PLAN_WITH_OTHER_NAME], 'refused'],
  [
    'an order',
    'unknown',
    undefined,
    'has the plan under another code',
    order,
    [PLAN_WITH_OTHER_CODE],
    'bought',
  ],
  ['a payment', 'paid', 'refused', 'has the old plan', payment, [OLD_TERM], 'refused'],
  ['a payment', 'paid', 'refused', 'is unreachable', payment, PLANS_UNKNOWN, 'open'],
  ['a payment', 'unknown', undefined, 'has the plan', payment, [NEW_TERM], 'bought'],
  ['a payment', 'unknown', undefined, 'has ended the plan since', payment, [REPLACED_PLAN], 'past'],
  ['a payment', 'unknown', undefined, 'has no plan yet', payment, NO_PLANS, 'open'],
  ['an accepted payment', 'unknown', 'refused', 'has no plan yet', acceptedPayment, NO_PLANS, 'open'],
  [
    'an old payment',
    'unknown',
    undefined,
    'has no plan',
    { ...payment, ...reportedYesterday },
    NO_PLANS,
    'refused',
  ],
  [
    'an old payment',
    'unknown',
    undefined,
    'has the plan',
    { ...payment, ...reportedYesterday },
    [NEW_TERM],
    'bought',
  ],
  [
    'an old payment',
    'unknown',
    undefined,
    'is unreachable',
    { ...payment, ...reportedYesterday },
    PLANS_UNKNOWN,
    'open',
  ],
  [
    'an old accepted payment',
    'unknown',
    'accepted',
    'has no plan',
    { ...acceptedPayment, ...reportedYesterday },
    NO_PLANS,
    'refused',
  ],
])(
  'decides the outcome of %s (sheet: %s, report: %s) when the server %s',
  (_stored, sheet, report, _server, storedPayment, plans, outcome) =>
    expect(decideOutcome({ payment: storedPayment, sheet, report, plans, now: NOW })).toBe(outcome),
);
