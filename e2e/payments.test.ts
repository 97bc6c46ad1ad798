import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  expect,
  openHome,
  removeErrorsWithCode,
  RETRY_TIMEOUT,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import {
  APP_STORE_REPORT_PATH,
  signInAndOpenPlusPack,
  ORDER_PATH,
  PAYMENT_REPORT_PATH,
  paymentSheet,
  purchaseConfirmation,
  USER_PLANS_PATH,
} from './plans';
import { button, heading, openMePage, selectedTab, tab, text } from './screen';
import { GUEST_ID, setUserPlan, signIn, USER_ID } from './signIn';

// Payments that are interrupted, refused or confirmed late, and purchases by users who turn out to have a plan already.
// `phone-tests` covers payments in the Android and iOS versions of the app.

const PLUS_PACK_LINK = 'strimzo://plans/strimzo_plus';

const subscribeButton = (page: Page) => button(page, /^Subscribe/).filter({ visible: true });

test('reopens the payment sheet only after asking whether the user has paid', async ({ page, server }) => {
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(text(page, /^If you’ve paid for Plus Pack/)).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await subscribeButton(page).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
  await button(page, 'I Have Not Paid').click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await expect(purchaseConfirmation(page)).toBeVisible();
  expect(await server.getRequests(ORDER_PATH)).toHaveLength(2);
});

for (const [title, openNextPage, expectedPage] of [
  ['returns to the film when the payment is confirmed', async () => {}, 'Teesri Ghanti'],
  [
    "doesn't leave a service's page when the payment is confirmed",
    (page: Page) => button(page, 'ZEE5').click(),
    'ZEE5',
  ],
] as const)
  test(title, { tag: '@main' }, async ({ page, server }) => {
    await signIn(page, server);
    await startWithLink(page, 'movie/film/teesri-ghanti');
    await button(page, /^Subscribe to Watch/).click();
    await button(page, /Plus Pack/).click();
    await subscribeButton(page).click();
    await button(page, /^Switch to the bank’s app/).click();
    await expect(heading(page, 'Plus Pack')).toBeVisible();
    await openNextPage(page);
    await setUserPlan(server, { plan: 'strimzo_plus' });
    await expect(purchaseConfirmation(page)).toBeVisible();
    await expect(heading(page, expectedPage)).toBeVisible();
  });

test('asks whether the user has already paid if the app restarted during the payment', async ({
  page,
  server,
}) => {
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await startWithLink(page, PLUS_PACK_LINK);
  await subscribeButton(page).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);

  await server.clearRequests();
  await button(page, 'Check Again').click();
  await expect(text(page, 'Checking...')).toBeVisible();
  await button(page, 'Check Again').click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  expect(await server.getRequests(USER_PLANS_PATH)).toHaveLength(1);

  // The sheet opens without another tap on "Subscribe".
  await button(page, 'I Have Not Paid').click();
  await expect(paymentSheet(page)).toContainText('₹799.00');
});

for (const [plan, purchase] of [
  ['', 'a first plan'],
  ['strimzo_mini', 'an upgrade'],
])
  test(`still shows a pending payment for ${purchase} after a restart`, async ({ page, server }) => {
    await signIn(page, server, { plan });
    await startWithLink(page, plan ? 'strimzo://mysubscription/' : PLUS_PACK_LINK);
    if (plan) await button(page, 'Upgrade Now').first().click();
    await subscribeButton(page).click();
    if (plan) await button(page, 'Pay ₹799').click();
    await button(page, /^Switch to the bank’s app/).click();
    await expect(heading(page, 'Plus Pack')).toBeVisible();
    await page.goto('/');
    await openMePage(page);
    await button(page, 'My Subscription').click();
    // Exclude the banner with the same text, which disappears by itself.
    const paymentNote = text(page, /^If you’ve paid for Plus Pack/).and(page.locator(':not([role=alert])'));
    await expect(paymentNote).toBeVisible();
    await setUserPlan(server, { plan: 'strimzo_plus' });
    await expect(purchaseConfirmation(page)).toBeVisible();
    await expect(paymentNote).toHaveCount(0);
  });

