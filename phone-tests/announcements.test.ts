import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test } from 'vitest';
import { SampleServer } from '../e2e/app';
import { setUserPlan } from '../e2e/signIn';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';
import { signIn } from './signIn';

// Checks that screen readers announce changes that other users see on the screen. For payments, see purchase.test.ts.

const PLUS = findPlan('strimzo_plus');

let runningServer: Awaited<ReturnType<typeof startSampleServer>>;
let device: Device;
let app: App;

beforeAll(async () => void (runningServer = await startSampleServer({ quiet: true })));
afterAll(() => runningServer.close());

beforeEach(async () => {
  const server = new SampleServer(runningServer.url);
  await server.control('POST', 'reset');
  await setUserPlan(server, { plan: 'strimzo_plus' });
  device = new Device(inject('platform'), runningServer.url);
  device.isScreenReaderOn = true;
  signIn(device, { hasPlan: true });
  app = startApp(device);
  await app.waitForText('For You');
  await app.settle();
});
afterEach(() => app.end());

async function openPageAndWait(page: string, expectedText: string, params?: object) {
  app.openPage(page, params);
  await app.waitForText(expectedText);
  await app.settle();
}
const expectAnnouncements = (...messages: string[]) =>
  waitFor(() => expect(device.announcements).toEqual(messages));

test('announces an invalid coupon each time the user applies it', async () => {
  const message = 'This coupon code is not valid.';
  await openPageAndWait('ApplyCoupon', 'Apply', { plansData: PLUS });
  await app.type('Coupon code', 'SUNSHINE');
  app.tap('Apply');
  await expectAnnouncements(message);
  await app.settle();
  app.tap('Apply');
  await expectAnnouncements(message, message);
});

test('announces the cancellation of a plan', async () => {
  device.acceptsAlerts = true;
  await openPageAndWait('CancelSubscription', 'Cancel Membership', { plan: createSubscription(PLUS) });
  app.tap('Cancel Membership');
  await expectAnnouncements(
    'Cancelling your membership.\nThis can take a few seconds.',
    'Your membership has been cancelled. We hope to have you back soon.',
  );
});

async function openSearch() {
  app.tap('Search');
  await app.waitForText('This is trending');
}

test('announces search results after the user stops typing', async () => {
  await openSearch();
  // Screen reader users may take seconds to find the next key.
  for (const text of ['ra', 'raa', 'raat']) {
    await app.type('Search', text);
    await new Promise((resolve) => setTimeout(resolve, 2500));
  }
  expect(app.getTexts()).toContain('Raat Pali');
  expect(device.announcements).toEqual([]);
  await expectAnnouncements(expect.stringContaining('for "raat"'));
  // On an iPhone, this announcement waits until VoiceOver has finished reading.
  if (device.platform === 'ios')
    expect(device.calls).toContain('AccessibilityManager.announceForAccessibilityWithOptions');
});

test('announces the search results of each tab', async () => {
  await openSearch();
  await app.type('Search', 'raat');
  await expectAnnouncements(expect.stringContaining('for "raat"'));
  app.tap('Movies');
  await waitFor(() => expect(device.announcements).toHaveLength(2));
});

test('announces that the TV has been activated', async () => {
  await openPageAndWait('TVActivationScreen', 'Back to Home');
  await expectAnnouncements('Your TV is activated successfully!');
});

test('keeps the TV activation page open until the user leaves it', async () => {
  await openPageAndWait('TVActivationScreen', 'Back to Home');
  // Without a screen reader, the page would close after three seconds.
  await new Promise((resolve) => setTimeout(resolve, 4000));
  expect(app.getOpenPageNames().at(-1)).toBe('TVActivationScreen');
  app.tap('Back to Home');
  await waitFor(() => expect(app.getOpenPageNames()).toEqual(['MainStack']));
});
