import type { Page } from '@playwright/test';
import { matches } from '../sample-server/catalogue/sports.mjs';
import {
  expect,
  removeErrorsWithStatus,
  openHome,
  RETRY_TIMEOUT,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { purchaseConfirmation, openPlusPack, ORDER, PAYMENT_REPORT, paymentSheet } from './plans';
import { button, heading, openMePage, selectedTab, tab, text } from './screen';
import { GUEST_BUYER, setUserPlan, signIn, USER } from './signIn';

// Who can pay, and what users read if a payment doesn't end as it should. phone-tests covers payments on phones.

const APPLE_REPORT = 'content/v4.1/web/plansubscribe/applepaysubscribe';
const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const PLUS = 'strimzo://plans/strimzo_plus';

const subscribe = (page: Page) => button(page, /^Subscribe/).filter({ visible: true });

test('asks users who returned from their bank by the app icon before they pay again', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(text(page, /^If you’ve paid for Plus Pack/)).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await subscribe(page).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
  await button(page, 'I Have Not Paid').click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await expect(purchaseConfirmation(page)).toBeVisible();
  expect(await server.requests(ORDER)).toHaveLength(2);
});

for (const [where, look, comesTo] of [
  ['at the plan, comes to the film', async () => {}, 'Teesri Ghanti'],
  ['at one of its services, stays there', (page: Page) => button(page, 'ZEE5').click(), 'ZEE5'],
] as const)
  test(
    `a user who has paid for a film, and learns of it ${where}`,
    { tag: '@main' },
    async ({ page, server }) => {
      await signIn(page, server);
      await startWithLink(page, 'movie/film/teesri-ghanti');
      await button(page, /^Subscribe to Watch/).click();
      await button(page, /Plus Pack/).click();
      await subscribe(page).click();
      await button(page, /^Switch to the bank’s app/).click();
      await expect(heading(page, 'Plus Pack')).toBeVisible();
      await look(page);
      await setUserPlan(server, { plan: 'strimzo_plus' });
      await expect(purchaseConfirmation(page)).toBeVisible();
      await expect(heading(page, comesTo)).toBeVisible();
    },
  );

test('asks about a payment that a restart interrupted before selling the plan again', async ({
  page,
  server,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await startWithLink(page, PLUS);
  await subscribe(page).click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);

  await server.clearRequests();
  await button(page, 'Check Again').click();
  await expect(text(page, 'Checking...')).toBeVisible();
  await button(page, 'Check Again').click();
  await expect(text(page, 'Have you paid?')).toBeVisible();
  expect(await server.requests(USER_PLANS)).toHaveLength(1);

  // The sheet opens without another press on "Subscribe".
  await button(page, 'I Have Not Paid').click();
  await expect(paymentSheet(page)).toContainText('₹799.00');
});

for (const [plan, who] of [
  ['', 'somebody who has no plan yet'],
  ['strimzo_mini', 'the owner of a smaller plan'],
])
  test(`"My Subscription" shows ${who} a pending payment until it is settled, even after a restart`, async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan });
    await startWithLink(page, plan ? 'strimzo://mysubscription/' : PLUS);
    if (plan) await button(page, 'Upgrade Now').first().click();
    await subscribe(page).click();
    if (plan) await button(page, 'Pay ₹799').click();
    await button(page, /^Switch to the bank’s app/).click();
    await expect(heading(page, 'Plus Pack')).toBeVisible();
    await page.goto('/');
    await openMePage(page);
    await button(page, 'My Subscription').click();
    // Excludes the banner with the same text, which disappears.
    const news = text(page, /^If you’ve paid for Plus Pack/).and(page.locator(':not([role=alert])'));
    await expect(news).toBeVisible();
    await setUserPlan(server, { plan: 'strimzo_plus' });
    await expect(purchaseConfirmation(page)).toBeVisible();
    await expect(news).toHaveCount(0);
  });

