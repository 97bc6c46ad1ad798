import { expect, test } from 'vitest';
import { MINUTE } from '@/utils/dates';
import {
  decideOutcome,
  getPlanTerms,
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
  termBefore: getPlanTerms([OLD_TERM, OTHER_PLAN]),
};
const payment: Payment = { ...order, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const acceptedPayment: Payment = { ...payment, isAccepted: true };
const reportedYesterday = { toldAt: NOW - 25 * 60 * MINUTE };
const oldOrder: Payment = { ...order, openAt: NOW - 20 * MINUTE };
const oldAppStoreOrder: Payment = { ...oldOrder, reportTo: 'appStore' };

const PLAN_WITH_OTHER_CODE = { ...NEW_TERM, plan_code: 'plus_in', name: 'Plus' };
const PLAN_WITH_OTHER_NAME = { ...PLAN_WITH_OTHER_CODE, name: 'Strimzo Plus, 12 months' };
const reported14MinutesAgo = { toldAt: NOW - 14 * MINUTE };
const reported16MinutesAgo = { toldAt: NOW - 16 * MINUTE };

const paymentApprovedLate: Payment = { ...payment, alsoEnds: PLAN_WITH_OTHER_NAME };

const planChange: Payment = { ...payment, givesUp: OTHER_PLAN.plan_code };
const RENEWED_PLAN = { ...OTHER_PLAN, expiry: '2028' };

const PLANS_UNKNOWN = undefined;
const NO_PLANS: object[] = [];

test.each<
  [
    description: string,
    SheetStatus,
    NonNullable<ReportResult> | 'none',
    server: string,
    PurchaseOutcome,
    Payment,
    object[] | undefined,
  ]
>([
  ['an order', 'cancelled', 'none', 'has no plan', 'notPaid', order, NO_PLANS],
  ['an order', 'cancelled', 'none', 'has the old plan', 'notPaid', order, [OLD_TERM]],
  ['an order', 'cancelled', 'none', 'has the plan', 'bought', order, [NEW_TERM, OLD_TERM]],
  ['an order', 'cancelled', 'none', 'is unreachable', 'notPaid', order, PLANS_UNKNOWN],
  ['an order', 'failed', 'none', 'has no plan', 'notPaid', order, NO_PLANS],
  ['an order', 'failed', 'none', 'has the plan', 'bought', order, [NEW_TERM]],
  ['an order', 'awaitingApproval', 'none', 'has no plan', 'awaitingApproval', order, NO_PLANS],
  ['an order', 'awaitingApproval', 'none', 'is unreachable', 'awaitingApproval', order, PLANS_UNKNOWN],
  ['an order', 'unknown', 'none', 'has no plan yet', 'undecided', order, NO_PLANS],
  ['an order', 'unknown', 'none', 'has the plan', 'bought', order, [NEW_TERM]],
  ['an order', 'unknown', 'none', 'has replaced the plan since', 'past', order, [OTHER_PLAN, REPLACED_PLAN]],
  ['an old order', 'unknown', 'none', 'has no plan', 'notPaid', oldOrder, NO_PLANS],
  ['an old order', 'unknown', 'none', 'is unreachable', 'undecided', oldOrder, PLANS_UNKNOWN],
  ['an old App Store order', 'unknown', 'none', 'is unreachable', 'notPaid', oldAppStoreOrder, PLANS_UNKNOWN],
  ['a payment', 'paid', 'accepted', 'has the plan', 'bought', payment, [NEW_TERM]],
  ['a payment', 'paid', 'accepted', 'has extended the old plan', 'bought', payment, [OLD_TERM]],
  ['a payment', 'paid', 'accepted', 'has no plan yet', 'undecided', payment, NO_PLANS],
  ['a payment', 'paid', 'accepted', 'is unreachable', 'undecided', payment, PLANS_UNKNOWN],
  ['a payment', 'paid', 'refused', 'has the plan', 'bought', payment, [NEW_TERM]],
  [
    'a payment reported 14 minutes ago',
    'paid',
    'uncertain',
    'has no plan',
    'undecided',
    { ...payment, ...reported14MinutesAgo },
    NO_PLANS,
  ],
  [
    'a payment reported 16 minutes ago',
    'paid',
    'uncertain',
    'has no plan',
    'lost',
    { ...payment, ...reported16MinutesAgo },
    NO_PLANS,
  ],
  ['a payment', 'paid', 'uncertain', 'has the plan', 'bought', payment, [NEW_TERM]],
  [
    'a payment',
    'paid',
    'accepted',
    'has the plan under another name',
    'bought',
    payment,
    [OTHER_PLAN, PLAN_WITH_OTHER_NAME],
  ],
  ['a payment', 'paid', 'accepted', 'has only the old plans', 'undecided', payment, [OTHER_PLAN]],
  [
    'a plan change',
    'unknown',
    'accepted',
    'has renewed the old plan since',
    'undecided',
    planChange,
    [RENEWED_PLAN],
  ],
  [
    'a payment approved late',
    'unknown',
    'accepted',
    'has only a plan bought since',
    'undecided',
    paymentApprovedLate,
    [PLAN_WITH_OTHER_NAME],
  ],
  [
    'a payment',
    'paid',
    'accepted',
    'has only a free pack',
    'undecided',
    payment,
    [{ ...NEW_TERM, plan_code: 'strimzo_one' }],
  ],
  ['a payment', 'paid', 'refused', 'has only another plan', 'lost', payment, [PLAN_WITH_OTHER_NAME]],
  ['an order', 'unknown', 'none', 'has the plan under another code', 'bought', order, [PLAN_WITH_OTHER_CODE]],
  ['a payment', 'paid', 'refused', 'has the old plan', 'lost', payment, [OLD_TERM]],
  ['a payment', 'paid', 'refused', 'is unreachable', 'undecided', payment, PLANS_UNKNOWN],
  ['a payment', 'unknown', 'none', 'has the plan', 'bought', payment, [NEW_TERM]],
  ['a payment', 'unknown', 'none', 'has ended the plan since', 'past', payment, [REPLACED_PLAN]],
  ['a payment', 'unknown', 'none', 'has no plan yet', 'undecided', payment, NO_PLANS],
  ['an accepted payment', 'unknown', 'refused', 'has no plan yet', 'undecided', acceptedPayment, NO_PLANS],
  [
    'an old payment',
    'unknown',
    'none',
    'has no plan',
    'lost',
    { ...payment, ...reportedYesterday },
    NO_PLANS,
  ],
  [
    'an old payment',
    'unknown',
    'none',
    'has the plan',
    'bought',
    { ...payment, ...reportedYesterday },
    [NEW_TERM],
  ],
  [
    'an old payment',
    'unknown',
    'none',
    'is unreachable',
    'undecided',
    { ...payment, ...reportedYesterday },
    PLANS_UNKNOWN,
  ],
  [
    'an old accepted payment',
    'unknown',
    'accepted',
    'has no plan',
    'lost',
    { ...acceptedPayment, ...reportedYesterday },
    NO_PLANS,
  ],
])(
  'decides the outcome of %s (sheet: %s, report: %s) when the server %s: %s',
  (_case, sheet, reportResult, _server, outcome, pendingPayment, plans) => {
    const report = reportResult === 'none' ? undefined : reportResult;
    expect(decideOutcome({ payment: pendingPayment, sheet, report, plans, now: NOW })).toBe(outcome);
  },
);
