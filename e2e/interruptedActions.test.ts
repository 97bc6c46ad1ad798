import type { Page } from '@playwright/test';
import { news } from '../sample-server/catalogue/editorial.mjs';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import {
  expect,
  pressBackKey,
  releaseLateResponse,
  SITE,
  startWithLink,
  test,
  type Override,
  type SampleServer,
} from './app';
import { ORDER_PATH, paymentSheet, PLANS_ON_SALE_PATH } from './plans';
import { button, heading, pressTwice, selectedTab, text } from './screen';
import { signIn } from './signIn';

// What happens if the user starts something, but another page opens before the server responds.

const FILM_APP_LINK = 'strimzo://movie/film/teesri-ghanti';
const ARTICLE_URL = SITE + news[0].permalink;

type Case = {
  /** Part of the test's title. */
  action: string;
  /** The page where the user starts, with its parameters in the format of `e2e/pages/PageOverTabs.tsx`. */
  query: string;
  /** The request that is still pending when the other page opens. */
  request: Override;
  start(page: Page, server: SampleServer): Promise<void>;
  /** An element that is visible after the user has come back. */
  result(page: Page): ReturnType<typeof text>;
};

const plan = createSubscription(findPlan('strimzo_plus'));
const verifyCode = async (page: Page, code: string) => {
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
};

const CASES: Case[] = [
  {
    action: 'signing out',
    query: 'Settings',
    request: { path: 'sign-on/v3/logout' },
    async start(page) {
      await pressTwice(page, 'Logout');
      await button(page, 'OK').click();
    },
    result: (page) => heading(page, 'Me'),
  },
  {
    action: 'cancelling a plan',
    query: `CancelSubscription&json=${encodeURIComponent(JSON.stringify({ plan }))}`,
    request: { path: 'content/v4.1/web/plansubscribe/cancelsubscription' },
    async start(page) {
      await pressTwice(page, 'Cancel Membership');
      await button(page, 'Yes').click();
    },
    result: (page) => selectedTab(page, 'Home'),
  },
  {
    action: 'deleting an account',
    query: 'DeleteAccountOtp&json={"fromDeleteAccount":true,"isMobile":true}',
    request: { path: 'content/v4.1/mobile/deleteuser/verifyOtp', body: { success: true } },
    start: (page) => verifyCode(page, '123456'),
    result: (page) => selectedTab(page, 'Home'),
  },
  {
    action: 'opening "Delete Account"',
    query: 'EditProfile&platform=ios',
    request: { path: 'content/v4.1/mobile/deleteuser/products' },
    async start(page) {
      await pressTwice(page, 'Delete Account');
      await button(page, 'Continue').click();
    },
    result: (page) => page.getByRole('radio', { name: 'Others' }),
  },
  {
    action: 'saving languages',
    query: 'MyLanguages',
    request: { path: 'content/v3/mobile/user/auth/data/*' },
    start: (page) => pressTwice(page, 'Done'),
    result: (page) => selectedTab(page, 'Premium'),
  },
  {
    action: 'opening a plan from a link',
    query: `SubscriptionPlanPage&seoUrl=strimzo://plans/strimzo_plus`,
    request: { path: PLANS_ON_SALE_PATH },
    start: async () => {},
    result: (page) => heading(page, 'Plus Pack'),
  },
  {
    action: 'activating the free pack',
    query: `SubscriptionPlanDetail&json=${encodeURIComponent(JSON.stringify({ item: findPlan('strimzo_one') }))}`,
    request: { path: 'content/v4.1/mobile/ott-trial' },
    start: (page) => button(page, /free/i).click(),
    result: (page) => page.getByText('Your free trial pack is activated successfully!'),
  },
  {
    action: 'paying on an iPhone',
    query: `SubscriptionPlanDetail&platform=ios&json=${encodeURIComponent(JSON.stringify({ item: findPlan('strimzo_plus') }))}`,
    request: { path: 'subscription/api/v2.1/web/plansubscribe/geoLocationCheck' },
    start: (page) => pressTwice(page, /^Subscribe.*799/),
    result: (page) => page.getByRole('dialog', { name: 'App Store' }),
  },
  {
    action: 'signing in on a TV',
    query: 'TVLogin',
    request: { path: 'content/v3.1/mobile/device-token/verify' },
    async start(page) {
      await page.getByLabel('Character 1').click();
      await page.keyboard.type('7291');
      await pressTwice(page, 'Activate TV');
    },
    result: (page) => text(page, 'Your TV is activated successfully!'),
  },
  {
    action: 'registering a new number',
    query: 'SignInOrRegister',
    request: { path: 'sign-on/v4/mobile/home' },
    async start(page) {
      await page.getByPlaceholder('Enter Email or Mobile Number').fill('9876543210');
      await button(page, 'Continue').click();
    },
    result: (page) => button(page, 'Verify OTP'),
  },
  {
    action: 'signing in with a password',
    query: 'SSOSignIn&emailOrNumber=asha@example.in',
    request: { path: 'sign-on/v3/email/login/viaPassword' },
    async start(page, server) {
      await server.control('PUT', 'accounts/asha@example.in', { name: 'Asha', password: 'Monsoon7!' });
      await page.getByPlaceholder('Enter password or OTP').fill('Monsoon7!');
      await button(page, 'Sign In').click();
    },
    result: (page) => selectedTab(page, 'Premium'),
  },
];

