import { expect, test } from 'vitest';
import {
  decideOutcome,
  termsOf,
  type PurchaseOutcome,
  type ReportResult,
  type SheetStatus,
} from './purchaseOutcome';
import type { Payment } from './purchaseState';

const MINUTE = 60_000;
const NOW = 100 * MINUTE;

const OLD_TERM = { plan_code: 'plus', subscription_id: 's1', expiry: '2026', status: 'non_renewing' };
const NEW_TERM = { plan_code: 'plus', subscription_id: 's2', expiry: '2027', status: 'live' };
const REPLACED = { ...NEW_TERM, status: 'cancelled' };
const OTHER = { plan_code: 'max', subscription_id: 's3', expiry: '2027', status: 'live' };

const order: Payment = {
  ...{ id: 'o1', planCode: 'plus', planName: 'Plus', clientId: 'asha', reportTo: 'gateway' },
  ...{ openAt: NOW - MINUTE, termBefore: termsOf([OLD_TERM, OTHER]) },
};
const paid: Payment = { ...order, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const accepted: Payment = { ...paid, isAccepted: true };
const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };
const oldOrder: Payment = { ...order, openAt: NOW - 20 * MINUTE };
const oldAppStorePayment: Payment = { ...oldOrder, reportTo: 'appStore' };

const RECODED = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const RENAMED = { ...RECODED, name: 'Strimzo Plus, 12 months' };
const reportedRecently = { toldAt: NOW - 14 * MINUTE };
const reportedEarlier = { toldAt: NOW - 16 * MINUTE };

const approvedLate: Payment = { ...paid, alsoEnds: RENAMED };

const planChange: Payment = { ...paid, givesUp: OTHER.plan_code };
const RENEWED = { ...OTHER, expiry: '2028' };

const UNKNOWN = undefined;
const NO_PLANS: object[] = [];

test.each<
  [stored: string, SheetStatus, ReportResult, server: string, Payment, object[] | undefined, PurchaseOutcome]
>([
  ['an order', 'cancelled', undefined, 'has no plan', order, NO_PLANS, 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the old plan', order, [OLD_TERM], 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the plan', order, [NEW_TERM, OLD_TERM], 'bought'],
  ['an order', 'cancelled', undefined, 'is unreachable', order, UNKNOWN, 'notPaid'],
  ['an order', 'failed', undefined, 'has no plan', order, NO_PLANS, 'notPaid'],
  ['an order', 'failed', undefined, 'has the plan', order, [NEW_TERM], 'bought'],
  ['an order', 'waiting', undefined, 'has no plan', order, NO_PLANS, 'waiting'],
  ['an order', 'waiting', undefined, 'is unreachable', order, UNKNOWN, 'waiting'],
  ['an order', 'unknown', undefined, 'has no plan yet', order, NO_PLANS, 'open'],
  ['an order', 'unknown', undefined, 'has the plan', order, [NEW_TERM], 'bought'],
  ['an order', 'unknown', undefined, 'has replaced the plan since', order, [OTHER, REPLACED], 'past'],
  ['an old order', 'unknown', undefined, 'has no plan', oldOrder, NO_PLANS, 'notPaid'],
  ['an old order', 'unknown', undefined, 'is unreachable', oldOrder, UNKNOWN, 'open'],
  ['an old App Store order', 'unknown', undefined, 'is unreachable', oldAppStorePayment, UNKNOWN, 'notPaid'],
  ['a payment', 'paid', 'accepted', 'has the plan', paid, [NEW_TERM], 'bought'],
  ['a payment', 'paid', 'accepted', 'has extended the old plan', paid, [OLD_TERM], 'bought'],
  ['a payment', 'paid', 'accepted', 'has no plan yet', paid, NO_PLANS, 'open'],
  ['a payment', 'paid', 'accepted', 'is unreachable', paid, UNKNOWN, 'open'],
  ['a payment', 'paid', 'refused', 'has the plan', paid, [NEW_TERM], 'bought'],
  ['a payment', 'paid', 'uncertain', 'has no plan yet', { ...paid, ...reportedRecently }, NO_PLANS, 'open'],
  [
    'a payment',
    'paid',
    'uncertain',
    'still has no plan',
    { ...paid, ...reportedEarlier },
    NO_PLANS,
    'refused',
  ],
  ['a payment', 'paid', 'uncertain', 'has the plan', paid, [NEW_TERM], 'bought'],
  ['a payment', 'paid', 'accepted', 'has the plan under another name', paid, [OTHER, RENAMED], 'bought'],
  ['a payment', 'paid', 'accepted', 'has only the old plans', paid, [OTHER], 'open'],
  ['a plan change', 'unknown', 'accepted', 'has renewed the old plan since', planChange, [RENEWED], 'open'],
  [
    'a payment approved late',
    'unknown',
    'accepted',
    'has only a plan bought since',
    approvedLate,
    [RENAMED],
    'open',
  ],
  [
    'a payment',
    'paid',
    'accepted',
    'has only a free pack',
    paid,
    [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
    'open',
  ],
  ['a payment', 'paid', 'refused', 'has only another plan', paid, [RENAMED], 'refused'],
  ['an order', 'unknown', undefined, 'has the plan under another code', order, [RECODED], 'bought'],
  ['a payment', 'paid', 'refused', 'has the old plan', paid, [OLD_TERM], 'refused'],
  ['a payment', 'paid', 'refused', 'is unreachable', paid, UNKNOWN, 'open'],
  ['a payment', 'unknown', undefined, 'has the plan', paid, [NEW_TERM], 'bought'],
  ['a payment', 'unknown', undefined, 'has ended the plan since', paid, [REPLACED], 'past'],
  ['a payment', 'unknown', undefined, 'has no plan yet', paid, NO_PLANS, 'open'],
  ['an accepted payment', 'unknown', 'refused', 'has no plan yet', accepted, NO_PLANS, 'open'],
  [
    'an old payment',
    'unknown',
    undefined,
    'has no plan',
    { ...paid, ...reportedYesterday },
    NO_PLANS,
    'refused',
  ],
  [
    'an old payment',
    'unknown',
    undefined,
    'has the plan',
    { ...paid, ...reportedYesterday },
    [NEW_TERM],
    'bought',
  ],
  [
    'an old payment',
    'unknown',
    undefined,
    'is unreachable',
    { ...paid, ...reportedYesterday },
    UNKNOWN,
    'open',
  ],
  [
    'an old accepted payment',
    'unknown',
    'accepted',
    'has no plan',
    { ...accepted, ...reportedYesterday },
    NO_PLANS,
    'refused',
  ],
])(
  'decides the outcome of %s (sheet: %s, report: %s) when the server %s',
  (_stored, sheet, report, _server, payment, plans, outcome) =>
    expect(decideOutcome({ payment, sheet, report, plans, now: NOW })).toBe(outcome),
);
