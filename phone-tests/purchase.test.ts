import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test, vi } from 'vitest';
import { SampleServer } from '../e2e/app';
import { USER } from '../e2e/signIn';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, type App } from './app';
import { Device } from './native/device';
import type { PaymentScenario } from './native/fakePayments';
import { signIn } from './signIn';

// Every way in which a payment can end, and what the user then reads, owns and has paid.

let server: Awaited<ReturnType<typeof startSampleServer>>;
let sample: SampleServer;
let device: Device;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
  sample = new SampleServer(server.url);
});
afterAll(() => server.close());

beforeEach(async () => {
  await sample.control('POST', 'reset');
  device = new Device(inject('phone'), server.url);
  signIn(device);
});
afterEach(() => app.end());

const isIPhone = inject('phone') === 'ios';
const PLUS = findPlan('strimzo_plus');
const REPORT_PATH = `content/v4.1/web/plansubscribe/${isIPhone ? 'applepaysubscribe' : 'subscribeplancallback'}`;

const waitForText = (text: string | RegExp) =>
  vi.waitFor(() => expect(app.allTexts().join('\n')).toMatch(text), 60_000);

async function start() {
  app = startApp(device);
  await vi.waitFor(() => expect(app.texts()).toContain('For You'), 60_000);
  await app.settle();
}

async function subscribe(will: PaymentScenario) {
  device.money.will = will;
  app.openPage('SubscriptionPlanDetail', { item: PLUS });
  await vi.waitFor(() => expect(app.texts()).toContain('Subscribe'), 60_000);
  await app.settle();
  app.tap('Subscribe');
}

async function fetchActivePlanNames(): Promise<string[]> {
  type Plan = { name: string; status: string };
  const { plans } = await sample.control<{ plans: Plan[] }>('GET', `people/${USER}`);
  return plans.filter(({ status }) => status === 'live').map(({ name }) => name);
}

const hasSavedPayment = () =>
  [...device.storage.keys()].some((key) => key.startsWith(`unreportedPayment_${USER}`));

/** On Premium, the plan's name is a text of its own. */
const SUCCESS_MESSAGE = /You have successfully subscribed to\s+Plus Pack/;
const ONCE = 1;

/** How often the phone has announced the news. */
const countAnnouncements = (news: string | RegExp) =>
  device.announced.filter((said) => said.match(news)).length;

test.for<[PaymentScenario, news: string | RegExp, plans: string[], payments: number]>([
  ['pays', SUCCESS_MESSAGE, ['Plus Pack'], ONCE],
  ['cancels', 'Payment cancelled. You haven’t been charged.', [], 0],
  ['is refused', isIPhone ? 'Failed to request purchase' : 'Your card was declined', [], 0],
  [
    'pays elsewhere',
    isIPhone ? 'Waiting for approval' : /^If you’ve paid for Plus Pack/m,
    ['Plus Pack'],
    ONCE,
  ],
])(
  'a user who %s at the payment sheet is told so, and owns what they paid for',
  async ([will, news, plans, payments]) => {
    await start();
    await subscribe(will);
    await waitForText(news);
    if (will === 'pays elsewhere') {
      device.money.allow();
      await waitForText(SUCCESS_MESSAGE);
    }
    await app.settle();
    expect(countAnnouncements(news)).toBe(ONCE);
    if (will === 'pays elsewhere') expect(countAnnouncements(SUCCESS_MESSAGE)).toBe(ONCE);
    expect(await fetchActivePlanNames()).toEqual(plans);
    expect(device.money.taken).toHaveLength(payments);
    // The App Store may take the money after a failure, and the app must know whose it is. Busy phones save late.
    await vi.waitFor(() => expect(hasSavedPayment()).toBe(isIPhone && will === 'is refused'), 60_000);
  },
);

/** Restarts the app once this has happened. */
async function restartAfter(happened: () => unknown) {
  await vi.waitFor(async () => expect(await happened()).toBeTruthy(), 60_000);
  await new Promise((done) => setTimeout(done, 500));
  app.end();
  await start();
}

test('asks about a payment if the app closed under the sheet, unless it knows the outcome', async () => {
  await start();
  await subscribe('loses the app');
  await restartAfter(() => device.money.sheets);
  await subscribe('pays');
  if (!isIPhone) {
    await waitForText('Have you paid?');
    app.tap('I Have Not Paid');
  }
  await waitForText(SUCCESS_MESSAGE);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.money.taken).toHaveLength(ONCE);
});

test('the next start brings a plan that was paid for while the app was closed', async () => {
  await start();
  await subscribe('pays without the app');
  await restartAfter(() => device.money.taken.length);
  await waitForText(SUCCESS_MESSAGE);
  // Premium's banner and the message over the app say the same.
  expect(countAnnouncements(SUCCESS_MESSAGE)).toBe(ONCE);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.money.taken).toHaveLength(ONCE);
});

test('reports a payment at the next start if the app closed before it could', async () => {
  await start();
  const outage = await sample.override({ path: REPORT_PATH, status: 503 });
  await subscribe('pays');
  await waitForText('Your payment is safe');
  await waitForText(/help@strimzo\.example and quote payment/);
  expect(countAnnouncements(/^Your payment is safe\n.*help@strimzo\.example and quote payment/)).toBe(ONCE);
  await outage.undo();
  await restartAfter(() => true);
  await waitForText(SUCCESS_MESSAGE);
  expect(await fetchActivePlanNames()).toEqual(['Plus Pack']);
  expect(device.money.taken).toHaveLength(ONCE);
});

test('announces that it checks a payment again, and the result', async () => {
  await start();
  await sample.override({ path: REPORT_PATH, status: 503 });
  await subscribe('pays');
  await waitForText('Your payment is safe');
  await app.settle();
  app.tap('Check Again');
  await vi.waitFor(() => expect(countAnnouncements(/^Your payment is safe/)).toBe(2), 60_000);
  expect(device.announced.at(-2)).toBe('Checking...');
});

test('names a payment that the server refuses, and the address of support', async () => {
  await start();
  await sample.override({ path: REPORT_PATH, status: 402, body: { message: 'No such payment' } });
  await subscribe('pays');
  await waitForText(/^We couldn’t confirm payment \w+\..*help@strimzo\.example/m);
  expect(await fetchActivePlanNames()).toEqual([]);
});

test('shows no success message for a plan that ended before its payment was reported', async () => {
  await start();
  const outage = await sample.override({ path: REPORT_PATH, status: 503 });
  await subscribe('pays');
  await waitForText('Your payment is safe');
  app.end();
  const ended = {
    plan_code: 'strimzo_plus',
    name: 'Plus Pack',
    subscription_id: 'sub_1',
    status: 'cancelled',
  };
  await sample.control('PUT', `people/${USER}`, { plans: [ended] });
  await start();
  await vi.waitFor(() => expect(hasSavedPayment()).toBe(false), 60_000);
  expect(app.allTexts().join()).not.toContain('successfully');
  await outage.undo();
  expect(device.money.taken).toHaveLength(ONCE);
});
