import { expect, test } from 'vitest';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { isEntitled, resolvePlayability, type Account } from './playability';
import { isOfferDisabled, playButtonForm } from './playButtonForm';

const NOW = Date.parse('2026-03-10T12:00:00Z');
const HOUR = 60 * 60 * 1000;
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
  expiry: new Date(NOW + 240 * HOUR).toISOString(),
  providers: [zee],
  ...more,
});
const freePack = { plan_code: 'strimzo_one', price: 0 };

const account = (more: Partial<Account> = {}): Account => ({
  isLogin: !!more.plans,
  isGuestAccount: false,
  isPremiumUser: !!more.plans && more.plans[0].status !== 'cancelled',
  plans: [],
  catalogue: [onSale('free', 0, { free_plan: true }), onSale('a', 499), onSale('b', 299), onSale('c', 299)],
  ...more,
});

/** What the play block says once the partner has answered. */
function formFor(who: Account, what = title) {
  const playability = resolvePlayability(what, who, NOW);
  const needsSignIn = playability.needsSignIn ?? false;
  return playButtonForm({ ...playability, needsSignIn, isBegun: false, isOnPartnerOtts: true });
}

test.each([
  ['a visitor', account(), 'subscribe'],
  ['somebody signed in without a plan', account({ isLogin: true }), 'subscribe'],
  ['a plan that carries the service', account({ plans: [owned()] }), 'play'],
  ['a paid plan that does not', account({ plans: [owned({ providers: [other] })] }), 'upgrade'],
  ['a free pack that carries it', account({ plans: [owned(freePack)] }), 'play'],
  [
    'a free pack that does not',
    account({ plans: [owned({ ...freePack, providers: [other] })] }),
    'subscribe',
  ],
  ['a cancelled plan', account({ plans: [owned({ status: 'cancelled' })] }), 'upgrade'],
  ['a cancelled free pack', account({ plans: [owned({ ...freePack, status: 'cancelled' })] }), 'subscribe'],
  [
    'a free pack with days left that the user record does not know of',
    account({ isPremiumUser: false, plans: [owned(freePack)] }),
    'play',
  ],
  [
    'the same pack on its last day',
    account({
      isPremiumUser: false,
      plans: [owned({ ...freePack, expiry: new Date(NOW + 20 * HOUR).toISOString() })],
    }),
    'play',
  ],
  [
    'the same pack when it has expired',
    account({
      isPremiumUser: false,
      plans: [owned({ ...freePack, expiry: new Date(NOW - HOUR).toISOString() })],
    }),
    undefined,
  ],
  ['nobody, when no plan on sale carries the service', account({ catalogue: [] }), undefined],
])('%s', (_who, who, form) => expect(formFor(who)).toBe(form));

test('the cheapest plan on sale is offered, of two at one price the later one', () => {
  const { cheapestPlan, plansOnSale } = resolvePlayability(title, account(), NOW);
  expect(cheapestPlan?.plan_code).toBe('c');
  expect(plansOnSale).toHaveLength(3);
});

test.each([
  [349, false],
  [350, true],
  [351, false],
])('a plan at %i is not for sale here: %s', (price, isDisabled) =>
  expect(isOfferDisabled(onSale('a', price))).toBe(isDisabled),
);

test('a title that no plan brings has no play block, and leaves a subscriber what they are', () => {
  const elsewhere = { where_to_watch: [{ provider: other }] };
  expect(resolvePlayability(elsewhere, account({ plans: [owned()] }), NOW)).toMatchObject({
    plansOnSale: null,
    needsSignIn: null,
    isPremium: true,
  });
});

test('of two services that can play the title here, one in the plan does, or one that a plan on sale brings', () => {
  const both = {
    where_to_watch: [
      { provider: other, partner_title_id: 'o' },
      { provider: zee, partner_title_id: 'p' },
    ],
  };
  const subscriber = account({ plans: [owned()] });
  expect(resolvePlayability(both, subscriber, NOW)).toMatchObject({
    access: 'inPlan',
    offer: { provider: zee },
  });
  expect(formFor(account(), both)).toBe('subscribe');
  expect(formFor(account({ plans: [owned({ providers: [] })] }), both)).toBe('upgrade');
  expect(resolvePlayability(both, account({ catalogue: [] }), NOW).offer?.provider).toBe(other);
});

test('the stream is asked for in advance where it may be played, and for every guest account with a plan', () => {
  const without = [owned({ providers: [other] })];
  expect(isEntitled(account({ plans: [owned()] }), title)).toBe(true);
  expect(isEntitled(account({ plans: without }), title)).toBe(false);
  expect(isEntitled(account({ plans: without, isGuestAccount: true }), title)).toBe(true);
  expect(isEntitled(account({ plans: [owned({ status: 'cancelled' })], isGuestAccount: true }), title)).toBe(
    false,
  );
});
