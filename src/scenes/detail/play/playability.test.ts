import { expect, test } from 'vitest';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { isEntitled, resolvePlayability, type Account } from './playability';
import { isOfferDisabled, getPlayOffer } from './playOffer';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 60 * 60 * 1000;
const PAST = new Date(NOW - HOUR).toISOString();
const zee = { _id: 'z', name: 'ZEE5' };
const other = { _id: 'o', name: 'ShortsTV' };
const title: TitleRecord = {
  content_type: 'movie',
  where_to_watch: [{ provider: { _id: 'l', name: 'Lumora' } }, { provider: zee, partner_title_id: 'p' }],
};

const onSale = (plan_code: string, price: number, more: SubscriptionPlan = {}): SubscriptionPlan => ({
  plan_code,
  plan_discount: { price_after_discount: price },
  providers: [{ ...zee, name: 'zee5' }],
  ...more,
});
const owned = (more: UserSubscription = {}): UserSubscription => ({
  plan_code: 'plus',
  status: 'live',
  price: 499,
  expiry: new Date(NOW + HOUR).toISOString(),
  providers: [zee],
  ...more,
});
const freePack = { plan_code: 'strimzo_one', price: 0 };

const account = (more: Partial<Account> = {}): Account => ({
  isGuestAccount: false,
  plans: [],
  catalogue: [onSale('free', 0, { free_plan: true }), onSale('a', 499), onSale('b', 299)],
  ...more,
});

/** Returns what the play block offers once the partner has answered. */
function formFor(who: Account, what = title) {
  const playability = resolvePlayability(what, who, NOW);
  const needsSignIn = playability.needsSignIn ?? false;
  return getPlayOffer({ ...playability, needsSignIn });
}

test.each([
  ['a visitor', account(), 'subscribe'],
  ['a plan that carries the service', account({ plans: [owned()] }), 'play'],
  ['the same plan, when its renewal is booked late', account({ plans: [owned({ expiry: PAST })] }), 'play'],
  [
    'a plan that does not renew, on its last day',
    account({ plans: [owned({ status: 'non_renewing' })] }),
    'play',
  ],
  [
    'the same plan when it has expired',
    account({ plans: [owned({ status: 'non_renewing', expiry: PAST })] }),
    'subscribe',
  ],
  ['a paid plan without the service', account({ plans: [owned({ providers: [other] })] }), 'upgrade'],
  ['a free pack that carries it', account({ plans: [owned(freePack)] }), 'play'],
  [
    'a free pack that does not',
    account({ plans: [owned({ ...freePack, providers: [other] })] }),
    'subscribe',
  ],
  ['a cancelled plan', account({ plans: [owned({ status: 'cancelled' })] }), 'subscribe'],
  ['nobody, when no plan on sale carries the service', account({ catalogue: [] }), undefined],
])('picks the play button for %s', (_who, who, form) => expect(formFor(who)).toBe(form));

test.each([
  [349, false],
  [350, true],
  [351, false],
])('disables a plan at %i: %s', (price, isDisabled) =>
  expect(isOfferDisabled(onSale('a', price))).toBe(isDisabled),
);

test("shows no play block for a title that plans can't play", () => {
  const elsewhere = { where_to_watch: [{ provider: other }] };
  expect(resolvePlayability(elsewhere, account({ plans: [owned()] }), NOW)).toMatchObject({
    plansToBuy: null,
    needsSignIn: null,
  });
});

test('prefetches the stream for users who may play it, and for guest accounts with a plan', () => {
  const without = [owned({ providers: [other] })];
  expect(isEntitled(account({ plans: [owned()] }), title)).toBe(true);
  expect(isEntitled(account({ plans: without }), title)).toBe(false);
  expect(isEntitled(account({ plans: without, isGuestAccount: true }), title)).toBe(true);
  expect(isEntitled(account({ plans: [owned({ status: 'cancelled' })], isGuestAccount: true }), title)).toBe(
    false,
  );
});
