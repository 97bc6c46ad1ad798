import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import {
  expect,
  clearConsoleErrors,
  pressBackKey,
  removeErrorsWithCode,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import {
  buttonMatching,
  CANCELLATION_PATH,
  cancelMembership,
  FILM_LINK,
  getPlanEvents,
  openPlan,
  subscribeAndPay,
  purchaseConfirmation,
  USER_PLANS_PATH,
} from './plans';
import { heading, tab, text } from './screen';
import { setUserPlan, signIn, signOut, USER_ID } from './signIn';

// How the app recognises, renews and cancels the user's plan, and what happens when it ends.

test('recognises subscribers when the phone comes online after an offline launch', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await page.goto('/?network=none');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Plus Pack').filter({ visible: true }).first()).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('plays the titles of the active plan even if the server lists an ended plan first', async ({
  page,
  server,
}) => {
  await signIn(page, server);
  const [endedPlan, activePlan] = ['strimzo_mini', 'strimzo_plus'].map((code) =>
    createSubscription(findPlan(code)),
  );
  await server.control('PUT', `people/${USER_ID}`, {
    plans: [{ ...endedPlan, status: 'cancelled' }, activePlan],
  });
  await startWithLink(page, FILM_LINK);
  await expect(buttonMatching(page, /^Play/)).toBeVisible();
});

test("doesn't sell users their plan again if the phone's clock is wrong", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.clock.setSystemTime(Date.now() + 300 * 24 * 3_600_000);
  await startWithLink(page, 'strimzo://mysubscription/');
  await buttonMatching(page, 'View All Plans').click();
  await buttonMatching(page, /Plus Pack.*Your plan/).click();
  await expect(text(page, 'You already have Plus Pack.')).toBeVisible();
});

test('lets users pay for a plan that could not be renewed', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: -5 });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, /^Could not be renewed on/)).toBeVisible();
  await buttonMatching(page, 'Manage Subscription').click();
  await expect(text(page, /and could not be renewed on \d\d \w+ \d{4}\.$/)).toBeVisible();
  await openPlan(page, 'strimzo_plus');
  await expect(text(page, /^Your Plus Pack could not be renewed on/)).toBeVisible();
  await subscribeAndPay(page);
  await expect(purchaseConfirmation(page)).toBeVisible();
});

test(
  'still plays titles after the user cancels their plan',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 0.01 });
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, /^Renews on/)).toBeVisible();
    await cancelMembership(page);
    await expect(page.getByText('Your membership has been cancelled.')).toBeVisible();
    expect(await getPlanEvents(device)).toMatchObject([
      { name: 'subscription_cancellation_complete', params: { eventValue: 'strimzo_plus' } },
    ]);
    await buttonMatching(page, 'Close').click();
    await expect(buttonMatching(page, 'Close')).toHaveCount(0);

    await device((phone) => phone.links.open('strimzo://mysubscription/'));
    await expect(text(page, 'Not renewing')).toBeVisible();
    await expect(text(page, /^You can watch until/)).toBeVisible();
    await expect(buttonMatching(page, 'Manage Subscription')).toHaveCount(0);
    await startWithLink(page, FILM_LINK);
    await expect(buttonMatching(page, /^Play/)).toBeVisible();
  },
);

test('confirms a cancellation only if the server carries it out', async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const ignoredCancellation = await server.override({
    path: CANCELLATION_PATH,
    method: 'DELETE',
    body: { message: 'OK' },
  });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await expect(page.getByRole('alertdialog')).toContainText('Mini Pack is still set to renew.');
  await buttonMatching(page, 'Not Now').last().click();
  await ignoredCancellation.undo();
  await buttonMatching(page, 'Cancel Membership').click();
  await buttonMatching(page, 'Cancel Membership').last().click();
  await buttonMatching(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
});

test("doesn't show the next user that a plan was cancelled", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  const confirmation = text(page, /^Your membership has been cancelled/);
  await expect(confirmation).toBeVisible();
  await signOut(page);
  await tab(page, 'Home').click();
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(confirmation).toHaveCount(0);
});

