import type { Page } from '@playwright/test';
import { news } from '../sample-server/catalogue/editorial.mjs';
import { planWithCode } from '../sample-server/catalogue/plans.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { subscriptionTo } from '../sample-server/content/plans.mjs';
import {
  releaseLateResponse,
  expect,
  SITE,
  startWithLink,
  test,
  type Override,
  type SampleServer,
} from './app';
import { button, heading, selectedTab, text } from './screen';
import { signIn } from './signIn';

// The user presses a button, a link opens another page, and only then does the answer arrive.

const FILM = 'strimzo://movie/film/teesri-ghanti';
const ARTICLE = SITE + news[0].permalink;

type Case = {
  what: string;
  /** the page and its parameters, as for `e2e/pages/OnePage.tsx` */
  page: string;
  hold: Override;
  press(page: Page, server: SampleServer): Promise<void>;
  /** What the user finds on return. */
  finds(page: Page): ReturnType<typeof text>;
};

const plan = subscriptionTo(planWithCode('strimzo_plus'));
const enterCode = async (page: Page, code: string) => {
  await page.getByLabel('Enter OTP').fill(code);
  await button(page, 'Verify OTP').click();
};
/** Presses twice before the page can show that it is busy. */
const pressTwice = (page: Page, name: string | RegExp) =>
  button(page, name).evaluate((key: HTMLElement) => {
    key.click();
    key.click();
  });

const CASES: Case[] = [
  {
    what: 'a slow "Logout"',
    page: 'Settings',
    hold: { path: 'sign-on/v3/logout' },
    async press(page) {
      await pressTwice(page, 'Logout');
      await button(page, 'OK').click();
    },
    finds: (page) => heading(page, 'Me'),
  },
  {
    what: 'a cancelled plan',
    page: `CancelSubscription&json=${encodeURIComponent(JSON.stringify({ plan }))}`,
    hold: { path: 'content/v4.1/web/plansubscribe/cancelsubscription' },
    async press(page) {
      await pressTwice(page, 'Cancel Membership');
      await button(page, 'Yes').click();
    },
    finds: (page) => selectedTab(page, 'Home'),
  },
  {
    what: 'a deleted account',
    page: 'DeleteAccountOtp&json={"fromDeleteAccount":true,"isMobile":true}',
    hold: { path: 'content/v4.1/mobile/deleteuser/verifyOtp', body: { success: true } },
    press: (page) => enterCode(page, '123456'),
    finds: (page) => selectedTab(page, 'Home'),
  },
  {
    what: 'the pages of "Delete Account"',
    page: 'EditProfile&platform=ios',
    hold: { path: 'content/v4.1/mobile/deleteuser/products' },
    async press(page) {
      await pressTwice(page, 'Delete Account');
      await button(page, 'Continue').click();
    },
    finds: (page) => page.getByRole('radio', { name: 'Others' }),
  },
  {
    what: 'languages that wait for what else was chosen',
    page: 'MyLanguages',
    hold: { path: 'content/v3/mobile/user/auth/data/*' },
    press: (page) => pressTwice(page, 'Done'),
    finds: (page) => selectedTab(page, 'Premium'),
  },
  {
    what: 'a late catalogue with the plan of a link',
    page: `SubscriptionPlanPage&seoUrl=strimzo://plans/strimzo_plus`,
    hold: { path: 'content/v2.1/web/subscriptionplans/getplans' },
    press: async () => {},
    finds: (page) => heading(page, 'Plus Pack'),
  },
  {
    what: 'the free pack',
    page: `SubscriptionPlanDetail&json=${encodeURIComponent(JSON.stringify({ item: planWithCode('strimzo_one') }))}`,
    hold: { path: 'content/v4.1/mobile/ott-trial' },
    press: (page) => button(page, /free/i).click(),
    finds: (page) => page.getByText('Your free trial pack is activated successfully!'),
  },
  {
    what: 'the payment of an iPhone',
    page: `SubscriptionPlanDetail&platform=ios&json=${encodeURIComponent(JSON.stringify({ item: planWithCode('strimzo_plus') }))}`,
    hold: { path: 'subscription/api/v2.1/web/plansubscribe/geoLocationCheck' },
    press: (page) => pressTwice(page, /^Subscribe.*799/),
    finds: (page) => page.getByRole('dialog', { name: 'App Store' }),
  },
  {
    what: 'a TV that is signed in',
    page: 'TVLogin',
    hold: { path: 'content/v3.1/mobile/device-token/verify' },
    async press(page) {
      await page.getByLabel('Character 1').click();
      await page.keyboard.type('7291');
      await pressTwice(page, 'Activate TV');
    },
    finds: (page) => text(page, 'Your TV is activated successfully!'),
  },
  {
    what: 'a number that is new',
    page: 'SignInOrRegister',
    hold: { path: 'sign-on/v4/mobile/home' },
    async press(page) {
      await page.getByPlaceholder('Enter Email or Mobile Number').fill('9876543210');
      await button(page, 'Continue').click();
    },
    finds: (page) => button(page, 'Verify OTP'),
  },
  {
    what: 'a sign-in by password',
    page: 'SSOSignIn&emailOrNumber=asha@example.in',
    hold: { path: 'sign-on/v3/email/login/viaPassword' },
    async press(page, server) {
      await server.control('PUT', 'accounts/asha@example.in', { name: 'Asha', password: 'Monsoon7!' });
      await page.getByPlaceholder('Enter password or OTP').fill('Monsoon7!');
      await button(page, 'Sign In').click();
    },
    finds: (page) => selectedTab(page, 'Premium'),
  },
];

