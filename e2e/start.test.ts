import type { Locator, Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import {
  releaseLateResponse,
  expect,
  openHome,
  SITE,
  RETRY_TIMEOUT,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import { loadingIndicator, button, heading, openMePage, selectedTab, tab, text } from './screen';
import { presetInterruptedSignIn, setUserPlan, signIn, TOKEN } from './signIn';

const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const titlePage = (page: Page) => page.getByRole('heading', { name: 'The Monsoon Ledger' });
const [cup] = tournaments;
const cupPage = (page: Page) => page.getByRole('heading', { name: cup.name });
const CUP_LINK = `${SITE}tournament/cup/${cup.strimzo_id}`;

/** Returns the languages that the phone has stored. */
const chosenLanguages = (page: Page) =>
  page.evaluate(() => {
    const languages = JSON.parse(localStorage.getItem('languages') ?? '{}').selectedLanguages ?? [];
    return languages.map(({ language }: { language: string }) => language).join(', ');
  });

/** Expects For You to request titles in these languages. The row of services may call the same endpoint at any time. */
const expectFeedIn = (lang: unknown, server: SampleServer) =>
  expect
    .poll(async () => (await server.requests('content/v2.1/mobile/re/filter/foryou')).map(({ body }) => body))
    .toContainEqual(expect.objectContaining({ lang }));

test('lets a guest start, visit each tab, and leave with the back key', async ({ page, server, device }) => {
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
  await device((phone) => phone.backKey.press());
  await expect(selectedTab(page, 'Home')).toBeVisible();
  const firstSeen = await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen');
  expect(firstSeen.body).toMatchObject({ client_id: '', platform: 'android' });

  await device((phone) => phone.backKey.press());
  expect(await device((phone) => phone.backKey.timesLeft())).toBe(1);
});

test('selects the first languages by region, and keeps them after a restart', async ({ page, server }) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  await page.goto('/');
  await expect.poll(() => chosenLanguages(page)).toBe('English, Kannada');

  await server.override({ path: 'geo', body: { region: 'TN' } });
  await page.reload();
  await expect(tab(page, 'Home')).toBeVisible();
  await server.waitForRequestTo('content/v3.1/mobile/language');
  expect(await chosenLanguages(page)).toBe('English, Kannada');

  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedIn('English,Kannada', server);
});

test('loads languages and recommendations despite a first start in poor reception', async ({
  page,
  server,
  consoleErrors,
}) => {
  const geo = await server.override({ path: 'geo', status: 503 });
  await openHome(page);
  await expect(text(page, 'Trending Today')).toBeVisible();
  await expect(text(page, 'Recommended For You')).toBeHidden();
  await geo.undo();
  await expect(text(page, 'Recommended For You')).toBeVisible({ timeout: RETRY_TIMEOUT });
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedIn(expect.stringContaining('English'), server);
  consoleErrors.length = 0;
});

test("loads filmmakers for the region's languages, even if it arrives late", async ({ page, server }) => {
  const region = await server.override({ path: 'geo', hold: true });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Filmmakers').click();
  const languages = async () =>
    (await server.waitForRequestTo('content/v3.1/mobile/onboard/onboard/crews')).query.language;
  expect(await languages()).toBeFalsy();
  await region.release();
  await expect.poll(languages).toContain('English');
});

test("keeps the user's languages if those of the region only arrive later", async ({
  page,
  server,
  device,
}) => {
  await server.override({ path: 'geo', body: { region: 'KA', regionName: 'Karnataka', country: 'India' } });
  const late = await server.override({
    ...{ path: 'content/v3.1/mobile/language', query: { module_name: 'Languages' } },
    ...{ hold: true, times: 1 },
  });
  await page.goto('/');
  await openMePage(page);
  await text(page, 'My Languages').click();
  await page.getByRole('button', { name: /Tamil/ }).click();
  await button(page, 'Done').click();
  await expect.poll(() => chosenLanguages(page)).toContain('Tamil');
  await releaseLateResponse(page, late);
  expect(await chosenLanguages(page)).toContain('Tamil');
  // Later starts need not ask for the region, and later choices don't count as the first.
  expect(await page.evaluate(() => localStorage.getItem('isOnboarded'))).toBe('true');
  await device((phone) => phone.backKey.press());
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedIn(expect.stringContaining('Tamil'), server);
});

test('signs out after an expired session on "OK", and continues as a guest', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await server.override({ path: USER_PLANS, auth: TOKEN, status: 500, body: {} });
  const firstSeenAs = async () =>
    ((await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen')).body as { client_id: string })
      .client_id;

  await page.goto('/');
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  await expect(tab(page, 'Home')).toBeVisible();
  await device((phone) => phone.backKey.press());
  expect(await firstSeenAs()).toBe('kx-7');

  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect.poll(firstSeenAs).toBe('');
  const kept = () => page.evaluate(() => localStorage.getItem('root'));
  await expect.poll(kept).not.toContain('kx-7');
  await expect(selectedTab(page, 'Home')).toBeVisible();

  // The next start is a guest's. They have no session that could expire, however often the server fails.
  await server.override({ path: USER_PLANS, status: 500, body: {} });
  await server.clearRequests();
  await page.reload();
  expect((await server.waitForRequestTo(USER_PLANS)).headers).toMatchObject({ auth: '', client_id: '' });
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(page.getByText('Login Required')).toHaveCount(0);
  // The browser itself logs failed requests.
  consoleErrors.length = 0;
});

test('returns to Home if a page behind "Me" finds that the session has expired', async ({
  page,
  server,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await page.goto('/');
  await openMePage(page);
  await expect(button(page, 'Logout')).toBeVisible();
  // "Me" also requests the plans. Its error would cover the button to the next page, so hold the answer back.
  const refusal = await server.override({
    ...{ path: USER_PLANS, auth: TOKEN, status: 500, body: {} },
    hold: true,
  });
  await button(page, 'My Subscription').click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
  await refusal.release();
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
  const sent = (await server.requests()).map(({ path, headers }) => [headers.auth, headers.client_id, path]);
  expect(sent.filter(([auth, id]) => auth || id)).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('AUTH_DATA_STORAGE_KEY'))).toBeNull();

  await device((phone) => phone.backKey.press());
  await server.clearRequests();
  await tab(page, 'For You').click();
  await expectFeedIn('Tamil', server);
});

test('keeps the user signed in if the storage fails once', async ({ page, server }) => {
  await signIn(page, server);
  await page.addInitScript(() => {
    const read = localStorage.getItem;
    const refused = new Set<string>();
    Storage.prototype.getItem = function (key: string) {
      const isFirst = ['root', 'AUTH_DATA_STORAGE_KEY'].includes(key) && !refused.has(key);
      refused.add(key);
      if (isFirst) throw new Error('The disk is busy');
      return read.call(this, key);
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

  test('when every request fails, without signing the user out', async ({ page, server }) => {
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

  test('when no request is ever answered', async ({ page, server }) => {
    await server.override({ path: 'content/*', hold: true });
    await page.goto('/');
    await expect(tab(page, 'Home')).toBeVisible();
  });

  test('without a connection', async ({ page }) => {
    await page.goto('/?network=none');
    await expect(tab(page, 'Home')).toBeVisible();
  });
});

test('waits for the screen of a tab to load, even over a broken connection', async ({
  page,
  consoleErrors,
}) => {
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

test('requests the list of the first tab once, while the plans are still loading', async ({
  page,
  server,
}) => {
  const LIST = 'content/v2.1/mobile/widget/list';
  const plans = await server.override({ path: 'content/v2.1/web/subscriptionplans/getplans', hold: true });
  await page.goto('/');
  await server.waitForRequestTo(LIST);
  await expect(tab(page, 'Premium')).toHaveCount(0);

  await plans.release();
  await expect(page.getByText('Fresh This Month').first()).toBeVisible();
  expect(await server.requests(LIST)).toHaveLength(1);
});

test('forces an update of old versions, and offers it for newer ones', async ({ page, server, device }) => {
  const rule = (type: string) => ({
    result: [{ version: '99.0.0', type, message: 'Something better is out' }],
  });
  const forced = await server.override({
    path: 'content/v3/mobile/version',
    body: rule('force_upgrade_minimum_version'),
  });
  await page.goto('/?network=none');
  await expect(button(page, 'Try Again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(page.getByText('Something better is out')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(page.getByRole('button', { name: 'Close' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Update Now' }).click();
  await expect.poll(() => device((phone) => phone.links.opened.at(-1))).toMatch(/store\/android$/);

  await forced.undo();
  await server.override({ path: 'content/v3/mobile/version', body: rule('upgrade_option') });
  await page.goto('/?platform=ios');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Something better is out')).toBeHidden();
});

test('opens the page of a link, at launch and while the app is running', async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(titlePage(page)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(tab(page, 'Home')).toBeVisible();

  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupPage(page)).toBeVisible();
});

for (const [what, link, name, asks] of [
  ['a person', 'people/harjot-lindqvist', 'Harjot Lindqvist', ['cast/seo/url/people', 'harjot-lindqvist']],
  ['a tournament', `tournament/cup/${cup.strimzo_id}`, cup.name, undefined],
  [
    'a short film on the fast mobile site',
    'amp/short-film/low-tide/low-tide',
    'Low Tide',
    ['movie/seo/url', 'low-tide/low-tide'],
  ],
] as const)
  test(`opens the page when a link to ${what} launches the app`, async ({ page, server, device }) => {
    await startWithLink(page, link);
    await expect(text(page, name).first()).toBeVisible();
    if (asks) {
      const { query } = await server.waitForRequestTo(`content/v3.1/mobile/${asks[0]}`);
      expect(query.seoUrl).toBe(asks[1]);
    }
    await device((phone) => phone.backKey.press());
    await expect(tab(page, 'Home')).toBeVisible();
  });

test("leaves the pages below a link's page unchanged", async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(titlePage(page)).toBeVisible();
  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupPage(page)).toBeVisible();

  // A title's page is already open further down.
  await device((phone, site) => phone.links.open(`${site}movie/film/teesri-ghanti`), SITE);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(cupPage(page)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(titlePage(page)).toBeVisible();

  // A link doesn't replace a title in front either.
  for (let taps = 0; taps < 2; taps += 1)
    await device((phone, site) => phone.links.open(`${site}movie/film/teesri-ghanti`), SITE);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(titlePage(page)).toBeVisible();
});

test('survives an invalid link, at launch and while the app is running', async ({ page, device }) => {
  await page.goto(`/?link=${encodeURIComponent(`javascript:alert(1)//${SITE}news/`)}`);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await device((phone) => phone.links.open('strimzo:%%%'));
  await expect(page.getByText('Failed to open content, please try again later.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  expect(await device((phone) => phone.inAppBrowser.opened)).toEqual([]);
});

test("shows the tabs before the page of a link to plans while the user's own plan is loading", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: 1.5 });
  await page.addInitScript(() => localStorage.setItem('HAS_ONBOARDED', 'true'));
  const plans = await server.override({ path: USER_PLANS, hold: true });
  await startWithLink(page, 'plans/strimzo_mini');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await plans.release();
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await device((phone) => phone.backKey.press());
  await expect(text(page, '1 DAY TO GO')).toBeVisible();
  await expect(button(page, 'SUBSCRIBE')).toBeVisible();
});

test('starts on For You without delay if a link leads there', async ({ page }) => {
  await startWithLink(page, 'foryou');
  await expect(selectedTab(page, 'For You')).toBeVisible();
  await expect(page.getByLabel('Strimzo is starting')).toHaveCount(0, { timeout: 5000 });
});

test('opens the notification that launched the app on top of the tabs', async ({ page, device }) => {
  await page.goto(`/?push=${encodeURIComponent('strimzo://show/service7/series/the-monsoon-ledger')}`);
  await expect(titlePage(page)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(tab(page, 'Home')).toBeVisible();
});

test('opens a notification once, even if its link arrives too, and follows later links', async ({
  page,
  device,
}) => {
  await page.goto('/');
  await expect(tab(page, 'Home')).toBeVisible();
  await device((phone) => {
    const link = 'strimzo://show/service7/series/the-monsoon-ledger';
    phone.push.click(link);
    phone.links.open(link);
  });
  await expect(titlePage(page)).toBeVisible();
  await device((phone, url) => phone.links.open(url), CUP_LINK);
  await expect(cupPage(page)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(titlePage(page)).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(tab(page, 'Home')).toBeVisible();
});

test("keeps buttons clear of Android's navigation keys, without a gap above the tabs", async ({ page }) => {
  const KEYS = 48;
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: KEYS, bottomMax: KEYS } });
  await page.goto('/');
  await tab(page, 'For You').click();

  const placeOf = async (target: Locator) => {
    const { y, height } = (await target.boundingBox())!;
    return { top: y, bottom: y + height };
  };
  const free = page.viewportSize()!.height - KEYS;
  const feed = page.getByTestId('feed');
  await expect(feed).toBeVisible();
  const tabs = await placeOf(page.getByRole('tablist'));
  expect((await placeOf(feed)).bottom).toBeCloseTo(tabs.top, 0);
  expect((await placeOf(tab(page, 'For You'))).bottom).toBeLessThanOrEqual(free);

  await page.getByRole('button', { name: 'Filter' }).filter({ visible: true }).click();
  await expect(page.getByText('Content Ratings')).toBeVisible();
  const apply = page.getByRole('button', { name: 'Filter', exact: true }).filter({ visible: true });
  expect((await placeOf(apply)).bottom).toBeLessThanOrEqual(free);
});

test("places all headers at the same height below an iPhone's notch", async ({ page }) => {
  const NOTCH = 47;
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: NOTCH, topMax: NOTCH } });
  await page.goto('/?platform=ios');

  const heights: number[] = [];
  for (const name of ['Home', 'Search']) {
    await tab(page, name).click();
    const profile = page.getByRole('button', { name: 'Profile and settings' }).filter({ visible: true });
    heights.push((await profile.boundingBox())!.y);
  }
  expect(heights[0]).toBeGreaterThanOrEqual(NOTCH);
  expect(heights[1]).toBeCloseTo(heights[0], 0);
});

test('counts a press for its button even if the page slides away before it ends', async ({ page }) => {
  await page.goto('/');
  await openMePage(page);
  await button(page, 'Back').hover();
  await page.mouse.down();
  await page.locator('#root').evaluate((app) => (app.style.transform = 'translateX(100px)'));
  await page.mouse.up();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});
