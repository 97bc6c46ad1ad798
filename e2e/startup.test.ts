import type { Locator, Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import {
  expect,
  openHome,
  pressBack,
  releaseLateResponse,
  RETRY_TIMEOUT,
  SITE,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { loadingIndicator, button, heading, openMePage, selectedTab, tab, text } from './screen';
import { presetInterruptedSignIn, setUserPlan, signIn, TOKEN } from './signIn';

const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const seriesHeading = (page: Page) => page.getByRole('heading', { name: 'The Monsoon Ledger' });
const [cup] = tournaments;
const cupHeading = (page: Page) => page.getByRole('heading', { name: cup.name });
const CUP_LINK = `${SITE}tournament/cup/${cup.strimzo_id}`;

/** Returns the languages that the phone has stored. */
const getStoredLanguages = (page: Page) =>
  page.evaluate(() => {
    const languages = JSON.parse(localStorage.getItem('languages') ?? '{}').selectedLanguages ?? [];
    return languages.map(({ language }: { language: string }) => language).join(', ');
  });

/** Expects For You to request these languages. The row of services may call the same endpoint at any time. */
const expectFeedLanguages = (lang: unknown, server: SampleServer) =>
  expect
    .poll(async () => (await server.requests('content/v2.1/mobile/re/filter/foryou')).map(({ body }) => body))
    .toContainEqual(expect.objectContaining({ lang }));

test('lets a guest visit each tab and leave with the back key', async ({ page, server, device }) => {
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
  await pressBack(device);
  await expect(selectedTab(page, 'Home')).toBeVisible();
  const firstSeenRequest = await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen');
  expect(firstSeenRequest.body).toMatchObject({ client_id: '', platform: 'android' });

  await pressBack(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
});

test("selects the region's languages only on the first launch", async ({ page, server }) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  await page.goto('/');
  await expect.poll(() => getStoredLanguages(page)).toBe('English, Kannada');

  await server.override({ path: 'geo', body: { region: 'TN' } });
  await page.reload();
  await expect(tab(page, 'Home')).toBeVisible();
  await server.waitForRequestTo('content/v3.1/mobile/language');
  expect(await getStoredLanguages(page)).toBe('English, Kannada');

  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages('English,Kannada', server);
});

test('loads recommendations once a retry of the region request succeeds', async ({
  page,
  server,
  consoleErrors,
}) => {
  const failedRegion = await server.override({ path: 'geo', status: 503 });
  await openHome(page);
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(text(page, 'Recommended For You')).toBeHidden();
  await failedRegion.undo();
  await expect(text(page, 'Recommended For You')).toBeVisible({ timeout: RETRY_TIMEOUT });
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages(expect.stringContaining('English'), server);
  consoleErrors.length = 0;
});

test("loads filmmakers for the region's languages when a delayed region arrives", async ({
  page,
  server,
}) => {
  const heldRegion = await server.override({ path: 'geo', hold: true });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Filmmakers').click();
  const getRequestedLanguages = async () =>
    (await server.waitForRequestTo('content/v3.1/mobile/onboard/onboard/crews')).query.language;
  expect(await getRequestedLanguages()).toBeFalsy();
  await heldRegion.release();
  await expect.poll(getRequestedLanguages).toContain('English');
});

test("doesn't replace the user's languages when those of the region arrive later", async ({
  page,
  server,
  device,
}) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  const heldLanguages = await server.override({
    ...{ path: 'content/v3.1/mobile/language', query: { module_name: 'Languages' } },
    ...{ hold: true, times: 1 },
  });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Languages').click();
  await page.getByRole('button', { name: /Tamil/ }).click();
  await button(page, 'Done').click();
  await expect.poll(() => getStoredLanguages(page)).toContain('Tamil');
  await releaseLateResponse(page, heldLanguages);
  expect(await getStoredLanguages(page)).toContain('Tamil');
  // Later launches don't select the region's languages either.
  expect(await page.evaluate(() => localStorage.getItem('isOnboarded'))).toBe('true');
  await pressBack(device);
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages(expect.stringContaining('Tamil'), server);
});

test('continues as a guest after the session has expired', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await server.override({ path: USER_PLANS, auth: TOKEN, status: 500, body: {} });
  const getReportedClientId = async () =>
    ((await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen')).body as { client_id: string })
      .client_id;

  await page.goto('/');
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await expect(tab(page, 'Home')).toBeVisible();
  await pressBack(device);
  expect(await getReportedClientId()).toBe('kx-7');

  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect.poll(getReportedClientId).toBe('');
  const getStoredState = () => page.evaluate(() => localStorage.getItem('root'));
  await expect.poll(getStoredState).not.toContain('kx-7');
  await expect(selectedTab(page, 'Home')).toBeVisible();

  // After a restart, the user is a guest. A failed request must not ask guests to sign in again.
  await server.override({ path: USER_PLANS, status: 500, body: {} });
  await server.clearRequests();
  await page.reload();
  expect((await server.waitForRequestTo(USER_PLANS)).headers).toMatchObject({ auth: '', client_id: '' });
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(page.getByText('Login Required')).toHaveCount(0);
  // The browser itself logs failed requests.
  consoleErrors.length = 0;
});

test('returns to Home when the session expires on another page', async ({ page, server, consoleErrors }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await openMePage(page);
  await expect(button(page, 'Logout')).toBeVisible();
  // "Me" also requests the plans. Its error would cover the button to the next page, so hold the response.
  const heldRefusal = await server.override({
    ...{ path: USER_PLANS, auth: TOKEN, status: 500, body: {} },
    hold: true,
  });
  await button(page, 'My Subscription').click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
  await heldRefusal.release();
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  consoleErrors.length = 0;
});

test('starts as a guest after an interrupted sign-in', async ({ page, server, device }) => {
  await presetInterruptedSignIn(page);
  await page.addInitScript(() => {
    localStorage.setItem('isOnboarded', 'true');
    localStorage.setItem('languages', JSON.stringify({ selectedLanguages: [{ language: 'Tamil' }] }));
  });
  await setUserPlan(server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await openMePage(page);
  await expect(page.getByText('Sign In', { exact: true })).toBeVisible();
  const sentCredentials = (await server.requests()).map(({ path, headers }) => [
    headers.auth,
    headers.client_id,
    path,
  ]);
  expect(sentCredentials.filter(([auth, id]) => auth || id)).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('AUTH_DATA_STORAGE_KEY'))).toBeNull();

  await pressBack(device);
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedLanguages('Tamil', server);
});

test('keeps the user signed in if reading the storage fails once', async ({ page, server }) => {
  await signIn(page, server);
  await page.addInitScript(() => {
    const originalGetItem = localStorage.getItem;
    const failedKeys = new Set<string>();
    Storage.prototype.getItem = function (key: string) {
      const isFirst = ['root', 'AUTH_DATA_STORAGE_KEY'].includes(key) && !failedKeys.has(key);
      failedKeys.add(key);
      if (isFirst) throw new Error('The disk is busy');
      return originalGetItem.call(this, key);
    };
  });
  await page.goto('/');
  await openMePage(page);
  await expect(button(page, 'Logout')).toBeVisible();
  expect(
    (await server.waitForRequestTo('content/v4.1/mobile/plansubscribe/getusersubscription')).headers,
  ).toMatchObject({
    auth: 'token-7',
    client_id: 'kx-7',
  });
});

test('asks users whose token is lost to sign in again', async ({ page, server }) => {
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
  test.afterEach(({ consoleErrors }) => {
    // The browser itself logs failed requests.
    consoleErrors.length = 0;
  });

  test('when every request fails', async ({ page, server }) => {
    await page.clock.install();
    await signIn(page, server);
    const outage = await server.override({ path: 'content/*', status: 500, body: {} });
    await page.goto('/');
    await expect(tab(page, 'Home')).toBeVisible();
    await expect(page.getByText('Login Required')).toHaveCount(0);

    // The app requests the user's plans again.
    await outage.undo();
    await server.clearRequests();
    await page.clock.runFor(60_000);
    await server.waitForRequestTo('content/v4.1/mobile/plansubscribe/getusersubscription');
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

test('retries loading the code of a tab', async ({ page, consoleErrors }) => {
  let isBroken = true;
  await page.route(/\/screens-/, (route) => (isBroken ? route.abort() : route.continue()));
  await page.goto('/');
  await tab(page, 'Home').click();
  await expect(loadingIndicator(page)).toBeVisible();

  isBroken = false;
  await expect(page.getByText('Trending Today', { exact: true })).toBeVisible();
  // The browser itself logs the file that failed to load.
  consoleErrors.length = 0;
});

test("requests the first tab's list only once while the plans are loading", async ({ page, server }) => {
  const listPath = 'content/v2.1/mobile/widget/list';
  const heldPlans = await server.override({
    path: 'content/v2.1/web/subscriptionplans/getplans',
    hold: true,
  });
  await page.goto('/');
  await server.waitForRequestTo(listPath);
  await expect(tab(page, 'Premium')).toHaveCount(0);

  await heldPlans.release();
  await expect(page.getByText('Fresh This Month').first()).toBeVisible();
  expect(await server.requests(listPath)).toHaveLength(1);
});

const createVersionRule = (type: string) => ({
  result: [{ version: '99.0.0', type, message: 'Something better is out' }],
});

test('blocks the app until a required update is installed', async ({ page, server, device }) => {
  await server.override({
    path: 'content/v3/mobile/version',
    body: createVersionRule('force_upgrade_minimum_version'),
  });
  await page.goto('/?network=none');
  await expect(button(page, 'Try Again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Something better is out')).toBeVisible();
  await pressBack(device);
  await expect(page.getByRole('button', { name: 'Close' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Update Now' }).click();
  await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toMatch(/store\/android$/);
});

test('lets the user decline an optional update', async ({ page, server }) => {
  await server.override({ path: 'content/v3/mobile/version', body: createVersionRule('upgrade_option') });
  await page.goto('/?platform=ios');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Something better is out')).toBeHidden();
});

test('opens the page of a link at launch or while the app is running', async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(seriesHeading(page)).toBeVisible();
  await pressBack(device);
  await expect(tab(page, 'Home')).toBeVisible();

  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupHeading(page)).toBeVisible();
});

for (const [target, link, name, expectedRequest] of [
  ['a person', 'people/harjot-lindqvist', 'Harjot Lindqvist', ['cast/seo/url/people', 'harjot-lindqvist']],
  ['a tournament', `tournament/cup/${cup.strimzo_id}`, cup.name, undefined],
  [
    'a short film on the fast mobile site',
    'amp/short-film/low-tide/low-tide',
    'Low Tide',
    ['movie/seo/url', 'low-tide/low-tide'],
  ],
] as const)
  test(`opens the page of ${target} if its link launches the app`, async ({ page, server, device }) => {
    await startWithLink(page, link);
    await expect(text(page, name).first()).toBeVisible();
    if (expectedRequest) {
      const { query } = await server.waitForRequestTo(`content/v3.1/mobile/${expectedRequest[0]}`);
      expect(query.seoUrl).toBe(expectedRequest[1]);
    }
    await pressBack(device);
    await expect(tab(page, 'Home')).toBeVisible();
  });

test('keeps the open pages below the page of a link', async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(seriesHeading(page)).toBeVisible();
  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupHeading(page)).toBeVisible();

  // A title's page is already open further down.
  await device((phone, site) => phone.links.open(`${site}movie/film/teesri-ghanti`), SITE);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await pressBack(device);
  await expect(cupHeading(page)).toBeVisible();
  await pressBack(device);
  await expect(seriesHeading(page)).toBeVisible();

  // A link doesn't replace a title in front either.
  for (let times = 0; times < 2; times += 1)
    await device((phone, site) => phone.links.open(`${site}movie/film/teesri-ghanti`), SITE);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await pressBack(device);
  await expect(seriesHeading(page)).toBeVisible();
});

test('rejects an invalid link at launch or while the app is running', async ({ page, device }) => {
  await page.goto(`/?link=${encodeURIComponent(`javascript:alert(1)//${SITE}news/`)}`);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await device((phone) => phone.links.open('strimzo:%%%'));
  await expect(page.getByText('Failed to open content, please try again later.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  expect(await device((phone) => phone.inAppBrowser.opened)).toEqual([]);
});

test("shows the tabs while a link to a plan waits for the user's own plan", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: 1.5 });
  await page.addInitScript(() => localStorage.setItem('HAS_ONBOARDED', 'true'));
  const heldPlans = await server.override({ path: USER_PLANS, hold: true });
  await startWithLink(page, 'plans/strimzo_mini');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await heldPlans.release();
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await pressBack(device);
  await pressBack(device);
  await expect(text(page, '1 DAY TO GO')).toBeVisible();
  await expect(button(page, 'SUBSCRIBE')).toBeVisible();
});

test('starts on For You without delay if a link leads there', async ({ page }) => {
  await startWithLink(page, 'foryou');
  await expect(selectedTab(page, 'For You')).toBeVisible();
  await expect(page.getByLabel('Strimzo is starting')).toHaveCount(0, { timeout: 5000 });
});

test('keeps the tabs below the page of a push notification that launched the app', async ({
  page,
  device,
}) => {
  await page.goto(`/?push=${encodeURIComponent('strimzo://show/service7/series/the-monsoon-ledger')}`);
  await expect(seriesHeading(page)).toBeVisible();
  await pressBack(device);
  await expect(tab(page, 'Home')).toBeVisible();
});

test('opens the page of a push notification only once if its link arrives too', async ({ page, device }) => {
  await page.goto('/');
  await expect(tab(page, 'Home')).toBeVisible();
  await device((phone) => {
    const link = 'strimzo://show/service7/series/the-monsoon-ledger';
    phone.push.click(link);
    phone.links.open(link);
  });
  await expect(seriesHeading(page)).toBeVisible();
  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupHeading(page)).toBeVisible();
  await pressBack(device);
  await expect(seriesHeading(page)).toBeVisible();
  await pressBack(device);
  await expect(tab(page, 'Home')).toBeVisible();
});

test("keeps buttons clear of Android's navigation keys", async ({ page }) => {
  const navigationBarHeight = 48;
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setSafeAreaInsetsOverride', {
    insets: { bottom: navigationBarHeight, bottomMax: navigationBarHeight },
  });
  await page.goto('/');
  await tab(page, 'For You').click();

  const getEdges = async (target: Locator) => {
    const { y, height } = (await target.boundingBox())!;
    return { top: y, bottom: y + height };
  };
  const usableHeight = page.viewportSize()!.height - navigationBarHeight;
  const feed = page.getByTestId('feed');
  await expect(feed).toBeVisible();
  const tabBarEdges = await getEdges(page.getByRole('tablist'));
  expect((await getEdges(feed)).bottom).toBeCloseTo(tabBarEdges.top, 0);
  expect((await getEdges(tab(page, 'For You'))).bottom).toBeLessThanOrEqual(usableHeight);

  await page.getByRole('button', { name: 'Filter' }).filter({ visible: true }).click();
  await expect(page.getByText('Content Ratings')).toBeVisible();
  const applyButton = page.getByRole('button', { name: 'Filter', exact: true }).filter({ visible: true });
  expect((await getEdges(applyButton)).bottom).toBeLessThanOrEqual(usableHeight);
});

test("places all headers at the same height below an iPhone's notch", async ({ page }) => {
  const notchHeight = 47;
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setSafeAreaInsetsOverride', {
    insets: { top: notchHeight, topMax: notchHeight },
  });
  await page.goto('/?platform=ios');

  const headerTops: number[] = [];
  for (const name of ['Home', 'Search']) {
    await tab(page, name).click();
    const profileButton = page
      .getByRole('button', { name: 'Profile and settings' })
      .filter({ visible: true });
    headerTops.push((await profileButton.boundingBox())!.y);
  }
  expect(headerTops[0]).toBeGreaterThanOrEqual(notchHeight);
  expect(headerTops[1]).toBeCloseTo(headerTops[0], 0);
});

test('accepts a press if the page moves before the finger is lifted', async ({ page }) => {
  await page.goto('/');
  await openMePage(page);
  await button(page, 'Back').hover();
  await page.mouse.down();
  await page.locator('#root').evaluate((app) => (app.style.transform = 'translateX(100px)'));
  await page.mouse.up();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});
