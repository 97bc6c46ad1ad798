import type { Page } from '@playwright/test';
import {
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  releaseLateResponse,
  RETRY_TIMEOUT,
  test,
  type SampleServer,
} from './app';
import { PLANS_ON_SALE_PATH, USER_PLANS_PATH } from './plans';
import { button, loadingIndicator, heading, openMePage, selectedTab, tab, text } from './screen';
import { seedInterruptedSignIn, setUserPlan, signIn, USER_ID, USER_TOKEN } from './signIn';

/** Returns the names of the languages that are saved on the phone, separated by commas. */
const getSavedLanguages = (page: Page) =>
  page.evaluate(() => {
    const languages = JSON.parse(localStorage.getItem('languages') ?? '{}').selectedLanguages ?? [];
    return languages.map(({ language }: { language: string }) => language).join(', ');
  });

/** Expects For You to request titles in these languages. Ignores other requests to the same endpoint. */
const expectFeedLanguages = (lang: unknown, server: SampleServer) =>
  expect
    .poll(async () =>
      (await server.getRequests('content/v2.1/mobile/re/filter/foryou')).map(({ body }) => body),
    )
    .toContainEqual(expect.objectContaining({ lang }));

test('lets a guest switch tabs and leave the app with the back key', async ({ page, server, device }) => {
  await page.goto('/');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  for (const name of ['Home', 'For You', 'Search', 'Premium']) {
    await tab(page, name).click();
    await expect(selectedTab(page, name)).toBeVisible();
  }
  await button(page, 'Strimzo home').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  await button(page, 'SUBSCRIBE').first().click();
  await expect(button(page, /Subscribe Now/).first()).toBeVisible();
  await pressBackKey(device);
  await expect(selectedTab(page, 'Home')).toBeVisible();
  const firstSeenRequest = await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen');
  expect(firstSeenRequest.body).toMatchObject({ client_id: '', platform: 'android' });

  await pressBackKey(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
});

test("selects the region's languages only on the first launch", async ({ page, server }) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  await page.goto('/');
  await expect.poll(() => getSavedLanguages(page)).toBe('English, Kannada');

  await server.override({ path: 'geo', body: { region: 'TN' } });
  await page.reload();
  await expect(tab(page, 'Home')).toBeVisible();
  await server.waitForRequestTo('content/v3.1/mobile/language');
  expect(await getSavedLanguages(page)).toBe('English, Kannada');

  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages('English,Kannada', server);
});

test('loads recommendations as soon as the region is known', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: 'geo', status: 503 });
  await openHome(page);
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(text(page, 'Recommended For You')).toBeHidden();
  await outage.undo();
  await expect(text(page, 'Recommended For You')).toBeVisible({ timeout: RETRY_TIMEOUT });
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages(expect.stringContaining('English'), server);
  clearConsoleErrors(consoleErrors);
});

test("reloads the filmmakers once the region's languages are known", async ({ page, server }) => {
  const heldRegionResponse = await server.override({ path: 'geo', hold: true });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Filmmakers').click();
  const getRequestedLanguages = async () =>
    (await server.waitForRequestTo('content/v3.1/mobile/onboard/onboard/crews')).query.language;
  expect(await getRequestedLanguages()).toBeFalsy();
  await heldRegionResponse.release();
  await expect.poll(getRequestedLanguages).toContain('English');
});

test("keeps the user's languages when the region's languages arrive later", async ({
  page,
  server,
  device,
}) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  const heldLanguagesResponse = await server.override({
    path: 'content/v3.1/mobile/language',
    query: { module_name: 'Languages' },
    hold: true,
    times: 1,
  });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Languages').click();
  await page.getByRole('button', { name: /Tamil/ }).click();
  await button(page, 'Done').click();
  await expect.poll(() => getSavedLanguages(page)).toContain('Tamil');
  await releaseLateResponse(page, heldLanguagesResponse);
  expect(await getSavedLanguages(page)).toContain('Tamil');
  // Later launches don't select the region's languages either.
  expect(await page.evaluate(() => localStorage.getItem('isOnboarded'))).toBe('true');
  await pressBackKey(device);
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages(expect.stringContaining('Tamil'), server);
});