for (const phone of ['android', 'ios'])
  test(`shows the number of a payment on ${phone} until its plan has been activated`, async ({
    page,
    server,
  }) => {
    await page.clock.install();
    await openPlusPack(page, server, `&platform=${phone}`);
    // The server accepts the payment, but activates no plan.
    await server.override({ path: phone === 'ios' ? APPLE_REPORT : PAYMENT_REPORT, body: {} });
    const pay = () => button(page, phone === 'ios' ? 'Subscribe' : /^Pay with UPI/).click();
    await subscribe(page).click();
    await pay();
    await expect(text(page, 'Your payment is safe')).toBeVisible();
    await button(page, 'Keep Browsing').click();
    await openMePage(page);
    await button(page, 'My Subscription').click();
    const ofPlus = text(page, /Plus Pack.* write to help@strimzo.example and quote payment \w+\.$/);
    await expect(ofPlus).toHaveText(/^We are still confirming your payment/);

    await page.clock.fastForward('25:00:00');
    await expect(page.getByRole('alertdialog')).toContainText(/couldn’t confirm payment \w+\./);
    await button(page, 'OK').click();
    await expect(ofPlus).toHaveText(/^We haven’t been able to activate/);
    await page.goto(`/?platform=${phone}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(ofPlus).toHaveText(/^We haven’t been able to activate/);

    await startWithLink(page, PLUS, `&platform=${phone}`);
    await subscribe(page).click();
    if (phone === 'ios') {
      // The App Store returns the purchase already paid for, without charging again.
      await expect(text(page, /won’t be charged again.*and quote payment \w+\.$/)).toBeVisible();
      await button(page, 'Keep Browsing').click();
    } else {
      const question = page.getByRole('alertdialog', { name: 'Before you pay again' });
      await expect(question).toContainText(/Plus Pack.*help@strimzo.example and quote payment \w+\./);
      await button(page, 'Not Now').click();
      await expect(text(page, 'You haven’t been charged again.')).toBeVisible();
      await expect(heading(page, 'Plus Pack')).toBeVisible();
      await subscribe(page).click();
      await button(page, 'Continue').click();
      await button(page, 'Cancel').click();
    }

    await page.goto(`/?platform=${phone}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(ofPlus).toHaveCount(1);
    await setUserPlan(server, { plan: 'strimzo_plus' });
    await page.goto(`/?platform=${phone}`);
    await openMePage(page);
    await button(page, 'My Subscription').click();
    await expect(text(page, /^Renews on/)).toBeVisible();
    await expect(ofPlus).toHaveCount(0);
  });

test('returns to the plan when the payment sheet is closed, and never asks about it', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await page.clock.fastForward('01:00');
  // Cancelling must not wait for the server.
  const outage = await server.override({ path: USER_PLANS, status: 503 });
  await button(page, 'Cancel').click();
  await expect(text(page, 'Payment cancelled. You haven’t been charged.')).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await outage.undo();
  await startWithLink(page, PLUS);
  await subscribe(page).click();
  await expect(paymentSheet(page)).toContainText('₹799.00');
  removeErrorsWithStatus(consoleErrors, '503');
});

test('keeps reporting a payment until the server accepts the report', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.clock.install();
  await openPlusPack(page, server);
  const outage = await server.override({ path: PAYMENT_REPORT, status: 503 });
  await subscribe(page).click();
  await button(page, /^Pay with UPI/).click();
  await expect(text(page, 'Your payment is safe')).toBeVisible();
  const letItAskAgain = async () => {
    await server.clearRequests();
    // On a busy machine, the app may not have started its timer yet.
    await expect(async () => {
      await page.clock.fastForward('01:01');
      expect(await server.requests(PAYMENT_REPORT)).not.toEqual([]);
    }).toPass();
  };
  for (let minute = 0; minute < 12; minute += 1) {
    await letItAskAgain();
    await expect.poll(() => server.requests(USER_PLANS)).not.toEqual([]);
  }
  await outage.undo();
  await letItAskAgain();
  await expect(purchaseConfirmation(page)).toBeVisible();
  removeErrorsWithStatus(consoleErrors, '503');
});

