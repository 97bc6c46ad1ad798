import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test } from 'vitest';
import { SampleServer } from '../e2e/app';
import { USER_ID } from '../e2e/signIn';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';
import type { PaymentScenario } from './native/fakePayments';
import { signIn } from './signIn';

// Simulates the possible outcomes of a payment, and checks the messages, the user's plans and the number of payments.

let runningServer: Awaited<ReturnType<typeof startSampleServer>>;
let server: SampleServer;
let device: Device;
let app: App;

beforeAll(async () => {
  runningServer = await startSampleServer({ quiet: true });
  server = new SampleServer(runningServer.url);
});
afterAll(() => runningServer.close());

beforeEach(async () => {
  await server.control('POST', 'reset');
  device = new Device(inject('platform'), runningServer.url);
  signIn(device);
});
afterEach(() => app.end());

const isIPhone = inject('platform') === 'ios';
const PLUS = findPlan('strimzo_plus');
const PAYMENT_REPORT_PATH = `content/v4.1/web/plansubscribe/${isIPhone ? 'applepaysubscribe' : 'subscribeplancallback'}`;

const waitForMessage = (text: string | RegExp) =>
  waitFor(() => expect(app.getWindowTexts().join('\n')).toMatch(text));

async function startAppAndWait() {
  app = startApp(device);
  await app.waitForText('For You');
  await app.settle();
}

async function startPurchase(scenario: PaymentScenario) {
  device.payments.scenario = scenario;
  app.openPage('SubscriptionPlanDetail', { item: PLUS });
  await app.waitForText('Subscribe');
  await app.settle();
  app.tap('Subscribe');
}

async function fetchActivePlanNames(): Promise<string[]> {
  type Plan = { name: string; status: string };
  const { plans } = await server.control<{ plans: Plan[] }>('GET', `people/${USER_ID}`);
  return plans.filter(({ status }) => status === 'live').map(({ name }) => name);
}

const hasPendingPayment = () =>
  [...device.storage.keys()].some((key) => key.startsWith(`unreportedPayment_${USER_ID}`));

/** On Premium, the plan's name is a separate text element. */
const SUCCESS_MESSAGE = /You have successfully subscribed to\s+Plus Pack/;

const countAnnouncements = (message: string | RegExp) =>
  device.announcements.filter((announcement) => announcement.match(message)).length;

test.for<[outcome: string, scenario: PaymentScenario, message: string | RegExp, plans: string[]]>([
  ['successful', 'pays', SUCCESS_MESSAGE, ['Plus Pack']],
  ['cancelled', 'cancels', 'Payment cancelled. You haven’t been charged.', []],
  ['refused', 'is refused', isIPhone ? 'Failed to request purchase' : 'Your card was declined', []],
])('shows that a payment was %s', async ([_outcome, scenario, message, plans]) => {
  await startAppAndWait();
  await startPurchase(scenario);
  await waitForMessage(message);
  await app.settle();
  expect(countAnnouncements(message)).toBe(1);
  expect(await fetchActivePlanNames()).toEqual(plans);
  expect(device.payments.paidPlans).toHaveLength(plans.length);
  // The App Store may charge the user even after an error, so the app remembers whose payment it was.
  await waitFor(() => expect(hasPendingPayment()).toBe(isIPhone && scenario === 'is refused'));
});

test('shows the success message when a pending payment is approved', async () => {
  const pendingMessage = isIPhone ? 'Waiting for approval' : /^If you’ve paid for Plus Pack/m;
  await startAppAndWait();
  await startPurchase('pays elsewhere');
  await waitForMessage(pendingMessage);
  device.payments.approve();
  await waitForMessage(SUCCESS_MESSAGE);
  await app.settle();
  expect(countAnnouncements(pendingMessage)).toBe(1);
  expect(countAnnouncements(SUCCESS_MESSAGE)).toBe(1);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.payments.paidPlans).toHaveLength(1);
  await waitFor(() => expect(hasPendingPayment()).toBe(false));
});

async function restartApp() {
  await new Promise((resolve) => setTimeout(resolve, 500));
  app.end();
  await startAppAndWait();
}

test('sells a plan even if the app closed during an earlier attempt to pay', async () => {
  await startAppAndWait();
  await startPurchase('is interrupted');
  await waitFor(() => expect(device.payments.sheetCount).toBe(1));
  await restartApp();
  await startPurchase('pays');
  if (!isIPhone) {
    await waitForMessage('Have you paid?');
    app.tap('I Have Not Paid');
  }
  await waitForMessage(SUCCESS_MESSAGE);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.payments.paidPlans).toHaveLength(1);
});

test('activates a plan at the next launch if the user paid while the app was closed', async () => {
  await startAppAndWait();
  await startPurchase('pays after the app has closed');
  await waitFor(() => expect(device.payments.paidPlans).toHaveLength(1));
  await restartApp();
  await waitForMessage(SUCCESS_MESSAGE);
  // Premium's banner and the pop-up message have the same text, but screen readers should only read it once.
  expect(countAnnouncements(SUCCESS_MESSAGE)).toBe(1);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.payments.paidPlans).toHaveLength(1);
});

test('reports a payment at the next launch if the server was unavailable', async () => {
  await startAppAndWait();
  const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await startPurchase('pays');
  await waitForMessage('Your payment is safe');
  await waitForMessage(/help@strimzo\.example and quote payment/);
  expect(countAnnouncements(/^Your payment is safe\n.*help@strimzo\.example and quote payment/)).toBe(1);
  await outage.undo();
  await restartApp();
  await waitForMessage(SUCCESS_MESSAGE);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.payments.paidPlans).toHaveLength(1);
});

test('announces the result each time the user checks a payment', async () => {
  await startAppAndWait();
  await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await startPurchase('pays');
  await waitForMessage('Your payment is safe');
  await app.settle();
  app.tap('Check Again');
  await waitFor(() => expect(countAnnouncements(/^Your payment is safe/)).toBe(2));
  expect(device.announcements.at(-2)).toBe('Checking...');
});

test('shows the ID of a payment that the server refuses', async () => {
  await startAppAndWait();
  await server.override({
    path: PAYMENT_REPORT_PATH,
    status: 402,
    body: { message: 'No such payment' },
  });
  await startPurchase('pays');
  await waitForMessage(/^We couldn’t confirm payment \w+\..*help@strimzo\.example/m);
  expect(await fetchActivePlanNames()).toEqual([]);
});

test('shows no success message if the plan ended before its payment was reported', async () => {
  await startAppAndWait();
  const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await startPurchase('pays');
  await waitForMessage('Your payment is safe');
  app.end();
  const cancelledPlan = {
    plan_code: 'strimzo_plus',
    name: 'Plus Pack',
    subscription_id: 'sub_1',
    status: 'cancelled',
  };
  await server.control('PUT', `people/${USER_ID}`, { plans: [cancelledPlan] });
  await startAppAndWait();
  await waitFor(() => expect(hasPendingPayment()).toBe(false));
  expect(app.getWindowTexts().join()).not.toContain('successfully');
  await outage.undo();
  expect(device.payments.paidPlans).toHaveLength(1);
});
