import type { Page } from '@playwright/test';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { matches } from '../sample-server/catalogue/sports.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import {
  expect,
  openHome,
  pressBackKey,
  releaseLateResponse,
  removeErrorsWithCode,
  SITE,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import {
  buttonMatching,
  APP_STORE_REPORT_PATH,
  appStoreSheet,
  CANCELLATION_PATH,
  cancelMembership,
  enterAndVerifyNumber,
  expectPlanCoverage,
  FILM_LINK,
  signInAndOpenPlusPack,
  purchaseConfirmation,
  USER_PLANS_PATH,
} from './plans';
import { heading, loadingIndicator, openMePage, scrollTo, selectedTab, text } from './screen';
import { GUEST_ID, seedGuestWithPlan, setUserPlan, signIn, signOut, USER_ID } from './signIn';

// On iPhones, Apple sells the plans, and keeps charging users until they cancel in their Apple account.

/** The server recognises plans from Apple by their ID. */
const createApplePlan = (code: string) => ({
  ...createSubscription(findPlan(code)),
  subscription_id: 'sub_apple_7',
});

test('sells plans through the App Store, unless the server forbids it', async ({ page, server, device }) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await buttonMatching(page, /^Subscribe/).click();
  await appStoreSheet(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('heading', { name: 'Plus Pack', exact: true })).toBeVisible();
  const message = 'Plans are not sold where you are.';
  await server.override({ path: 'subscription/*', body: { planPurchaseAllowed: false, message } });
  await buttonMatching(page, /^Subscribe/).click();
  await expect(text(page, message)).toBeVisible();
  await expect(loadingIndicator(page)).toHaveCount(0);
  await server.control('DELETE', 'overrides');
  await pressBackKey(device);
  await buttonMatching(page, /Plus Pack/).click();
  await buttonMatching(page, /^Subscribe.*per yr/).click();
  await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(purchaseConfirmation(page)).toBeVisible();
});