test('names an unconfirmed order and the support address before the next purchase', async ({
  page,
  server,
}) => {
  await page.clock.install();
  await openPlusPack(page, server);
  await subscribe(page).click();
  await button(page, /^Switch to the bank’s app/).click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await server.clearRequests();
  await page.clock.fastForward('16:00');
  await server.waitForRequestTo(USER_PLANS);
  await startWithLink(page, PLUS);
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  await subscribe(page).click();
  await expect(text(page, /haven’t received a payment.*help@.* and quote order \w+\./)).toBeVisible();
  await button(page, 'I Have Not Paid').click();
  await expect(paymentSheet(page)).toBeVisible();
});

test(
  "returns from a push notification's coupon to the open film, even if the payment is late",
  { tag: '@main' },
  async ({ page, server, device, consoleErrors }) => {
    // The film is also free on YouTube.
    await signIn(page, server);
    const outage = await server.override({ path: PAYMENT_REPORT, status: 503 });
    await startWithLink(page, 'movie/film/kaala-gulmohar');
    await expect(heading(page, 'Kaala Gulmohar')).toBeVisible();
    await device((phone) => phone.push.click('strimzo://plans/strimzo_sports/BARISH'));
    await expect(text(page, 'Stadium Pack includes Kaala Gulmohar.').last()).toBeVisible();
    await subscribe(page).click();
    await button(page, /^Pay with UPI/).click();
    await button(page, 'Keep Browsing').click();
    await expect(heading(page, 'Kaala Gulmohar')).toBeVisible();
    await outage.undo();
    await expect(purchaseConfirmation(page)).toBeVisible({ timeout: RETRY_TIMEOUT });
    await expect(button(page, /^Play/)).toBeVisible();
    removeErrorsWithStatus(consoleErrors, '503');
  },
);

test('ignores the open film when a push notification offers a plan that does not play it', async ({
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
  await subscribe(page).click();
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
  'asks for no payment, and mentions no free trial, if a coupon covers everything',
  { tag: '@main' },
  async ({ page, server }) => {
    await signIn(page, server);
    await startWithLink(page, `${PLUS}/TOHFA`);
    await expect(button(page, /^Subscribe ₹ ?0/)).toBeVisible();
    await expect(text(page, 'Renews until you cancel.')).toHaveCount(0);
    await subscribe(page).click();
    await expect(purchaseConfirmation(page)).toBeVisible();
    await expect(paymentSheet(page)).toHaveCount(0);
    await openHome(page);
    await expect(button(page, 'Plus Pack')).toBeVisible();
  },
);

test('does not ask about a bank payment when the App Store is closed offline', async ({
  page,
  server,
  device,
}) => {
  await openPlusPack(page, server, '&platform=ios');
  await subscribe(page).click();
  await expect(button(page, 'Ask a parent')).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await button(page, 'Cancel').click();
  await expect(text(page, 'Payment cancelled. You haven’t been charged.')).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
});

test(
  'activates a plan as soon as a parent approves it',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await openPlusPack(page, server, '&platform=ios');
    await subscribe(page).click();
    await button(page, 'Ask a parent').click();
    await expect(text(page, 'Waiting for approval')).toBeVisible();
    await button(page, 'Back to the Plan').click();
    await device((phone) => phone.appStore.approve());
    await expect(purchaseConfirmation(page)).toBeVisible();
  },
);

test('announces a payment on the page that was opened over it', async ({ page, server, device }) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  // A push opens the same plan over the sheet.
  await device((phone, link) => phone.push.click(link), `${PLUS}/BARISH`);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await button(page, /^Pay with UPI/).click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await expect(heading(page, 'Plus Pack')).toBeVisible();
});

test('does not let a purchase that ended under another page end the next one', async ({
  page,
  server,
  device,
}) => {
  await openPlusPack(page, server);
  await subscribe(page).click();
  await expect(paymentSheet(page)).toBeVisible();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await button(page, 'Cancel').click();
  await subscribe(page).click();
  await expect(paymentSheet(page)).toContainText('₹1,799.00');
});