test("doesn't treat a plan as ended or cancelled if a gateway returns 404", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, FILM_LINK);
  await expect(buttonMatching(page, 'Play Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.app.toBackground());
  const gatewayOutage = await server.override({ path: 'content/*', status: 404, body: '404 page not found' });
  await server.clearRequests();
  await device((phone) => phone.app.toForeground());
  await server.waitForRequestTo(USER_PLANS_PATH);
  await page.waitForTimeout(1000);
  await expect(buttonMatching(page, 'Play Teesri Ghanti')).toBeVisible();

  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await cancelMembership(page);
  await expect(text(page, /please try again/)).toBeVisible();
  await expect(text(page, /^Your membership has been cancelled/)).toHaveCount(0);
  await gatewayOutage.undo();
  await buttonMatching(page, 'Cancel Membership').last().click();
  await buttonMatching(page, 'Yes').click();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('confirms a cancellation even if the response is lost, and hides the message after an upgrade', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  await page.route(`**/${CANCELLATION_PATH}*`, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  clearConsoleErrors(consoleErrors);

  // The message disappears when the user buys a new plan.
  await device((phone) => phone.links.open('strimzo://mysubscription/'));
  await buttonMatching(page, 'Upgrade Now').first().click();
  await buttonMatching(page, /^Subscribe.*799/).click();
  await buttonMatching(page, 'Pay ₹799').click();
  await buttonMatching(page, 'Pay with UPI').click();
  await expect(page.getByText('You have successfully upgraded to').first()).toBeVisible();
  await tab(page, 'Home').click();
  await expect(text(page, 'Plus Pack').first()).toBeVisible();
  await expect(text(page, /^Your membership has been cancelled/)).toHaveCount(0);
});

test('cancels a plan only once if the user goes back and cancels again', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const heldCancellationResponse = await server.override({
    path: CANCELLATION_PATH,
    method: 'DELETE',
    hold: true,
  });
  await startWithLink(page, 'strimzo://mysubscription/');
  await cancelMembership(page);
  await server.waitForRequestTo(CANCELLATION_PATH, 'DELETE');
  await pressBackKey(device);
  await buttonMatching(page, 'Cancel Membership').click();
  await heldCancellationResponse.release();
  await expect(text(page, /^Your membership has been cancelled/)).toBeVisible();
  expect(await server.getRequests(CANCELLATION_PATH, 'DELETE')).toHaveLength(1);
});

test('cancels a plan only after the user confirms, and finishes even if they go back', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_mini' });
  const dates = { purchase_date: '2026-01-05T12:00:00Z', expiry: '2099-03-07T12:00:00Z' };
  const plan = { ...createSubscription(findPlan('strimzo_mini')), ...dates };
  await server.control('PUT', `people/${USER_ID}`, { plans: [plan] });
  const heldCancellationResponse = await server.override({
    path: CANCELLATION_PATH,
    method: 'DELETE',
    hold: true,
  });
  await startWithLink(page, 'strimzo://mysubscription/');
  await expect(text(page, 'Renews on 07 Mar 2099')).toBeVisible();
  // Opening the cancellation page must not cancel the plan.
  await buttonMatching(page, 'Manage Subscription').click();
  const services = plan.providers.map(({ name }: { name: string }) => name).join(', ');
  await expect(page.getByLabel(services, { exact: true }).last()).toBeVisible();
  await expect(text(page, /^This pack was purchased on 05 Jan 2026 and/)).toBeVisible();
  await buttonMatching(page, 'Cancel Membership').click();
  await expect(text(page, /end of your current billing period i\.e on 07 Mar 2099$/)).toBeVisible();
  await page.getByRole('link', { name: 'help@strimzo.example' }).click();
  await page.getByText('Discard').click();
  expect(await device((phone) => phone.mails)).toHaveLength(1);
  await buttonMatching(page, 'Cancel Membership').last().click();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await buttonMatching(page, 'Not Now').click();
  await expect(text(page, /will be auto-renewed on 07 Mar 2099\.$/)).toBeVisible();
  await pressBackKey(device);
  await cancelMembership(page);
  await server.waitForRequestTo(CANCELLATION_PATH, 'DELETE');
  await pressBackKey(device);
  await expect(text(page, /will be auto-renewed on 07 Mar 2099\.$/)).toBeVisible();
  await heldCancellationResponse.release();
  await expect(text(page, 'You can watch until 07 Mar 2099.')).toBeVisible();
  await expect(buttonMatching(page, 'Cancel Membership')).toHaveCount(0);
  await pressBackKey(device);
  await expect(text(page, 'You can watch until 07 Mar 2099')).toBeVisible();
});

test.describe('on "My Subscription", after a plan has ended', () => {
  /** Gives the user a new plan while the app is in the background, and updates the ended one. */
  async function returnWithNewPlan(server: SampleServer, device: RunOnDevice, endedPlanFields: object = {}) {
    const [endedPlan] = (await server.control<{ plans: object[] }>('GET', `people/${USER_ID}`)).plans;
    const newPlan = { ...createSubscription(findPlan('strimzo_plus')), subscription_id: 'sub_new' };
    await device((phone) => phone.app.toBackground());
    await server.control('PUT', `people/${USER_ID}`, {
      plans: [{ ...endedPlan, ...endedPlanFields }, newPlan],
    });
    await device((phone) => phone.app.toForeground());
  }

  test.beforeEach(async ({ page, server, device }) => {
    await signIn(page, server, { plan: 'strimzo_plus' });
    await startWithLink(page, 'strimzo://mysubscription/');
    await expect(text(page, 'Active')).toBeVisible();
    await device((phone) => phone.app.toBackground());
    await setUserPlan(server, { plan: 'strimzo_plus', daysLeft: -1, status: 'non_renewing' });
    await device((phone) => phone.app.toForeground());
    await expect(text(page, 'Ended')).toBeVisible();
  });

  test('offers to restart it', async ({ page }) => {
    await expect(text(page, /^Your free trial has expired/)).toHaveCount(0);
    await buttonMatching(page, 'Restart Subscription').click();
    await expect(heading(page, 'Plus Pack')).toBeVisible();
  });

  test('no longer offers to restart it once the user buys it again', async ({ page, server, device }) => {
    await returnWithNewPlan(server, device);
    await expect(text(page, 'Active')).toBeVisible();
    await expect(text(page, 'Ended')).toBeVisible();
    await expect(buttonMatching(page, 'Restart Subscription')).toHaveCount(0);
  });

  test("doesn't offer to restart a monthly plan after the user switches to the yearly one", async ({
    page,
    server,
    device,
  }) => {
    // Only the yearly plan is still on sale.
    const monthlyPlanFields = { plan_code: 'strimzo_plus_monthly', duration: undefined };
    const cancellation = { status: 'cancelled', cancellation_date: '2026-02-03T12:00:00Z' };
    await returnWithNewPlan(server, device, { ...monthlyPlanFields, ...cancellation });
    await expect(text(page, 'Active')).toBeVisible();
    await expect(text(page, 'Ended on 03 Feb 2026')).toBeVisible();
    await expect(buttonMatching(page, 'Restart Subscription')).toHaveCount(0);
  });
});
