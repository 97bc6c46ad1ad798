import { titles } from '../sample-server/catalogue/titles.mjs';
import {
  expect,
  clearConsoleErrors,
  pressBackKey,
  releaseLateResponse,
  removeErrorsWithCode,
  RETRY_TIMEOUT,
  SITE,
  startWithLink,
  test,
} from './app';
import {
  buttonMatching,
  appStoreSheet,
  enterAndVerifyNumber,
  FILM_LINK,
  getPlanEvents,
  openPlan,
  signInAndOpenPlusPack,
  ORDER_PATH,
  subscribeAndPay,
  PAYMENT_REPORT_PATH,
  paymentSheet,
  pressPlanTile,
  purchaseConfirmation,
} from './plans';
import { heading, tab, text } from './screen';
import { setUserPlan, signIn, USER_ID } from './signIn';

// For interrupted or refused payments, see payments.test.ts.

test('buys a plan only once after a double tap', { tag: '@main' }, async ({ page, server, device }) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/');
  await buttonMatching(page, /Plus Pack/).click();
  const subscribeButton = buttonMatching(page, /^Subscribe.*799/);
  // The second tap arrives before the payment page covers the button.
  await subscribeButton.dblclick();
  await expect(paymentSheet(page)).toContainText('₹799.00');
  await expect(paymentSheet(page)).toContainText('Plus Pack · 919800000001');
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await expect(purchaseConfirmation(page).locator('..')).toContainText('Plus Pack');
  await expect(text(page, 'Sit back, relax and binge on')).toBeVisible();
  // After the user has seen the success message, it must not come back.
  await tab(page, 'Home').click();
  await tab(page, 'Premium').click();
  await pressPlanTile(page, 'Upgrade Plan');
  await expect(text(page, /^Max Pack replaces your Plus Pack/)).toBeVisible();
  await pressBackKey(device);
  await expect(text(page, 'Sit back, relax and binge on')).toHaveCount(0);
  expect(await server.getRequests(ORDER_PATH)).toHaveLength(1);
  expect(await getPlanEvents(device)).toMatchObject([
    { name: 'subscription_plan_selected', params: { eventValue: 'strimzo_plus' } },
    { name: 'subscription_payment_initiated', params: { eventLabel: 'strimzo_plus' } },
  ]);

  await startWithLink(page, FILM_LINK);
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
});

test('returns to the title after a purchase', { tag: '@main' }, async ({ page, server, device }) => {
  await signIn(page, server);
  const { seo_url, strimzo_id, where_to_watch } = titles.find(({ name }) => name === 'Teesri Ghanti')!;
  const serviceId = where_to_watch[1].provider._id;
  await page.goto(`/?push=strimzo://movie/${serviceId}/${seo_url}`);
  await buttonMatching(page, /Subscribe to Watch/).click();
  await buttonMatching(page, /Plus Pack/).click();
  await buttonMatching(page, /^Subscribe.*799/).click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  await buttonMatching(page, 'Close').click();
  await expect(purchaseConfirmation(page)).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
  const titleRequests = await server.getRequests('content/v3.1/mobile/movie/seo/url');
  expect(titleRequests.map(({ query }) => query.provider_id)).toEqual([serviceId, serviceId]);
  const [journeyEvent] = await getPlanEvents(device);
  expect(journeyEvent).toMatchObject({
    name: 'subscription_journey_started',
    params: { eventAction: '/moviedetails', eventValue: strimzo_id },
  });
});

test('lets users try again after a cancelled or failed payment', async ({ page, server }) => {
  await signInAndOpenPlusPack(page, server);
  for (const [choice, message] of [
    ['Cancel', 'Payment cancelled. You haven’t been charged.'],
    ['Make the payment fail', 'Payment failed'],
  ]) {
    await buttonMatching(page, /^Subscribe/).click();
    await buttonMatching(page, choice).click();
    await expect(page.getByText(message)).toBeVisible();
  }
  expect(await server.getRequests(PAYMENT_REPORT_PATH)).toHaveLength(0);
  await subscribeAndPay(page);
  await expect(purchaseConfirmation(page)).toBeVisible();
});