for (const platform of ['android', 'ios'])
  test(`shows the ID of a payment until its plan is active (${platform})`, async ({ page, server }) => {
    await page.clock.install();
    await signInAndOpenPlusPack(page, server, `&platform=${platform}`);
    // The server accepts the payment, but activates no plan.
    await server.override({
      path: platform === 'ios' ? APP_STORE_REPORT_PATH : PAYMENT_REPORT_PATH,
      body: {},
    });
    const pay = () => button(page, platform === 'ios' ? 'Subscribe' : /^Pay with UPI/).click();
    await subscribeButton(page).click();
    await pay();
    await expect(text(page, 'Your payment is safe')).toBeVisible();
    await button(page, 'Keep Browsing').click();
    await openMePage(page);
    await button(page, 'My Subscription').click();
    const paymentNote = text(page, /Plus Pack.* write to help@strimzo.example and quote payment \w+\.$/);
    await expect(paymentNote).toHaveText(/^We are still confirming your payment/);

    await page.clock.fastForward('25:00:00');
    await expect(page.getByRole('alertdialog')).toContainText(/couldn’t confirm payment \w+\./);
    await button(page, 'OK').click();
    await expect(paymentNote).toHaveText(/^We haven’t been able to activate/);
    await page.goto(`/?platform=${platform}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(paymentNote).toHaveText(/^We haven’t been able to activate/);

    await startWithLink(page, PLUS_PACK_LINK, `&platform=${platform}`);
    await subscribeButton(page).click();
    if (platform === 'ios') {
      // The App Store returns the earlier purchase instead of charging again.
      await expect(text(page, /won’t be charged again.*and quote payment \w+\.$/)).toBeVisible();
      await button(page, 'Keep Browsing').click();
    } else {
      const prompt = page.getByRole('alertdialog', { name: 'Before you pay again' });
      await expect(prompt).toContainText(/Plus Pack.*help@strimzo.example and quote payment \w+\./);
      await button(page, 'Not Now').click();
      await expect(text(page, 'You haven’t been charged again.')).toBeVisible();
      await expect(heading(page, 'Plus Pack')).toBeVisible();
      await subscribeButton(page).click();
      await button(page, 'Continue').click();
      await button(page, 'Cancel').click();
    }

    await page.goto(`/?platform=${platform}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(paymentNote).toHaveCount(1);
    await setUserPlan(server, { plan: 'strimzo_plus' });
    await page.goto(`/?platform=${platform}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(text(page, /^Renews on/)).toBeVisible();
    await expect(paymentNote).toHaveCount(0);
  });

test("doesn't ask about a cancelled payment when the user tries to buy again", async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await page.clock.fastForward('01:00');
  // Cancelling must not wait for the server.
  const plansOutage = await server.override({ path: USER_PLANS_PATH, status: 503 });
  await button(page, 'Cancel').click();
  await expect(text(page, 'Payment cancelled. You haven’t been charged.')).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await plansOutage.undo();
  await startWithLink(page, PLUS_PACK_LINK);
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toContainText('₹799.00');
  removeErrorsWithCode(consoleErrors, '503');
});

test('keeps reporting a payment until the server accepts the report', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await signInAndOpenPlusPack(page, server);
  const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await subscribeButton(page).click();
  await button(page, /^Pay with UPI/).click();
  await expect(text(page, 'Your payment is safe')).toBeVisible();
  const waitForNextReport = async () => {
    await server.clearRequests();
    // On a busy machine, the app may not have started its timer yet.
    await expect(async () => {
      await page.clock.fastForward('01:01');
      expect(await server.getRequests(PAYMENT_REPORT_PATH)).not.toEqual([]);
    }).toPass();
  };
  for (let minute = 0; minute < 12; minute += 1) {
    await waitForNextReport();
    await expect.poll(() => server.getRequests(USER_PLANS_PATH)).not.toEqual([]);
  }
  await outage.undo();
  await waitForNextReport();
  await expect(purchaseConfirmation(page)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test('shows the ID of an unconfirmed order when the user tries to buy again', async ({ page, server }) => {
  await page.clock.install();
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await server.clearRequests();
  await page.clock.fastForward('16:00');
  await server.waitForRequestTo(USER_PLANS_PATH);
  await startWithLink(page, PLUS_PACK_LINK);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  await subscribeButton(page).click();
  await expect(text(page, /haven’t received a payment.*help@.* and quote order \w+\./)).toBeVisible();
  await button(page, 'I Have Not Paid').click();
  await expect(paymentSheet(page)).toBeVisible();
});

test(
  'returns to the open film after the user buys a plan from a push notification',
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    await signIn(page, server);
    const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
    // The app must return to this film, even though it's also free on YouTube.
    await startWithLink(page, 'movie/film/kaala-gulmohar');
    await expect(heading(page, 'Kaala Gulmohar')).toBeVisible();
    await device((phone) => phone.push.click('strimzo://plans/strimzo_sports/BARISH'));
    await expect(text(page, 'Stadium Pack includes Kaala Gulmohar.').last()).toBeVisible();
    await subscribeButton(page).click();
    await button(page, /^Pay with UPI/).click();
    await button(page, 'Keep Browsing').click();
    await expect(heading(page, 'Kaala Gulmohar')).toBeVisible();
    await outage.undo();
    await expect(purchaseConfirmation(page)).toBeVisible({ timeout: RETRY_TIMEOUT });
    await expect(button(page, /^Play/)).toBeVisible();
    removeErrorsWithCode(consoleErrors, '503');
  },
);

test("opens Premium after a purchase if the new plan doesn't include the open film", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await startWithLink(page, 'movie/film/valsad-local');
  await expect(heading(page, 'Valsad Local')).toBeVisible();
  await device((phone) => phone.push.click('strimzo://plans/strimzo_sports'));
  await expect(heading(page, 'Stadium Pack')).toBeVisible();
  await expect(text(page, /includes? Valsad Local/)).toHaveCount(0);
  await subscribeButton(page).click();
  await button(page, /^Pay with UPI/).click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  const banner = text(page, 'Sit back, relax and binge on');
  await expect(banner).toBeVisible();
  await tab(page, 'Home').click();
  await tab(page, 'Premium').click();
  await expect(banner).toHaveCount(0);
});

test(
  'skips the payment sheet if a coupon covers the whole price',
  { tag: '@main' },
  async ({ page, server }) => {
    await signIn(page, server);
    await startWithLink(page, `${PLUS_PACK_LINK}/TOHFA`);
    await expect(button(page, /^Subscribe ₹ ?0/)).toBeVisible();
    await expect(text(page, 'Renews until you cancel.')).toHaveCount(0);
    await subscribeButton(page).click();
    await expect(purchaseConfirmation(page)).toBeVisible();
    await expect(paymentSheet(page)).toHaveCount(0);
    await openHome(page);
    await expect(button(page, 'Plus Pack')).toBeVisible();
  },
);

test("doesn't ask whether the user paid if they cancel an App Store purchase offline", async ({
  page,
  server,
  device,
}) => {
  await signInAndOpenPlusPack(page, server, '&platform=ios');
  await subscribeButton(page).click();
  await expect(button(page, 'Ask a parent')).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await button(page, 'Cancel').click();
  await expect(text(page, 'Payment cancelled. You haven’t been charged.')).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
});

test(
  'activates a plan as soon as a parent approves the purchase',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signInAndOpenPlusPack(page, server, '&platform=ios');
    await subscribeButton(page).click();
    await button(page, 'Ask a parent').click();
    await expect(text(page, 'Waiting for approval')).toBeVisible();
    await button(page, 'Back to the Plan').click();
    await device((phone) => phone.appStore.approve());
    await expect(purchaseConfirmation(page)).toBeVisible();
  },
);

test('confirms a payment even if the user opens a push notification while paying', async ({
  page,
  server,
  device,
}) => {
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  // A push notification opens the same plan over the sheet.
  await device((phone, link) => phone.push.click(link), `${PLUS_PACK_LINK}/BARISH`);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await button(page, /^Pay with UPI/).click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
});

test('lets the user cancel a payment and buy another plan from a link', async ({ page, server, device }) => {
  await signInAndOpenPlusPack(page, server);
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await button(page, 'Cancel').click();
  await subscribeButton(page).click();
  await expect(paymentSheet(page)).toContainText('₹1,799.00');
});

test("shows the server's reason for refusing an order", async ({ page, server, consoleErrors }) => {
  await signInAndOpenPlusPack(page, server);
  await server.override({ path: ORDER_PATH, status: 400, body: { message: { text: 'Sold out' } }, times: 1 });
  await subscribeButton(page).click();
  await expect(text(page, 'Sold out')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '400');
});

test('asks before charging in another currency', async ({ page, server }) => {
  await signInAndOpenPlusPack(page, server);
  await server.override({
    path: ORDER_PATH,
    body: { data: { order_id: 'abroad', amount: 79900, currency: 'USD' } },
  });
  await subscribeButton(page).click();
  await expect(text(page, 'Plus Pack now costs $799. You haven’t been charged yet.')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
});

const PHONE_NUMBER = '9800000043';

/** Starts buying a plan for a title as a guest, and then signs in with the number of an existing account. */
async function startPurchaseAndSignIn(page: Page, server: SampleServer, path: string, platform: string) {
  await server.control('PUT', `accounts/91${PHONE_NUMBER}`, { clientId: USER_ID, name: 'Asha' });
  await startWithLink(page, path, `&platform=${platform}`);
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .first()
    .click();
  await subscribeButton(page).click();
  if (platform === 'ios') await button(page, 'Continue').click();
  await page.getByPlaceholder('10 Digits Mobile No').fill(PHONE_NUMBER);
  await page.getByLabel('Enter OTP').fill((await server.waitForCodeMessage()).code);
  await button(page, 'Verify OTP').click();
}

const liveMatch = matches[2];

for (const platform of ['android', 'ios'])
  test.describe(`when a guest signs in while buying a plan (${platform})`, () => {
    for (const [kind, path, name] of [
      ['film', 'movie/film/jugni-express', 'Jugni Express'],
      ['series', 'show/series/jai-puri', 'Jai Puri'],
      ['match', `sports/cricket/match/${liveMatch.strimzo_id}`, liveMatch.name],
    ])
      test(`doesn't charge them if their account's plan already includes the ${kind}`, async ({
        page,
        server,
      }) => {
        await setUserPlan(server, { plan: 'strimzo_max' });
        await startPurchaseAndSignIn(page, server, path, platform);
        await expect(text(page, `${name} is included in your Max Pack.`)).toBeVisible();
        await expect(heading(page, name)).toBeVisible();
        await expect(button(page, /^Play/)).toBeVisible();
        expect(await server.getRequests(ORDER_PATH)).toEqual([]);
      });

    for (const [planDescription, plan] of [
      ['the free pack', 'strimzo_one'],
      ['a plan without the film', 'strimzo_mini'],
    ])
      test(`continues the purchase if their account only has ${planDescription}`, async ({
        page,
        server,
      }) => {
        await setUserPlan(server, { plan });
        await startPurchaseAndSignIn(page, server, 'movie/film/jugni-express', platform);
        if (plan === 'strimzo_mini') {
          await expect(text(page, /^Stadium Pack replaces your Mini Pack/)).toBeVisible();
          await button(page, platform === 'ios' ? 'Continue' : 'Pay ₹999').click();
        }
        await button(page, platform === 'ios' ? 'Subscribe' : /^Pay with UPI/).click();
        await expect(heading(page, 'Jugni Express')).toBeVisible();
        await expect(button(page, /^Play/)).toBeVisible();
      });
  });

test('tells guests on an iPhone if they already have a plan that includes the film', async ({
  page,
  server,
}) => {
  await server.override({
    path: 'content/v2.1/mobile/user/quill-dummy-login',
    body: { data: { clientId: GUEST_ID } },
  });
  await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_ID);
  await startWithLink(page, 'movie/film/jugni-express', '&platform=ios');
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .first()
    .click();
  await subscribeButton(page).click();
  await button(page, 'Skip').click();
  await expect(text(page, 'You already have Max Pack.')).toBeVisible();
  await expect(heading(page, 'Jugni Express')).toBeVisible();
  await expect(button(page, /^Play/)).toBeVisible();
});