test("doesn't open the App Store if a link has opened another page in the meantime", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  const heldLocationCheckResponse = await server.override({ path: 'subscription/*', hold: true });
  await buttonMatching(page, /^Subscribe/).click();
  await server.waitForRequestTo('subscription/api/v2.1/web/plansubscribe/geoLocationCheck');
  await device((phone, link) => phone.links.open(link), SITE + FILM_LINK);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await releaseLateResponse(page, heldLocationCheckResponse);
  await expect(appStoreSheet(page)).toHaveCount(0);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test("still recognises a guest's plan after they sign out", async ({ page }) => {
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await buttonMatching(page, /^Subscribe/).click();
  await expect(page.getByText('Sign in required to link your subscription')).toBeVisible();
  await buttonMatching(page, 'Skip').click();
  await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(purchaseConfirmation(page)).toBeVisible();

  await signOut(page, 'Home');
  await startWithLink(page, 'strimzo://plans/strimzo_max', '&platform=ios');
  await buttonMatching(page, /^Subscribe/).click();
  await buttonMatching(page, 'Skip').click();
  await expect(page.getByText('You already have Plus Pack.')).toBeVisible();
  await expect(appStoreSheet(page)).toHaveCount(0);
});

test("doesn't resume a guest's interrupted purchase after they choose another plan", async ({
  page,
  server,
  device,
}) => {
  const guestAccountPath = 'content/v2.1/mobile/user/quill-dummy-login';
  await server.control('PUT', 'accounts/919800000043', { clientId: USER_ID, name: 'Asha' });
  const heldResponse = await server.override({ path: guestAccountPath, hold: true });
  await startWithLink(page, 'strimzo://plans/strimzo_plus', '&platform=ios');
  await buttonMatching(page, /^Subscribe/).click();
  await buttonMatching(page, 'Skip').click();
  await server.waitForRequestTo(guestAccountPath);
  await device((phone) => phone.links.open('strimzo://plans/strimzo_max'));
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await heldResponse.release();
  await buttonMatching(page, /^Subscribe.*1799/).click();
  await buttonMatching(page, 'Continue').click();
  await enterAndVerifyNumber(page, server, '9800000043');
  await expect(appStoreSheet(page)).toContainText('Strimzo Max');
  await appStoreSheet(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(heading(page, 'Max Pack')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await page.waitForTimeout(1000);
  await expect(appStoreSheet(page)).toHaveCount(0);
});

test.describe('if a guest signs out before their payment is reported', () => {
  async function startPurchaseAsGuest(page: Page) {
    await page.evaluate((link) => window.device.links.open(link), 'strimzo://plans/strimzo_plus');
    await buttonMatching(page, /^Subscribe.*per yr/).click();
    await buttonMatching(page, 'Skip').click();
  }
  async function makeUnreportedPayment(page: Page, server: SampleServer) {
    const reportOutage = await server.override({ path: APP_STORE_REPORT_PATH, status: 503 });
    await page.goto('/?platform=ios');
    await expect(selectedTab(page, 'Premium')).toBeVisible();
    await startPurchaseAsGuest(page);
    await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
    await buttonMatching(page, 'Keep Browsing').click();
    return reportOutage;
  }
  test.afterEach(({ consoleErrors }) => void removeErrorsWithCode(consoleErrors, '503'));

  test('activates the plan without a second charge when they buy it again', async ({ page, server }) => {
    const reportOutage = await makeUnreportedPayment(page, server);
    await signOut(page, 'Home');
    await reportOutage.undo();
    await startPurchaseAsGuest(page);
    await expect(purchaseConfirmation(page)).toBeVisible();
  });

  test("doesn't wait for a pending report when they buy the plan again", async ({ page, server }) => {
    const reportOutage = await makeUnreportedPayment(page, server);
    const heldReportResponse = await server.override({
      path: APP_STORE_REPORT_PATH,
      status: 503,
      hold: true,
    });
    await server.clearRequests();
    await server.waitForRequestTo(APP_STORE_REPORT_PATH);
    await signOut(page, 'Home');
    await heldReportResponse.undo();
    await reportOutage.undo();
    await startPurchaseAsGuest(page);
    await expect(purchaseConfirmation(page)).toBeVisible();
  });
});

test('returns to the match after the user buys a plan that includes it', async ({ page, server }) => {
  const [, , liveMatch] = matches;
  await signIn(page, server, { plan: 'strimzo_plus', status: 'cancelled' });
  await startWithLink(page, `sports/cricket/match/${liveMatch.strimzo_id}`, '&platform=ios');
  await buttonMatching(page, /^Subscribe to Watch/).click();
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /^Plus Pack/).click();
  await expectPlanCoverage(page, 'Plus Pack', `doesn’t include ${liveMatch.name}`);
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /^Stadium Pack/).click();
  await expectPlanCoverage(page, 'Stadium Pack', `includes ${liveMatch.name}`);
  await buttonMatching(page, /^Subscribe/).click();
  await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(heading(page, liveMatch.name)).toBeVisible();
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
});

test('sells a bigger plan even to users who paid more for their smaller one', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const expensivePlan = { ...createSubscription(findPlan('strimzo_plus')), price: 1999 };
  await server.control('PUT', `people/${USER_ID}`, { plans: [expensivePlan] });
  await startWithLink(page, 'movie/film/jugni-express', '&platform=ios');
  await buttonMatching(page, 'Upgrade the Plan to Watch').click();
  await expect(text(page, /^Max Pack replaces your Plus Pack/)).toBeVisible();
  await buttonMatching(page, 'Upgrade Now').click();
  await buttonMatching(page, 'Continue').click();
  await appStoreSheet(page).getByRole('button', { name: 'Subscribe' }).click();
  await expect(heading(page, 'Jugni Express')).toBeVisible();
  // This request makes the server end the smaller plan.
  await server.waitForRequestTo('content/v2.1/web/upgradeplan/apple');
});

test('says that a cheaper plan starts only after the current one ends', async ({ page, server }) => {
  const series = titles.find(({ name }) => name === 'Raat Pali')!;
  await signIn(page, server, { plan: 'strimzo_sports' });
  await startWithLink(page, `show/${series.seo_url}`, '&platform=ios');
  await buttonMatching(page, /^Upgrade the Plan to Watch/).click();
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /^Mini Pack/).click();
  await expectPlanCoverage(page, 'Mini Pack', 'includes Raat Pali');
  await expect(text(page, /^Mini Pack won’t start until your Stadium Pack/)).toBeVisible();
});

