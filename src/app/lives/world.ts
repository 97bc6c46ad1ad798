import { once } from 'node:events';
import { Agent, request, type IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';
import { vi } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import type { AppStorePurchase } from '@/platform/buying/appStorePurchase';
import type { Payment } from '@/platform/buying/payment';
import { plans as catalogue } from '../../../sample-server/catalogue/plans.mjs';
import { idFor } from '../../../sample-server/catalogue/random.mjs';
import { subscriptionTo } from '../../../sample-server/content/plans.mjs';
import { startSampleServer } from '../../../sample-server/server.mjs';
import { resetPhones, phone, startApp } from './phone';

// The world around the phones: the sample server with its faults, the payment gateway and the App Store.

vi.mock('@/platform/buying/payment', () => ({ payment: gateway }));
vi.mock('@/platform/buying/appStorePurchase', () => ({ appStorePurchase: appStore }));

/** Asha's account, and the guest account that the server creates when she buys on her iPhone without it. */
export const ASHA = 'asha';
const GUEST = idFor('guest', 'ios');
export const NUMBER = '9800000001';
export const EMAIL = 'asha@example.in';
export const PASSWORD = 'Monsoon7!';

export type Plan = UserSubscription & { owner: string };
/** A payment for a plan. The server gives the plan the same `id`. */
export type Charge = { id: string; plan: string; buyer: string; phone: string };

/** How a payment sheet can end, besides `pays`. */
export const PAYMENT_OUTCOMES = [
  'cancels',
  'asks a parent',
  'pays and the app ends',
  'pays elsewhere',
] as const;
export type PaymentOutcome = 'pays' | (typeof PAYMENT_OUTCOMES)[number];

const newWorld = () => ({
  /** The status with which payment requests currently fail, if any. */
  fault: undefined as 503 | 402 | undefined,
  /** There may have been a fault since the app started. */
  isTroubled: false,
  hasRefused: false,
  ending: 'pays' as PaymentOutcome,
  hasAppEnded: false,
  sheets: 0,
  charges: [] as Charge[],
  /** The Apple ID's only plan. Until its purchase is finished, the store returns that instead of selling another. */
  applePlan: undefined as (Charge & { isFinished: boolean }) | undefined,
  /** The sale covered by the receipt on her iPhone. */
  receiptSale: undefined as string | undefined,
  /** What the App Store refused to sell on top of that plan. */
  refusedSales: [] as string[],
  /** The purchase awaiting a parent's approval. */
  asked: undefined as { plan: string; buyer: string } | undefined,
  /** Payments that the banks haven't reported to the server yet. */
  unreportedPayments: [] as { buyer: string; receipt: object }[],
});
export let world = newWorld();

export async function resetWorld(variant: keyof typeof servers = 'default'): Promise<void> {
  world = newWorld();
  server = servers[variant];
  resetPhones();
  await control('POST', 'reset');
  for (const address of [`91${NUMBER}`, EMAIL])
    await control('PUT', `accounts/${address}`, { password: PASSWORD, clientId: ASHA });
}

// ---- The server

const servers = {
  default: await startSampleServer({ quiet: true }),
  alternative: await startSampleServer({ quiet: true, variant: 'alternative' }),
};
let server = servers.default;
const agent = new Agent({ keepAlive: true });

/** Much faster than happy-dom's `fetch`. */
async function fastFetch(address: string, { method, headers, body }: RequestInit): Promise<Response> {
  const asked = request(address, { agent, method, headers: Object.fromEntries(new Headers(headers)) });
  const [answer] = (await once(asked.end(body), 'response')) as [IncomingMessage];
  return new Response(await text(answer), {
    status: answer.statusCode,
    // The server's own date is today's, not that of the fake clock.
    headers: { ...(answer.headers as Record<string, string>), date: new Date().toUTCString() },
  });
}

const send = (method: string, path: string, body?: object, headers = {}) =>
  fastFetch(`${server.url}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });

const control = async (method: string, path: string, body?: object) =>
  JSON.parse((await (await send(method, `control/${path}`, body)).text()) || '{}');

export function restartApp(name = phone.name): Promise<void> {
  world.isTroubled = !!world.fault;
  return startApp(name, server.url, async (address, options = {}) => {
    if (/analytics|getConfig/.test(String(address))) return new Response('{}');
    if (world.fault && /subscribeplancallback|applepaysubscribe|upgradeplan/.test(String(address))) {
      world.hasRefused ||= world.fault === 402;
      return new Response('{}', { status: world.fault });
    }
    // Sales that Apple has ended since don't bring a plan.
    const { transaction_id: sale } = JSON.parse(String(options.body ?? '{}'));
    if (sale && `sub_apple_${sale}` !== world.applePlan?.id) return new Response('{}');
    return fastFetch(String(address), options);
  });
}

/** All of Asha's plans, from her account and as a guest. */
export async function fetchServerPlans(): Promise<Plan[]> {
  const plansOf = async (owner: string): Promise<Plan[]> =>
    (await control('GET', `people/${owner}`)).plans.map((plan: Plan) => ({ ...plan, owner }));
  return [...(await plansOf(ASHA)), ...(await plansOf(GUEST))];
}

/** Gives her account a plan from before she had the app. */
export const buyOnTheWeb = (name: string) =>
  control('PUT', `people/${ASHA}`, { plans: [subscriptionTo(planNamed(name))] });

async function changePlans(change: (plan: Plan) => Partial<Plan> | false | undefined): Promise<void> {
  const plans = (await fetchServerPlans()).map((plan) => ({ ...plan, ...change(plan) }));
  for (const person of [ASHA, GUEST])
    await control('PUT', `people/${person}`, { plans: plans.filter(({ owner }) => owner === person) });
}

// ---- Payment providers

export const planNamed = (name: string) => catalogue.find((plan) => plan.name === name)!;
const planWithCode = (code: string) => catalogue.find(({ plan_code }) => plan_code === code)!;
const priceOf = (code: string) => planWithCode(code).plan_discount.price_after_discount;
export const getCurrentBuyer = () => phone.app.currentClientId() || GUEST;

function charge(plan: string, payment: string, phone: string, buyer = getCurrentBuyer()): Charge {
  const paid = { id: `sub_${payment}`, plan: planWithCode(plan).name, buyer, phone };
  world.charges.push(paid);
  return paid;
}

function quitApp(): Promise<never> {
  world.hasAppEnded = true;
  return new Promise(() => {});
}

const gateway: Payment = {
  async checkout({ order_id, description = '' }) {
    const { ending } = world;
    world.sheets += 1;
    if (!ending.startsWith('pays')) return { status: 'cancelled', error: 'Payment cancelled' };
    const receipt = {
      razorpay_payment_id: `pay_${order_id}`,
      razorpay_order_id: order_id,
      razorpay_signature: `sample-signature-${order_id}`,
    };
    charge(planNamed(description).plan_code, receipt.razorpay_payment_id, 'android');
    if (ending === 'pays') return { status: 'paid', receipt };
    world.unreportedPayments.push({ buyer: getCurrentBuyer(), receipt });
    // Android closes the sheet when she returns from her bank's app through the app icon.
    return ending === 'pays elsewhere' ? { status: 'unknown', error: 'Payment cancelled' } : quitApp();
  },
};

export async function reportBankPayments(): Promise<void> {
  for (const { buyer, receipt } of world.unreportedPayments.splice(0)) {
    const tell = () =>
      send('POST', 'content/v4.1/web/plansubscribe/subscribeplancallback', receipt, { client_id: buyer });
    // The server may refuse a first report that comes too early.
    if (!(await tell()).ok) await tell();
  }
}

let notifyLatePayment = () => {};

/** Sells a plan, which ends the previous one. If both have the same buyer, the server learns that from the receipt. */
async function sell(plan: string, buyer = getCurrentBuyer()): Promise<void> {
  const before = world.applePlan;
  const sold = charge(plan, `apple_${world.charges.length}`, 'ios', buyer);
  world.applePlan = { ...sold, isFinished: false };
  // Approval isn't needed any more.
  if (world.asked?.plan === plan) world.asked = undefined;
  await changePlans(
    ({ subscription_id: id, owner }) => id === before?.id && owner !== buyer && { status: 'cancelled' },
  );
}

/** The payment behind a subscription ID. */
export const paymentIdOf = (id = '') => id.replace(/sub_(apple_)?/, '');
const isCurrentApplePlan = (plan: string) => world.applePlan?.plan === planWithCode(plan).name;
const costsMore = (plan: string) =>
  !world.applePlan || priceOf(plan) > priceOf(planNamed(world.applePlan.plan).plan_code);

const appStore: AppStorePurchase = {
  async buy(plan) {
    const { ending, applePlan } = world;
    if (isCurrentApplePlan(plan) && !applePlan!.isFinished)
      return { status: 'bought', transactionId: paymentIdOf(applePlan!.id) };
    world.sheets += 1;
    if (!costsMore(plan))
      world.refusedSales.push(`${planWithCode(plan).name}, to somebody with ${applePlan!.plan}`);
    if (!costsMore(plan) || ending === 'cancels') return { status: 'cancelled', error: 'Not sold' };
    if (ending === 'asks a parent') {
      world.asked = { plan, buyer: getCurrentBuyer() };
      return { status: 'waiting', error: 'Somebody else has to allow it' };
    }
    await sell(plan);
    if (ending === 'pays and the app ends') return quitApp();
    return { status: 'bought', transactionId: paymentIdOf(world.applePlan!.id) };
  },
  paidBefore: async (plan) =>
    isCurrentApplePlan(plan) && !world.applePlan!.isFinished ? paymentIdOf(world.applePlan!.id) : undefined,
  onLatePayment: (listener) => void (notifyLatePayment = listener),
  async receipt(sale, wantsNew) {
    // The receipt stays that of her first purchase until she enters her password for a newer one.
    if (wantsNew || !world.receiptSale) world.receiptSale = sale;
    const { plan } = world.charges.find(({ id }) => paymentIdOf(id) === world.receiptSale)!;
    return btoa(`${planNamed(plan).plan_code}:${world.receiptSale}`);
  },
  async finish(sale) {
    if (world.applePlan && paymentIdOf(world.applePlan.id) === sale) world.applePlan.isFinished = true;
  },
};

/** Charges made on the current phone, except for App Store plans that have ended. */
export const getChargesOnThisPhone = (): Charge[] =>
  world.charges.filter(
    ({ id, phone: where, buyer }) =>
      where === phone.name &&
      (where === 'android' || id === world.applePlan?.id) &&
      (buyer === getCurrentBuyer() || phone.app.isSignedIn()),
  );

/** The App Store plan, if the server knows of it. */
const findApplePlanOnServer = async () =>
  (await fetchServerPlans()).find(({ subscription_id: id }) => id === world.applePlan?.id);

export async function approveAsParent(): Promise<void> {
  const { asked } = world;
  world.asked = undefined;
  if (!asked || !costsMore(asked.plan)) return;
  // Of two sales unknown to the server, the first can delay the second by a day. That's too rare to fix.
  if (world.applePlan && !(await findApplePlanOnServer())) return;
  await sell(asked.plan, asked.buyer);
  notifyLatePayment();
}

export async function endApplePlan(how: 'paid back' | 'run out'): Promise<void> {
  const sold = await findApplePlanOnServer();
  if (!sold) return;
  world.applePlan = undefined;
  const yesterday = new Date(Date.now() - 24 * 60 * 60 * 1000).toISOString();
  const end = how === 'run out' ? { status: 'non_renewing', expiry: yesterday } : { status: 'cancelled' };
  await changePlans(({ subscription_id: id }) => id === sold.subscription_id && end);
}