test.describe('stays on the page that the user has moved on to, and continues when they return:', () => {
  test.use({ entry: 'e2e/pages/OnePage.tsx' });

  for (const { what, page: address, hold, press, finds } of CASES)
    test(what, async ({ page, server, device }) => {
      if (!address.includes('SignIn')) await signIn(page, server);
      const answer = await server.override({ ...hold, hold: true });
      await page.goto(`/?page=${address}`);
      await press(page, server);
      await server.waitForRequestTo(hold.path);
      await page.evaluate(() => window.openPage!('MoodScreen'));
      await expect(heading(page, 'All Moods')).toBeVisible();
      await releaseLateResponse(page, answer);
      await expect(heading(page, 'All Moods')).toBeVisible();
      await expect(page.getByRole('dialog')).toHaveCount(0);
      expect(await server.requests(hold.path)).toHaveLength(1);

      await device((phone) => phone.backKey.press());
      await expect(finds(page)).toBeVisible();
    });

  for (const name of ['FAQs', 'Share App'])
    test(`"${name}" is forgotten`, async ({ page, server, device }) => {
      const addresses = await server.override({ path: 'content/v2.1/mobile/footer', hold: true });
      await page.goto('/?page=Settings');
      await button(page, name).click();
      await server.waitForRequestTo('content/v2.1/mobile/footer');
      await page.evaluate(() => window.openPage!('MoodScreen'));
      await expect(heading(page, 'All Moods')).toBeVisible();
      await releaseLateResponse(page, addresses);
      expect(await device((phone) => [phone.inAppBrowser.opened, phone.shares])).toEqual([[], []]);
    });
});

const paymentSheet = (page: Page) => page.getByRole('dialog', { name: 'Strimzo', exact: true });
const ORDER = 'content/v4.1/web/plansubscribe/subscribeplan';

test('holds back the payment sheet until its page is in front, even right after a code', async ({
  page,
  server,
  device,
}) => {
  const order = await server.override({ path: ORDER, hold: true });
  const session = await server.override({ path: 'content/v3/mobile/user/auth/login', hold: true });
  const openFilm = async () => {
    await device((phone, link) => phone.links.open(link), FILM);
    await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  };
  const comeBack = () => device((phone) => phone.backKey.press());
  await startWithLink(page, 'strimzo://plans/strimzo_plus');
  await button(page, /^Subscribe.*799/).click();
  await page.getByPlaceholder('10 Digits Mobile No').fill('9800000042');
  await button(page, 'Proceed').click();
  await enterCode(page, (await server.waitForSms('SIGN_UP')).code);
  await server.waitForRequestTo('content/v3/mobile/user/auth/login');

  await openFilm();
  await releaseLateResponse(page, session);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  expect(await server.requests(ORDER)).toHaveLength(0);
  await comeBack();

  await server.waitForRequestTo(ORDER);
  await device((phone, link) => phone.links.open(link), ARTICLE);
  await releaseLateResponse(page, order);
  await expect(paymentSheet(page)).toHaveCount(0);
  // The article closes, and the film opens in its place.
  await openFilm();
  await expect(paymentSheet(page)).toHaveCount(0);
  await comeBack();
  await expect(paymentSheet(page)).toContainText('₹799.00');
});

test("shares a title once, and without its picture if that can't be loaded", async ({
  page,
  device,
  consoleErrors,
}) => {
  const [poster] = titles.find(({ name }) => name === 'Teesri Ghanti')!.posters;
  await startWithLink(page, FILM);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await page.route(`**${new URL(poster, 'http://sample').pathname}*`, (route) => route.abort());
  await pressTwice(page, 'Share');
  await expect(page.getByRole('dialog')).toContainText('Watch Teesri Ghanti');
  await button(page, 'Cancel').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await device((phone) => phone.shares)).toMatchObject([
    { url: '', message: expect.stringContaining('/movie/teesri-ghanti') },
  ]);
  consoleErrors.length = 0;
});