test('asks before charging a price other than the one shown', async ({ page, server }) => {
  await signInAndOpenPlusPack(page, server);
  await server.override({
    path: ORDER_PATH,
    body: { data: { order_id: 'higher-price', amount: 89900, currency: 'INR' } },
  });
  await buttonMatching(page, /^Subscribe/).click();
  await expect(page.getByText('Plus Pack now costs ₹899. You haven’t been charged yet.')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
  await buttonMatching(page, 'Not Now').click();
  await buttonMatching(page, /^Subscribe.*899/).click();
  await expect(paymentSheet(page)).toContainText('₹899.00');
});

test("doesn't open the payment sheet if the user goes back before the order is created", async ({
  page,
  server,
  device,
}) => {
  await signInAndOpenPlusPack(page, server);
  const heldResponse = await server.override({ path: ORDER_PATH, hold: true });
  await buttonMatching(page, /^Subscribe/).click();
  await server.waitForRequestTo(ORDER_PATH);
  await pressBackKey(device);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await releaseLateResponse(page, heldResponse);
  await expect(paymentSheet(page)).toHaveCount(0);
  await heldResponse.undo();
  await buttonMatching(page, /^Subscribe/).click();
  await expect(paymentSheet(page)).toContainText('₹799.00');
});

test("doesn't activate a plan if the server has no record of the payment", async ({
  page,
  server,
  consoleErrors,
}) => {
  await signInAndOpenPlusPack(page, server);
  await server.override({
    path: ORDER_PATH,
    body: { data: { order_id: 'invented', amount: 79900, currency: 'INR' } },
  });
  await subscribeAndPay(page);
  await expect(page.getByText('The payment was not accepted')).toBeVisible();
  await expect(page.getByText(/couldn’t confirm payment \w*invented\..*help@strimzo.example/)).toBeVisible();
  await buttonMatching(page, 'Back to the Plan').click();
  await expect(buttonMatching(page, /^Subscribe/)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '402');
});

test('retries a failed payment report instead of charging again', async ({ page, server, consoleErrors }) => {
  await signInAndOpenPlusPack(page, server);
  const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await subscribeAndPay(page);
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await expect(text(page, /help@strimzo\.example and quote payment pay_\w+\.$/)).toBeVisible();
  await buttonMatching(page, 'Keep Browsing').click();

  // The app restarts while the server is still down.
  await openPlan(page, 'strimzo_plus');
  await buttonMatching(page, /^Subscribe/).click();
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await buttonMatching(page, 'Check Again').click();
  await expect(page.getByText('Checking...')).toBeVisible();
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await outage.undo();
  await expect(purchaseConfirmation(page)).toBeVisible({ timeout: RETRY_TIMEOUT });
  expect(await server.getRequests(ORDER_PATH)).toHaveLength(1);
  removeErrorsWithCode(consoleErrors, '503');
});

test('confirms the purchase even if the response to the payment report is lost', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signInAndOpenPlusPack(page, server);
  await page.route(`**/${PAYMENT_REPORT_PATH}`, async (route) => {
    await route.fetch();
    await server.override({ path: PAYMENT_REPORT_PATH, status: 409, body: { message: 'Reported already' } });
    await route.abort();
    await page.unroute(`**/${PAYMENT_REPORT_PATH}`);
  });
  await subscribeAndPay(page);
  await expect(purchaseConfirmation(page)).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("doesn't sell a plan just bought on another device", async ({ page, server, consoleErrors }) => {
  await signInAndOpenPlusPack(page, server);
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await buttonMatching(page, /^Subscribe/).click();
  await expect(page.getByText('You already have Plus Pack.')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Premium', selected: true })).toBeVisible();
  await expect(page.getByText('Plus Pack', { exact: true }).filter({ visible: true }).first()).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, '409');
});

test('stays on the open title when a delayed payment is confirmed', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signInAndOpenPlusPack(page, server);
  const outage = await server.override({ path: PAYMENT_REPORT_PATH, status: 503 });
  await subscribeAndPay(page);
  await expect(page.getByText('Your payment is safe')).toBeVisible();
  await device((phone, link) => phone.links.open(link), SITE + FILM_LINK);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await outage.undo();
  await expect(buttonMatching(page, /^Play/)).toBeVisible({ timeout: RETRY_TIMEOUT });
  await pressBackKey(device);
  await expect(purchaseConfirmation(page)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test("applies a coupon from a link only to that link's plan", async ({ page, server }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(page.getByText('Code BARISH applied! (– ₹160)')).toBeVisible();
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /Max Pack/).click();
  await expect(buttonMatching(page, /^Subscribe.*1799/)).toBeVisible();
  await expect(page.getByText('Code BARISH')).toHaveCount(0);
});

test('lets users retry a coupon, and applies it only to its plan', async ({ page, server, device }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_max', 'Max Pack');
  await buttonMatching(page, 'Apply Coupon').click();
  await expect(text(page, 'Enter the code to save on Max Pack.')).toBeVisible();
  await page.getByLabel('Coupon code').fill('SUNSHINE');
  await buttonMatching(page, 'Apply').click();
  await expect(page.getByText('This coupon code is not valid.')).toBeVisible();
  await expect(text(page, 'Try another coupon')).toBeVisible();
  await page.getByLabel('Coupon code').fill('BARISH');
  await expect(page.getByText('This coupon code is not valid.')).toHaveCount(0);
  await device((phone) => phone.network.set('none'));
  await buttonMatching(page, 'Apply').click();
  await expect(text(page, 'Please try again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await buttonMatching(page, 'Apply').click();
  await expect(buttonMatching(page, /^Subscribe.*1439/)).toBeVisible();
  await buttonMatching(page, 'View All Plans').click();
  await expect(buttonMatching(page, /^Plus Pack.*799/)).toBeVisible();
  await buttonMatching(page, /^Max Pack.*1439/).click();
  await buttonMatching(page, /^Subscribe.*1439/).click();
  await expect(paymentSheet(page)).toContainText('₹1,439.00');
  await buttonMatching(page, 'Pay with card').click();
  await expect(purchaseConfirmation(page)).toBeVisible();
});

test('applies a coupon to the open plan, not to the one underneath', async ({ page, server, device }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await buttonMatching(page, 'Apply Coupon').click();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_plus'));
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await buttonMatching(page, 'Apply Coupon').filter({ visible: true }).click();
  await page.getByLabel('Coupon code').filter({ visible: true }).fill('BARISH');
  await page.keyboard.press('Enter');
  await expect(buttonMatching(page, /^Subscribe.*639/)).toBeVisible();
});

test("removes a coupon that the server doesn't apply to the order", async ({ page, server }) => {
  await signIn(page, server);
  await openPlan(page, 'strimzo_plus/BARISH');
  await server.override({
    path: ORDER_PATH,
    body: { data: { order_id: 'no-coupon', amount: 79900, currency: 'INR' } },
  });
  await buttonMatching(page, /^Subscribe.*639/).click();
  await buttonMatching(page, 'Not Now').click();
  await expect(buttonMatching(page, /^Subscribe.*799/)).toBeVisible();
  await expect(buttonMatching(page, 'Apply Coupon')).toBeVisible();
});

test("blocks the purchase while a link's coupon is being checked", async ({ page, server }) => {
  await signIn(page, server);
  const heldResponse = await server.override({ path: 'content/v3.1/mobile/coupon/apply', hold: true });
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(buttonMatching(page, /^Subscribe/)).toBeDisabled();
  await heldResponse.release();
  await buttonMatching(page, /^Subscribe/).click();
  await expect(paymentSheet(page)).toContainText('₹639.00');
});

test("lets users wait for a link's coupon or remove it", async ({ page, server, device, consoleErrors }) => {
  await signIn(page, server);
  await server.override({ path: 'content/v3.1/mobile/coupon/apply', status: 503, times: 1 });
  await openPlan(page, 'strimzo_plus/BARISH');
  await expect(text(page, 'Checking code BARISH')).toBeVisible();
  await expect(buttonMatching(page, /^Subscribe.*639/)).toBeVisible();
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /^Plus Pack.*639/).click();
  await expect(buttonMatching(page, /^Subscribe.*639/)).toBeVisible();

  // Users who don't want to wait for the coupon can remove it.
  await device((phone) => phone.network.set('none'));
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max/BARISH'));
  await buttonMatching(page, 'Remove').filter({ visible: true }).click();
  await expect(buttonMatching(page, /^Subscribe.*1799/)).toBeEnabled();
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max/BARISH'));
  await device((phone) => phone.network.set('wifi'));
  await expect(buttonMatching(page, /^Subscribe.*1439/)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test(
  'still sells a plan if the coupon in its link is no longer valid',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await signIn(page, server);
    await openPlan(page, 'strimzo_plus/DIWALI');
    await buttonMatching(page, /^Subscribe.*799/).click();
    await expect(paymentSheet(page)).toContainText('₹799.00');
    await buttonMatching(page, 'Cancel').click();
    await openPlan(page, 'strimzo_one/DIWALI', 'Strimzo One');
    await buttonMatching(page, 'Try for Free').click();
    await expect(text(page, /^Congratulations/).first()).toBeVisible();
    removeErrorsWithCode(consoleErrors, '500');
  },
);

test('lets subscribers remove a coupon that their account has already used', async ({
  page,
  server,
  consoleErrors,
}) => {
  await server.control('PUT', 'accounts/919800000043', { clientId: USER_ID, name: 'Asha' });
  await setUserPlan(server, { plan: 'strimzo_mini' });
  await openPlan(page, 'strimzo_plus/BARISH');
  const message = 'You have used this coupon already.';
  await server.override({ path: ORDER_PATH, status: 400, body: { message }, times: 1 });
  await buttonMatching(page, /^Subscribe.*639/).click();
  await enterAndVerifyNumber(page, server, '9800000043');
  await expect(text(page, message)).toBeVisible();
  await buttonMatching(page, 'Remove').click();
  await buttonMatching(page, /^Subscribe.*799/).click();
  await expect(buttonMatching(page, 'Pay ₹799')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '400');
});

test(
  'keeps the coupon of guests who sign up during the purchase',
  { tag: '@main' },
  async ({ page, server }) => {
    await openPlan(page, 'strimzo_plus/BARISH');
    await buttonMatching(page, /^Subscribe.*639/).click();
    await enterAndVerifyNumber(page, server, '9800000042');
    await expect(paymentSheet(page)).toContainText('₹639.00');
    await buttonMatching(page, 'Pay with UPI').click();
    await expect(purchaseConfirmation(page)).toBeVisible();
  },
);

test('charges for the plan from a link, not for the purchase that the link interrupted', async ({
  page,
  server,
  device,
}) => {
  const openLink = (link: string) => device((phone, url) => phone.links.open(url), link);
  const fullPriceButton = buttonMatching(page, /^Subscribe.*799/).filter({ visible: true });
  const discountButton = buttonMatching(page, /^Subscribe.*639/).filter({ visible: true });
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await buttonMatching(page, /^Subscribe/).click();
  await expect(page.getByPlaceholder('10 Digits Mobile No')).toBeVisible();
  await openLink('strimzo://plans/strimzo_plus/BARISH');
  await discountButton.click();
  await enterAndVerifyNumber(page, server, '9800000042');
  await expect(paymentSheet(page)).toContainText('₹639.00');
  await buttonMatching(page, 'Cancel').click();

  // The link can also open while an order is pending.
  await openPlan(page, 'strimzo_plus');
  const heldResponse = await server.override({ path: ORDER_PATH, hold: true, times: 1 });
  await server.clearRequests();
  await fullPriceButton.click();
  await server.waitForRequestTo(ORDER_PATH);
  await openLink('strimzo://plans/strimzo_plus/BARISH');
  await discountButton.click();
  await heldResponse.release();
  await expect(paymentSheet(page)).toContainText('₹639.00');
});

test('warns users who sign in during a purchase but already have a bigger plan', async ({ page, server }) => {
  await server.control('PUT', 'accounts/919800000043', { clientId: USER_ID, name: 'Asha' });
  await setUserPlan(server, { plan: 'strimzo_max' });
  await openPlan(page, 'strimzo_mini', 'Mini Pack');
  await buttonMatching(page, /^Subscribe/).click();
  await enterAndVerifyNumber(page, server, '9800000043');
  await expect(text(page, /^Mini Pack replaces your Max Pack.*You will no longer have/)).toBeVisible();
  await buttonMatching(page, 'Not Now').click();
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await expect(paymentSheet(page)).toHaveCount(0);
});

test('sells a plan to a user without a phone number', async ({ page, server }) => {
  await signIn(page, server, { loginType: 'google', contactNumber: '' });
  await openPlan(page, 'strimzo_plus');
  await buttonMatching(page, /^Subscribe/).click();
  await buttonMatching(page, 'Cancel').click();
  await expect(heading(page, 'Plus Pack')).toBeVisible();

  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await buttonMatching(page, /^Subscribe/).click();
  await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(purchaseConfirmation(page)).toBeVisible();
  const { plans } = await server.control<{ plans: object[] }>('GET', `people/${USER_ID}`);
  expect(plans).toHaveLength(1);
});