test('warns that Apple keeps charging for the old plan after an upgrade', async ({
  page,
  server,
  device,
}) => {
  const warning = text(page, /^If you bought (Mini Pack|it) on an iPhone, Apple will keep charging you/);
  await signIn(page, server, { plan: 'strimzo_mini' });
  await server.control('PUT', `people/${USER_ID}`, { plans: [createApplePlan('strimzo_mini')] });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(warning).toBeVisible();
  await buttonMatching(page, 'Upgrade Now').first().click();
  await buttonMatching(page, /^Subscribe.*799/).click();
  await expect(buttonMatching(page, 'Pay ₹799')).toBeVisible();
  await expect(warning).toBeVisible();
  await buttonMatching(page, 'Pay ₹799').click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();

  // The app can't tell which of the two plans Apple has sold, so it warns about both.
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(warning).toHaveCount(2);
  await buttonMatching(page, 'Manage Subscription').last().click();
  await buttonMatching(page, 'Cancel Membership').click();
  await buttonMatching(page, 'Cancel Membership').last().click();
  await buttonMatching(page, 'Yes').click();
  await buttonMatching(page, 'Open Apple Account').click();
  expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');
  await server.control('DELETE', `people/${USER_ID}/apple-plans`);
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await expect(text(page, 'Not renewing')).toBeVisible();
});

test('warns that Apple will keep charging for a plan just bought on another device', async ({
  page,
  server,
}) => {
  await signInAndOpenPlusPack(page, server);
  await server.control('PUT', `people/${USER_ID}`, { plans: [createApplePlan('strimzo_mini')] });
  await buttonMatching(page, /^Subscribe/).click();
  await expect(text(page, /^Plus Pack replaces your Mini Pack/)).toBeVisible();
  await expect(
    text(page, /^If you bought Mini Pack on an iPhone, Apple will keep charging you/),
  ).toBeVisible();
});

test('lets users with a plan from Apple buy another one to watch a film', async ({ page, server }) => {
  await signIn(page, server);
  await server.control('PUT', `people/${USER_ID}`, { plans: [createApplePlan('strimzo_sports')] });
  await startWithLink(page, FILM_LINK);
  await buttonMatching(page, /Upgrade the Plan to Watch/).click();
  await buttonMatching(page, 'Subscribe Now').click();
  await buttonMatching(page, /^Subscribe.*799/).click();
  await buttonMatching(page, 'Pay ₹799').click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
});

test("warns about Apple's charges for each of two active plans", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const [newerPlan, olderPlan] = ['strimzo_plus', 'strimzo_sports'].map((code) =>
    createSubscription(findPlan(code)),
  );
  const plans = [{ ...newerPlan, purchase_date: new Date().toISOString() }, olderPlan];
  await server.control('PUT', `people/${USER_ID}`, { plans });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, /^If you bought it on an iPhone, Apple will keep charging you/)).toHaveCount(2);
});

test.describe('with one plan bought on Android and another on an iPhone', () => {
  async function giveBothPlans(server: SampleServer, androidPlanCode: string) {
    const plans = [createSubscription(findPlan(androidPlanCode)), createApplePlan('strimzo_sports')];
    await server.control('PUT', `people/${USER_ID}`, { plans });
  }

  test("doesn't suggest an upgrade for services that the user already has", async ({
    page,
    server,
    device,
  }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await giveBothPlans(server, 'strimzo_plus');
    await openHome(page);
    await scrollTo(page, text(page, 'Upgrade your plan and start watching from more OTTs'));
    for (const [service, name] of [
      ['zee5', 'Zee'],
      ['sonyliv', 'Sony'],
    ]) {
      await device((phone, link) => phone.links.open(link), `${SITE}subscriptions/${service}/home`);
      await expect(heading(page, name)).toBeVisible();
      await expect(text(page, 'Films')).toBeVisible();
      await expect(buttonMatching(page, /^Upgrade your plan/i)).toHaveCount(0);
    }
  });

  test('keeps the confirmation of a cancellation visible when the plans reload', async ({
    page,
    server,
    device,
  }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await giveBothPlans(server, 'strimzo_plus');
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, /^Max Pack replaces your Plus Pack as soon as you pay/)).toBeVisible();
    await expect(text(page, /^If you bought Plus Pack or Stadium Pack on an iPhone, Apple/)).toBeVisible();
    await buttonMatching(page, 'Manage Subscription').first().click();
    await buttonMatching(page, 'Cancel Membership').click();
    await buttonMatching(page, 'Cancel Membership').last().click();
    await buttonMatching(page, 'Yes').click();
    const confirmation = page.getByText('Your membership has been cancelled.');
    await expect(confirmation).toBeVisible();
    await server.clearRequests();
    await device((phone) => phone.app.toBackground());
    await device((phone) => phone.app.toForeground());
    await server.waitForRequestTo(USER_PLANS_PATH);
    await page.waitForTimeout(500);
    await expect(confirmation).toBeVisible();
  });

  test("says on iPhones that a plan won't start until a more expensive one ends", async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await giveBothPlans(server, 'strimzo_mini');
    await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
    await expect(text(page, /^Max Pack replaces/)).toBeVisible();
    await expect(text(page, /^Plus Pack replaces/)).toHaveCount(0);
    await buttonMatching(page, 'View All Plans').click();
    await buttonMatching(page, /^Plus Pack/).click();
    await expect(text(page, /^Plus Pack won’t start until your Stadium Pack/)).toBeVisible();
    await buttonMatching(page, /^Subscribe/).click();
    await expect(text(page, 'You are already Subscribed with this number.')).toBeVisible();
    await expect(appStoreSheet(page)).toHaveCount(0);

    await server.control('DELETE', `people/${USER_ID}/apple-plans`);
    await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
    await buttonMatching(page, 'View All Plans').click();
    await buttonMatching(page, /^Stadium Pack/).click();
    await expect(text(page, /^You have Stadium Pack until/)).toBeVisible();
  });
});

