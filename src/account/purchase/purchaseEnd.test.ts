import { expect, test } from 'vitest';
import { endOf, termsOf, type PurchaseEnd, type ReportAnswer, type SheetStatus } from './purchaseEnd';
import type { Payment } from './purchaseState';

const MINUTE = 60_000;
const NOW = 100 * MINUTE;

const BEFORE = { plan_code: 'plus', subscription_id: 's1', expiry: '2026', status: 'non_renewing' };
const NEW = { plan_code: 'plus', subscription_id: 's2', expiry: '2027', status: 'live' };
const REPLACED = { ...NEW, status: 'cancelled' };
const OTHER = { plan_code: 'max', subscription_id: 's3', expiry: '2027', status: 'live' };

const order: Payment = {
  ...{ id: 'o1', planCode: 'plus', planName: 'Plus', clientId: 'asha', reportTo: 'gateway' },
  ...{ openAt: NOW - MINUTE, termBefore: termsOf([BEFORE, OTHER]) },
};
const paid: Payment = { ...order, id: 'p1', receipt: { razorpay_payment_id: 'p1' } };
const accepted: Payment = { ...paid, isAccepted: true };
const toldYesterday = { toldAt: NOW - 25 * 60 * MINUTE };
const old: Payment = { ...order, openAt: NOW - 20 * MINUTE };
const oldAppStorePayment: Payment = { ...old, reportTo: 'appStore' };

const RECODED = { ...NEW, plan_code: 'plus_in', name: 'Plus' };
const RENAMED = { ...RECODED, name: 'Strimzo Plus, 12 months' };
const toldLately = { toldAt: NOW - 14 * MINUTE };
const toldBefore = { toldAt: NOW - 16 * MINUTE };

const allowed: Payment = { ...paid, alsoEnds: RENAMED };

const change: Payment = { ...paid, givesUp: OTHER.plan_code };
const RENEWED = { ...OTHER, expiry: '2028' };

const UNREACHED = undefined;
const NONE: object[] = [];

test.each<
  [kept: string, SheetStatus, ReportAnswer, server: string, Payment, object[] | undefined, PurchaseEnd]
>([
  ['an order', 'cancelled', undefined, 'has no plan', order, NONE, 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the plan of before', order, [BEFORE], 'notPaid'],
  ['an order', 'cancelled', undefined, 'has the plan', order, [NEW, BEFORE], 'bought'],
  ['an order', 'cancelled', undefined, 'cannot be asked', order, UNREACHED, 'notPaid'],
  ['an order', 'failed', undefined, 'has no plan', order, NONE, 'notPaid'],
  ['an order', 'failed', undefined, 'has the plan', order, [NEW], 'bought'],
  ['an order', 'waiting', undefined, 'has no plan', order, NONE, 'waiting'],
  ['an order', 'waiting', undefined, 'cannot be asked', order, UNREACHED, 'waiting'],
  ['an order', 'unknown', undefined, 'has no plan yet', order, NONE, 'open'],
  ['an order', 'unknown', undefined, 'has the plan', order, [NEW], 'bought'],
  ['an order', 'unknown', undefined, 'has replaced the plan since', order, [OTHER, REPLACED], 'past'],
  ['an old order', 'unknown', undefined, 'has no plan', old, NONE, 'notPaid'],
  ['an old order', 'unknown', undefined, 'cannot be asked', old, UNREACHED, 'open'],
  [
    'an old one of the App Store',
    'unknown',
    undefined,
    'cannot be asked',
    oldAppStorePayment,
    UNREACHED,
    'notPaid',
  ],
  ['a receipt', 'paid', 'accepted', 'has the plan', paid, [NEW], 'bought'],
  ['a receipt', 'paid', 'accepted', 'has lengthened the plan of before', paid, [BEFORE], 'bought'],
  ['a receipt', 'paid', 'accepted', 'has no plan yet', paid, NONE, 'open'],
  ['a receipt', 'paid', 'accepted', 'cannot be asked', paid, UNREACHED, 'open'],
  ['a receipt', 'paid', 'refused', 'has the plan', paid, [NEW], 'bought'],
  ['a receipt', 'paid', 'doubted', 'has no plan yet', { ...paid, ...toldLately }, NONE, 'open'],
  ['a receipt', 'paid', 'doubted', 'has still no plan', { ...paid, ...toldBefore }, NONE, 'refused'],
  ['a receipt', 'paid', 'doubted', 'has the plan', paid, [NEW], 'bought'],
  ['a receipt', 'paid', 'accepted', 'calls the plan otherwise', paid, [OTHER, RENAMED], 'bought'],
  ['a receipt', 'paid', 'accepted', 'has only the plans of before', paid, [OTHER], 'open'],
  ['a change', 'unknown', 'accepted', 'has renewed the old plan since', change, [RENEWED], 'open'],
  [
    'one that was allowed late',
    'unknown',
    'accepted',
    'has what was bought since',
    allowed,
    [RENAMED],
    'open',
  ],
  [
    'a receipt',
    'paid',
    'accepted',
    'has given a free pack',
    paid,
    [{ ...NEW, plan_code: 'strimzo_one' }],
    'open',
  ],
  ['a receipt', 'paid', 'refused', 'has sold something else', paid, [RENAMED], 'refused'],
  ['an order', 'unknown', undefined, 'has the plan under another code', order, [RECODED], 'bought'],
  ['a receipt', 'paid', 'refused', 'has the plan of before', paid, [BEFORE], 'refused'],
  ['a receipt', 'paid', 'refused', 'cannot be asked', paid, UNREACHED, 'open'],
  ['a receipt', 'unknown', undefined, 'has the plan', paid, [NEW], 'bought'],
  ['a receipt', 'unknown', undefined, 'has ended the plan since', paid, [REPLACED], 'past'],
  ['a receipt', 'unknown', undefined, 'has no plan yet', paid, NONE, 'open'],
  ['a receipt that was accepted', 'unknown', 'refused', 'has no plan yet', accepted, NONE, 'open'],
  ['an old receipt', 'unknown', undefined, 'has no plan', { ...paid, ...toldYesterday }, NONE, 'refused'],
  ['an old receipt', 'unknown', undefined, 'has the plan', { ...paid, ...toldYesterday }, [NEW], 'bought'],
  ['an old receipt', 'unknown', undefined, 'is away', { ...paid, ...toldYesterday }, UNREACHED, 'open'],
  ['an old one', 'unknown', 'accepted', 'has no plan', { ...accepted, ...toldYesterday }, NONE, 'refused'],
])(
  '%s is kept, the sheet says %s, the receipt is %s, and the server %s',
  (_kept, sheet, report, _server, payment, plans, end) =>
    expect(endOf({ payment, sheet, report, plans, now: NOW })).toBe(end),
);
