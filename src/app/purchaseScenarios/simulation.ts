import { once } from 'node:events';
import { Agent, request, type IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';
import { vi } from 'vitest';
import type { UserSubscription } from '@/constants/records';
import type { AppStore } from '@/platform/payment/appStorePurchase';
import type { PaymentGateway } from '@/platform/payment/paymentGateway';
import { DAY } from '@/utils/dates';
import { plans as plansOnSale } from '../../../sample-server/catalogue/plans.mjs';
import { createId } from '../../../sample-server/catalogue/random.mjs';
import { createSubscription } from '../../../sample-server/content/plans.mjs';
import { startSampleServer } from '../../../sample-server/server.mjs';
import { resetPhones, currentPhone, startApp } from './phone';

// Simulates what the phones talk to: the sample server with its faults, the payment gateway and the App Store.

vi.mock('@/platform/payment/paymentGateway', () => ({ paymentGateway: gateway }));
vi.mock('@/platform/payment/appStorePurchase', () => ({ appStorePurchase: appStore }));

/** The client IDs of the user's account, and of the guest account for purchases on the iPhone. */
export const ACCOUNT_ID = 'asha';
const GUEST_ID = createId('guest', 'ios');
export const MOBILE_NUMBER = '9800000001';
export const EMAIL = 'asha@example.in';
export const PASSWORD = 'Monsoon7!';

/** A user's plan on the server. `owner` is the client ID of the account or guest. */
export type Plan = UserSubscription & { owner: string };
/** A payment. `id` is also the `subscription_id` of the plan it pays for, and `buyer` is a client ID. */
export type Charge = { id: string; planName: string; buyer: string; platform: string };

/** How a purchase can end, besides `paid`. */
export const UNUSUAL_PAYMENT_OUTCOMES = [
  'cancelled',
  "needs a parent's approval",
  'paid, but the app quits',
  'paid in another app',
] as const;
export type PaymentOutcome = 'paid' | (typeof UNUSUAL_PAYMENT_OUTCOMES)[number];

const createSimulation = () => ({
  /** The status with which payment requests currently fail, if any. */
  paymentFault: undefined as 503 | 402 | undefined,
  /** Payment requests may have failed since the app started. */
  mayHaveFailedPayments: false,
  hasRefusedPayment: false,
  paymentOutcome: 'paid' as PaymentOutcome,
  hasAppQuit: false,
  openedSheetCount: 0,
  charges: [] as Charge[],
  /** The Apple ID's only plan. Until its purchase is finished, buying it again returns the same purchase. */
  applePlan: undefined as (Charge & { isFinished: boolean }) | undefined,
  /** The purchase covered by the receipt on the iPhone. */
  receiptTransactionId: undefined as string | undefined,
  /** What the App Store refused to sell on top of `applePlan`. */
  refusedSales: [] as string[],
  /** The purchase awaiting a parent's approval. */
  pendingApproval: undefined as { planCode: string; buyer: string } | undefined,
  /** Payments that the banks haven't reported to the server yet. */
  unreportedPayments: [] as { buyer: string; receipt: object }[],
});
export let simulation = createSimulation();

export async function resetSimulation(serverVariant: keyof typeof servers = 'default'): Promise<void> {
  simulation = createSimulation();
  server = servers[serverVariant];
  resetPhones();
  await sendControlRequest('POST', 'reset');
  for (const identifier of [`91${MOBILE_NUMBER}`, EMAIL])
    await sendControlRequest('PUT', `accounts/${identifier}`, { password: PASSWORD, clientId: ACCOUNT_ID });
}

// ---- The server

const servers = {
  default: await startSampleServer({ quiet: true }),
  alternative: await startSampleServer({ quiet: true, variant: 'alternative' }),
};
let server = servers.default;
const agent = new Agent({ keepAlive: true });

/** Sends requests much faster than happy-dom's `fetch`. */
async function fastFetch(url: string, { method, headers, body }: RequestInit): Promise<Response> {
  const clientRequest = request(url, { agent, method, headers: Object.fromEntries(new Headers(headers)) });
  const [response] = (await once(clientRequest.end(body), 'response')) as [IncomingMessage];
  return new Response(await text(response), {
    status: response.statusCode,
    // The server would send the real date, not that of the fake clock.
    headers: { ...(response.headers as Record<string, string>), date: new Date().toUTCString() },
  });
}

const sendToServer = (method: string, path: string, body?: object, headers = {}) =>
  fastFetch(`${server.url}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });

const sendControlRequest = async (method: string, path: string, body?: object) =>
  JSON.parse((await (await sendToServer(method, `control/${path}`, body)).text()) || '{}');

export function restartApp(platform = currentPhone.platform): Promise<void> {
  simulation.mayHaveFailedPayments = !!simulation.paymentFault;
  return startApp(platform, server.url, async (url, options = {}) => {
    if (/analytics|getConfig/.test(String(url))) return new Response('{}');
    if (simulation.paymentFault && /subscribeplancallback|applepaysubscribe|upgradeplan/.test(String(url))) {
      simulation.hasRefusedPayment ||= simulation.paymentFault === 402;
      return new Response('{}', { status: simulation.paymentFault });
    }
    // The server ignores receipts for purchases that Apple has since ended.
    const { transaction_id: transactionId } = JSON.parse(String(options.body ?? '{}'));
    if (transactionId && `sub_apple_${transactionId}` !== simulation.applePlan?.id) return new Response('{}');
    return fastFetch(String(url), options);
  });
}

export async function fetchServerPlans(): Promise<Plan[]> {
  const fetchPlansOwnedBy = async (owner: string): Promise<Plan[]> =>
    (await sendControlRequest('GET', `people/${owner}`)).plans.map((plan: Plan) => ({ ...plan, owner }));
  return [...(await fetchPlansOwnedBy(ACCOUNT_ID)), ...(await fetchPlansOwnedBy(GUEST_ID))];
}

/** Gives the account a plan that was bought on the website, before the user had the app. */
export const addWebPlan = (name: string) =>
  sendControlRequest('PUT', `people/${ACCOUNT_ID}`, { plans: [createSubscription(getPlanOnSale(name))] });

async function updatePlans(getChanges: (plan: Plan) => Partial<Plan> | false | undefined): Promise<void> {
  const plans = (await fetchServerPlans()).map((plan) => ({ ...plan, ...getChanges(plan) }));
  for (const clientId of [ACCOUNT_ID, GUEST_ID])
    await sendControlRequest('PUT', `people/${clientId}`, {
      plans: plans.filter(({ owner }) => owner === clientId),
    });
}

// ---- Payment providers

export const getPlanOnSale = (name: string) => plansOnSale.find((plan) => plan.name === name)!;
const getPlanOnSaleByCode = (code: string) => plansOnSale.find(({ plan_code }) => plan_code === code)!;
const getPrice = (code: string) => getPlanOnSaleByCode(code).plan_discount.price_after_discount;
export const getCurrentBuyerId = () => currentPhone.app.getCurrentClientId() || GUEST_ID;

function quitApp(): Promise<never> {
  simulation.hasAppQuit = true;
  return new Promise(() => {});
}

const gateway: PaymentGateway = {
  async checkout({ order_id, description = '' }) {
    const { paymentOutcome } = simulation;
    simulation.openedSheetCount += 1;
    if (!paymentOutcome.startsWith('paid')) return { status: 'cancelled', error: 'Payment cancelled' };
    const receipt = {
      razorpay_payment_id: `pay_${order_id}`,
      razorpay_order_id: order_id,
      razorpay_signature: `sample-signature-${order_id}`,
    };
    simulation.charges.push({
      id: `sub_${receipt.razorpay_payment_id}`,
      planName: description,
      buyer: getCurrentBuyerId(),
      platform: 'android',
    });
    if (paymentOutcome === 'paid') return { status: 'paid', receipt };
    simulation.unreportedPayments.push({ buyer: getCurrentBuyerId(), receipt });
    // Android closes the sheet if the user returns from the bank's app through the app icon.
    return paymentOutcome === 'paid in another app'
      ? { status: 'unknown', error: 'Payment cancelled' }
      : quitApp();
  },
};

export async function reportBankPayments(): Promise<void> {
  for (const { buyer, receipt } of simulation.unreportedPayments.splice(0)) {
    const report = () =>
      sendToServer('POST', 'content/v4.1/web/plansubscribe/subscribeplancallback', receipt, {
        client_id: buyer,
      });
    // The alternative server refuses the first report of a payment.
    if (!(await report()).ok) await report();
  }
}

let notifyLatePayment = () => {};

/**
 * Sells a plan, which ends the previous one. If both have the same buyer, the receipt tells the server that the
 * previous plan has ended.
 */
async function sellApplePlan(planCode: string, buyer = getCurrentBuyerId()): Promise<void> {
  const previousPlan = simulation.applePlan;
  const charge = {
    id: `sub_apple_${simulation.charges.length}`,
    planName: getPlanOnSaleByCode(planCode).name,
    buyer,
    platform: 'ios',
  };
  simulation.charges.push(charge);
  simulation.applePlan = { ...charge, isFinished: false };
  // The plan is sold, so a parent needn't approve it any more.
  if (simulation.pendingApproval?.planCode === planCode) simulation.pendingApproval = undefined;
  await updatePlans(
    ({ subscription_id: id, owner }) => id === previousPlan?.id && owner !== buyer && { status: 'cancelled' },
  );
}

export const getPaymentId = (subscriptionId = '') => subscriptionId.replace(/sub_(apple_)?/, '');
const isCurrentApplePlan = (planCode: string) =>
  simulation.applePlan?.planName === getPlanOnSaleByCode(planCode).name;
/** The App Store only sells plans that cost more than the current one. */
const canAppStoreSell = (planCode: string) =>
  !simulation.applePlan ||
  getPrice(planCode) > getPrice(getPlanOnSale(simulation.applePlan.planName).plan_code);

const appStore: AppStore = {
  async buy(planCode) {
    const { paymentOutcome, applePlan } = simulation;
    if (isCurrentApplePlan(planCode) && !applePlan!.isFinished)
      return { status: 'bought', transactionId: getPaymentId(applePlan!.id) };
    simulation.openedSheetCount += 1;
    if (!canAppStoreSell(planCode))
      simulation.refusedSales.push(`${getPlanOnSaleByCode(planCode).name}, on top of ${applePlan!.planName}`);
    if (!canAppStoreSell(planCode) || paymentOutcome === 'cancelled')
      return { status: 'cancelled', error: 'Not sold' };
    if (paymentOutcome === "needs a parent's approval") {
      simulation.pendingApproval = { planCode, buyer: getCurrentBuyerId() };
      return { status: 'awaitingApproval', error: 'Waiting for approval' };
    }
    await sellApplePlan(planCode);
    if (paymentOutcome === 'paid, but the app quits') return quitApp();
    return { status: 'bought', transactionId: getPaymentId(simulation.applePlan!.id) };
  },
  findUnfinishedPurchaseId: async (planCode) =>
    isCurrentApplePlan(planCode) && !simulation.applePlan!.isFinished
      ? getPaymentId(simulation.applePlan!.id)
      : undefined,
  onLatePayment: (listener) => void (notifyLatePayment = listener),
  async getReceipt(transactionId, { shouldRefresh = false } = {}) {
    // The receipt only covers the first purchase until the user enters their password to refresh it.
    if (shouldRefresh || !simulation.receiptTransactionId) simulation.receiptTransactionId = transactionId;
    const { planName } = simulation.charges.find(
      ({ id }) => getPaymentId(id) === simulation.receiptTransactionId,
    )!;
    return btoa(`${getPlanOnSale(planName).plan_code}:${simulation.receiptTransactionId}`);
  },
  async finish(transactionId) {
    if (simulation.applePlan && getPaymentId(simulation.applePlan.id) === transactionId)
      simulation.applePlan.isFinished = true;
  },
};

/**
 * Charges made on the current phone that the current user should have a plan for. Leaves out App Store plans that have
 * ended.
 */
export const getChargesNeedingPlan = (): Charge[] =>
  simulation.charges.filter(
    ({ id, platform, buyer }) =>
      platform === currentPhone.platform &&
      (platform === 'android' || id === simulation.applePlan?.id) &&
      (buyer === getCurrentBuyerId() || currentPhone.app.isSignedIn()),
  );

const findApplePlanOnServer = async () =>
  (await fetchServerPlans()).find(({ subscription_id: id }) => id === simulation.applePlan?.id);

export async function approveAsParent(): Promise<void> {
  const { pendingApproval } = simulation;
  simulation.pendingApproval = undefined;
  if (!pendingApproval || !canAppStoreSell(pendingApproval.planCode)) return;
  // Skip a case that is too rare to fix: if the server has recorded neither purchase, the first can delay the second by
  // a day.
  if (simulation.applePlan && !(await findApplePlanOnServer())) return;
  await sellApplePlan(pendingApproval.planCode, pendingApproval.buyer);
  notifyLatePayment();
}

export async function endApplePlan(reason: 'refunded' | 'expired'): Promise<void> {
  const serverPlan = await findApplePlanOnServer();
  if (!serverPlan) return;
  simulation.applePlan = undefined;
  const yesterday = new Date(Date.now() - DAY).toISOString();
  const changes =
    reason === 'expired' ? { status: 'non_renewing', expiry: yesterday } : { status: 'cancelled' };
  await updatePlans(({ subscription_id: id }) => id === serverPlan.subscription_id && changes);
}