for (const platform of ['android', 'ios'])
  test(`doesn't warn about Apple's charges for a plan that is not renewing (${platform})`, async ({
    page,
    server,
  }) => {
    await signIn(page, server, { plan: 'strimzo_mini' });
    await setUserPlan(server, { plan: 'strimzo_mini', status: 'non_renewing' });
    const warning = text(page, /Apple will keep charging/);
    await startWithLink(page, 'strimzo://mysubscription/', `&platform=${platform}`);
    await expect(text(page, 'Not renewing')).toBeVisible();
    await expect(buttonMatching(page, 'Upgrade Now').first()).toBeVisible();
    await expect(warning).toHaveCount(0);
    await buttonMatching(page, 'View All Plans').click();
    await buttonMatching(page, /^Plus Pack/).click();
    await expect(text(page, /^Plus Pack replaces your Mini Pack/).last()).toBeVisible();
    await expect(warning).toHaveCount(0);
  });

test('refers users to Apple to renew a plan instead of selling it again', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_max' });
  await setUserPlan(server, { plan: 'strimzo_max', status: 'non_renewing' });
  await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /^Max Pack/).click();
  await expect(
    text(page, /^You have Max Pack until \d\d \w+ \d{4}\..*buy it again once it ends/),
  ).toBeVisible();
  await expect(buttonMatching(page, /^Subscribe/)).toHaveCount(0);
  await buttonMatching(page, 'Open Apple Account').click();
  expect(await device((phone) => phone.links.opened.at(-1))).toContain('apps.apple.com/account');
});

test('lists the devices of guests who have a plan', async ({ page, server }) => {
  const devices = [{ device_id: 'tv', device_name: 'Living room', login_at: '2026-01-02', token: 't' }];
  await server.control('PUT', `people/${GUEST_ID}`, { devices });
  await setUserPlan(server, { plan: 'strimzo_plus' }, GUEST_ID);
  await seedGuestWithPlan(page);
  await page.goto('/?platform=ios');
  await openMePage(page);
  await buttonMatching(page, 'Manage Devices').click();
  await expect(page.getByText('Living room')).toBeVisible();
});

test('lets guests cancel their plan', async ({ page, server, device }) => {
  await setUserPlan(server, { plan: 'strimzo_plus' }, GUEST_ID);
  await seedGuestWithPlan(page);
  await page.goto('/?platform=ios');
  // The link only works once the app has loaded the plan.
  await expect(text(page, 'Plus Pack').first()).toBeVisible();
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await cancelMembership(page);
  await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
  const { plans } = await server.control<{ plans: { status: string }[] }>('GET', `people/${GUEST_ID}`);
  expect(plans[0].status).toBe('non_renewing');
  // Apple keeps charging until the user also cancels the subscription in their Apple account.
  await buttonMatching(page, 'Open Apple Account').click();
  await expect
    .poll(() => device((phone) => phone.links.opened.at(-1)))
    .toBe('https://apps.apple.com/account/subscriptions');
});

test('refers users to Apple if their cancelled plan still renews', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await server.override({ path: CANCELLATION_PATH, method: 'DELETE', body: {} });
  await startWithLink(page, 'strimzo://mysubscription/', '&platform=ios');
  await cancelMembership(page);
  await expect(page.getByRole('alert')).toContainText('Cancelling your membership');
  await expect(page.getByRole('alertdialog')).toContainText('please cancel it in your Apple account');
  await buttonMatching(page, 'Open Apple Account').click();
  await expect
    .poll(() => device((phone) => phone.links.opened.at(-1)))
    .toBe('https://apps.apple.com/account/subscriptions');
  await expect(text(page, /will be auto-renewed on/)).toBeVisible();
  await expect(text(page, /has been cancelled/)).toHaveCount(0);
});