test('shows a refusal in an odd format, and asks before charging in another currency', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openPlusPack(page, server);
  await server.override({ path: ORDER, status: 400, body: { message: { text: 'Sold out' } }, times: 1 });
  await subscribe(page).click();
  await expect(text(page, 'Sold out')).toBeVisible();
  await server.override({
    path: ORDER,
    body: { data: { order_id: 'abroad', amount: 79900, currency: 'USD' } },
  });
  await subscribe(page).click();
  await expect(text(page, 'Plus Pack now costs $799. You haven’t been charged yet.')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
  removeErrorsWithStatus(consoleErrors, '400');
});

const NUMBER = '9800000043';

/** Starts to buy a plan for a title as a guest, and gives a number that already has an account. */
async function startPurchaseAsGuest(page: Page, server: SampleServer, path: string, phone: string) {
  await server.control('PUT', `accounts/91${NUMBER}`, { clientId: USER, name: 'Asha' });
  await startWithLink(page, path, `&platform=${phone}`);
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .first()
    .click();
  await subscribe(page).click();
  if (phone === 'ios') await button(page, 'Continue').click();
  await page.getByPlaceholder('10 Digits Mobile No').fill(NUMBER);
  await page.getByLabel('Enter OTP').fill((await server.waitForSms()).code);
  await button(page, 'Verify OTP').click();
}

const MATCH = matches[2];

for (const phone of ['android', 'ios']) {
  for (const [kind, path, name] of [
    ['film', 'movie/film/jugni-express', 'Jugni Express'],
    ['series', 'show/series/jai-puri', 'Jai Puri'],
    ['match', `sports/cricket/match/${MATCH.strimzo_id}`, MATCH.name],
  ])
    test(`returns to the ${kind} without a payment on ${phone} if the user's plan plays it`, async ({
      page,
      server,
    }) => {
      await setUserPlan(server, { plan: 'strimzo_max' });
      await startPurchaseAsGuest(page, server, path, phone);
      await expect(text(page, `${name} is included in your Max Pack.`)).toBeVisible();
      await expect(heading(page, name)).toBeVisible();
      await expect(button(page, /^Play/)).toBeVisible();
      expect(await server.requests(ORDER)).toEqual([]);
    });

  for (const [what, plan] of [
    ['the free pack', 'strimzo_one'],
    ['a plan that does not play it', 'strimzo_mini'],
  ])
    test(`continues with the chosen plan on ${phone} if the user turns out to have ${what}`, async ({
      page,
      server,
    }) => {
      await setUserPlan(server, { plan });
      await startPurchaseAsGuest(page, server, 'movie/film/jugni-express', phone);
      if (plan === 'strimzo_mini') {
        await expect(text(page, /^Stadium Pack replaces your Mini Pack/)).toBeVisible();
        await button(page, phone === 'ios' ? 'Continue' : 'Pay ₹999').click();
      }
      await button(page, phone === 'ios' ? 'Subscribe' : /^Pay with UPI/).click();
      await expect(heading(page, 'Jugni Express')).toBeVisible();
      await expect(button(page, /^Play/)).toBeVisible();
    });
}

test('returns guests who have a plan on their iPhone to the film that the plan plays', async ({
  page,
  server,
}) => {
  await server.override({
    path: 'content/v2.1/mobile/user/quill-dummy-login',
    body: { data: { clientId: GUEST_BUYER } },
  });
  await setUserPlan(server, { plan: 'strimzo_max' }, GUEST_BUYER);
  await startWithLink(page, 'movie/film/jugni-express', '&platform=ios');
  await button(page, /^Subscribe to Watch/).click();
  await button(page, /Subscribe Now$/)
    .first()
    .click();
  await subscribe(page).click();
  await button(page, 'Skip').click();
  await expect(text(page, 'You already have Max Pack.')).toBeVisible();
  await expect(heading(page, 'Jugni Express')).toBeVisible();
  await expect(button(page, /^Play/)).toBeVisible();
});