test('continues as a guest after the session expires', async ({ page, server, device, consoleErrors }) => {
  await signIn(page, server);
  await server.override({ path: USER_PLANS_PATH, auth: USER_TOKEN, status: 500, body: {} });
  const getReportedClientId = async () =>
    ((await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen')).body as { client_id: string })
      .client_id;

  await page.goto('/');
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await expect(tab(page, 'Home')).toBeVisible();
  await pressBackKey(device);
  expect(await getReportedClientId()).toBe(USER_ID);

  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect.poll(getReportedClientId).toBe('');
  const getSavedState = () => page.evaluate(() => localStorage.getItem('root'));
  await expect.poll(getSavedState).not.toContain(USER_ID);
  await expect(selectedTab(page, 'Home')).toBeVisible();

  // After a restart, the user is a guest. A failed request must not ask guests to sign in again.
  await server.override({ path: USER_PLANS_PATH, status: 500, body: {} });
  await server.clearRequests();
  await page.reload();
  expect((await server.waitForRequestTo(USER_PLANS_PATH)).headers).toMatchObject({ auth: '', client_id: '' });
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(page.getByText('Login Required')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

test('returns to Home when the session expires on another page', async ({ page, server, consoleErrors }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await openMePage(page);
  await expect(button(page, 'Logout')).toBeVisible();
  // "Me" also requests the plans. Hold the response, because the error message would cover the next button.
  const heldErrorResponse = await server.override({
    path: USER_PLANS_PATH,
    auth: USER_TOKEN,
    status: 500,
    body: {},
    hold: true,
  });
  await button(page, 'My Subscription').click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
  await heldErrorResponse.release();
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('starts as a guest after an interrupted sign-in', async ({ page, server, device }) => {
  await seedInterruptedSignIn(page);
  await page.addInitScript(() => {
    localStorage.setItem('isOnboarded', 'true');
    localStorage.setItem('languages', JSON.stringify({ selectedLanguages: [{ language: 'Tamil' }] }));
  });
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await openMePage(page);
  await expect(page.getByText('Sign In', { exact: true })).toBeVisible();
  const sentCredentials = (await server.getRequests()).map(({ path, headers }) => [
    headers.auth,
    headers.client_id,
    path,
  ]);
  expect(sentCredentials.filter(([auth, id]) => auth || id)).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('AUTH_DATA_STORAGE_KEY'))).toBeNull();

  await pressBackKey(device);
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages('Tamil', server);
});

test('keeps the user signed in if reading from storage fails once', async ({ page, server }) => {
  await signIn(page, server);
  await page.addInitScript(() => {
    const originalGetItem = localStorage.getItem;
    const seenKeys = new Set<string>();
    Storage.prototype.getItem = function (key: string) {
      const shouldFail = ['root', 'AUTH_DATA_STORAGE_KEY'].includes(key) && !seenKeys.has(key);
      seenKeys.add(key);
      if (shouldFail) throw new Error('The disk is busy');
      return originalGetItem.call(this, key);
    };
  });
  await page.goto('/');
  await openMePage(page);
  await expect(button(page, 'Logout')).toBeVisible();
  expect((await server.waitForRequestTo(USER_PLANS_PATH)).headers).toMatchObject({
    auth: USER_TOKEN,
    client_id: USER_ID,
  });
});

test('asks the user to sign in again if their token is lost', async ({ page, server }) => {
  await signIn(page, server);
  await page.addInitScript(() => localStorage.removeItem('AUTH_DATA_STORAGE_KEY'));
  await page.goto('/');
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await button(page, 'OK').click();
  await openMePage(page);
  await expect(page.getByText('Sign In', { exact: true })).toBeVisible();
});

test.describe('shows the tabs', () => {
  test.use({ hasRequestTimeouts: true });
  test.afterEach(({ consoleErrors }) => clearConsoleErrors(consoleErrors));

  test('while the app retries failed requests', async ({ page, server }) => {
    await page.clock.install();
    await signIn(page, server);
    const outage = await server.override({ path: 'content/*', status: 500, body: {} });
    await page.goto('/');
    await expect(tab(page, 'Home')).toBeVisible();
    await expect(page.getByText('Login Required')).toHaveCount(0);

    await outage.undo();
    await server.clearRequests();
    await page.clock.runFor(60_000);
    await server.waitForRequestTo(USER_PLANS_PATH);
  });

  test('when requests get no response', async ({ page, server }) => {
    await server.override({ path: 'content/*', hold: true });
    await page.goto('/');
    await expect(tab(page, 'Home')).toBeVisible();
  });

  test('when the phone is offline', async ({ page }) => {
    await page.goto('/?network=none');
    await expect(tab(page, 'Home')).toBeVisible();
  });
});

test("retries if a tab's code fails to load", async ({ page, consoleErrors }) => {
  let shouldFail = true;
  await page.route(/\/screens-/, (route) => (shouldFail ? route.abort() : route.continue()));
  await page.goto('/');
  await tab(page, 'Home').click();
  await expect(loadingIndicator(page)).toBeVisible();

  shouldFail = false;
  await expect(page.getByText('Trending Today', { exact: true })).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test("requests Premium's widgets while the plans load, and not again afterwards", async ({
  page,
  server,
}) => {
  const widgetListPath = 'content/v2.1/mobile/widget/list';
  const heldPlansResponse = await server.override({
    path: PLANS_ON_SALE_PATH,
    hold: true,
  });
  await page.goto('/');
  await server.waitForRequestTo(widgetListPath);
  await expect(tab(page, 'Premium')).toHaveCount(0);

  await heldPlansResponse.release();
  await expect(page.getByText('Fresh This Month').first()).toBeVisible();
  expect(await server.getRequests(widgetListPath)).toHaveLength(1);
});

const createVersionResponse = (type: string) => ({
  result: [{ version: '99.0.0', type, message: 'Something better is out' }],
});

test("doesn't let the user skip a required update, even after an offline launch", async ({
  page,
  server,
  device,
}) => {
  await server.override({
    path: 'content/v3/mobile/version',
    body: createVersionResponse('force_upgrade_minimum_version'),
  });
  await page.goto('/?network=none');
  await expect(button(page, 'Try Again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Something better is out')).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByRole('button', { name: 'Close' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Update Now' }).click();
  await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toMatch(/store\/android$/);
});

test('lets the user decline an optional update', async ({ page, server }) => {
  await server.override({ path: 'content/v3/mobile/version', body: createVersionResponse('upgrade_option') });
  await page.goto('/?platform=ios');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Something better is out')).toBeHidden();
});