test.describe('if another page opens during a request', () => {
  test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

  for (const { action, query, request, start, result } of CASES)
    test(`${action} only shows its result when the user comes back`, async ({ page, server, device }) => {
      if (!query.includes('SignIn')) await signIn(page, server);
      const heldResponse = await server.override({ ...request, hold: true });
      await page.goto(`/?page=${query}`);
      await start(page, server);
      await server.waitForRequestTo(request.path);
      await page.evaluate(() => window.openPage!('MoodScreen'));
      await expect(heading(page, 'All Moods')).toBeVisible();
      await releaseLateResponse(page, heldResponse);
      await expect(heading(page, 'All Moods')).toBeVisible();
      await expect(page.getByRole('dialog')).toHaveCount(0);
      expect(await server.getRequests(request.path)).toHaveLength(1);

      await pressBackKey(device);
      await expect(result(page)).toBeVisible();
    });

  for (const name of ['FAQs', 'Share App'])
    test(`doesn't open "${name}" over the other page`, async ({ page, server, device }) => {
      const heldLinksResponse = await server.override({ path: 'content/v2.1/mobile/footer', hold: true });
      await page.goto('/?page=Settings');
      await button(page, name).click();
      await server.waitForRequestTo('content/v2.1/mobile/footer');
      await page.evaluate(() => window.openPage!('MoodScreen'));
      await expect(heading(page, 'All Moods')).toBeVisible();
      await releaseLateResponse(page, heldLinksResponse);
      expect(await device((phone) => [phone.inAppBrowser.opened, phone.shares])).toEqual([[], []]);
    });
});

test('opens the payment sheet only when the user returns to the plan', async ({ page, server, device }) => {
  const heldOrderResponse = await server.override({ path: ORDER_PATH, hold: true });
  const heldSessionResponse = await server.override({
    path: 'content/v3/mobile/user/auth/login',
    hold: true,
  });
  const openFilm = async () => {
    await device((phone, link) => phone.links.open(link), FILM_APP_LINK);
    await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  };
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, /^Subscribe.*799/).click();
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000042');
  await button(page, 'Proceed').click();
  await verifyCode(page, (await server.waitForCodeMessage('SIGN_UP')).code);
  await server.waitForRequestTo('content/v3/mobile/user/auth/login');

  await openFilm();
  await releaseLateResponse(page, heldSessionResponse);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  expect(await server.getRequests(ORDER_PATH)).toHaveLength(0);
  await pressBackKey(device);

  await server.waitForRequestTo(ORDER_PATH);
  await device((phone, link) => phone.links.open(link), ARTICLE_URL);
  await releaseLateResponse(page, heldOrderResponse);
  await expect(paymentSheet(page)).toHaveCount(0);
  // The article closes, and the film opens in its place.
  await openFilm();
  await expect(paymentSheet(page)).toHaveCount(0);
  await pressBackKey(device);
  await expect(paymentSheet(page)).toContainText('₹799.00');
});
