import type { Page } from '@playwright/test';
import { news } from '../sample-server/catalogue/editorial.mjs';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import {
  expect,
  pressBackKey,
  releaseLateResponse,
  removeErrorsWithCode,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
} from './app';
import { PLANS_ON_SALE_PATH, USER_PLANS_PATH } from './plans';
import { button, heading, selectedTab, tab, text } from './screen';
import { signIn } from './signIn';

const TITLE_DETAILS_PATH = 'content/v3.1/mobile/movie/seo/url';
const WIDGETS_PATH = 'content/v2.1/mobile/widget/list';
const FILM_URL = `${SITE}movie/film/teesri-ghanti`;

const seriesHeading = (page: Page) => page.getByRole('heading', { name: 'The Monsoon Ledger' });
const [cup] = tournaments;
const cupHeading = (page: Page) => page.getByRole('heading', { name: cup.name });
const CUP_URL = `${SITE}tournament/cup/${cup.strimzo_id}`;
const couponMessage = (page: Page) => text(page, /^Code BARISH applied!/);

/** Opens a link while the app is running. */
const openLink = (device: RunOnDevice, link: string) => device((phone, url) => phone.links.open(url), link);
const openPlanLink = (device: RunOnDevice, path: string) =>
  openLink(device, `strimzo://plans/${path}?utm_source=mail`);

test('opens a link over the tabs if it arrives during startup', async ({ page, server, device }) => {
  const heldPlansResponse = await server.override({ path: PLANS_ON_SALE_PATH, hold: true });
  await page.goto('/');
  await server.waitForRequestTo(PLANS_ON_SALE_PATH);
  await openLink(device, FILM_URL);
  await heldPlansResponse.release();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await pressBackKey(device);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('loads a film before the tabs if a link to it launches the app', async ({ page, server }) => {
  const heldPlansResponse = await server.override({ path: PLANS_ON_SALE_PATH, hold: true });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  await server.waitForRequestTo(TITLE_DETAILS_PATH);
  // Without a launch link, the app would prefetch the Premium tab's widgets while the plans on sale load.
  expect(await server.getRequests(WIDGETS_PATH)).toEqual([]);
  await heldPlansResponse.release();
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await server.waitForRequestTo(WIDGETS_PATH);
  expect(await server.getRequests(TITLE_DETAILS_PATH)).toHaveLength(1);
});

test('opens links both at launch and while the app is running', async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(seriesHeading(page)).toBeVisible();
  await pressBackKey(device);
  await expect(tab(page, 'Home')).toBeVisible();

  await openLink(device, CUP_URL);
  await expect(cupHeading(page)).toBeVisible();
});

for (const { target, link, name, expectedRequest } of [
  {
    target: 'a person',
    link: 'people/harjot-lindqvist',
    name: 'Harjot Lindqvist',
    expectedRequest: { path: 'content/v3.1/mobile/cast/seo/url/people', seoUrl: 'harjot-lindqvist' },
  },
  { target: 'a tournament', link: `tournament/cup/${cup.strimzo_id}`, name: cup.name },
  {
    target: 'a short film on the AMP site',
    link: 'amp/short-film/low-tide/low-tide',
    name: 'Low Tide',
    expectedRequest: { path: TITLE_DETAILS_PATH, seoUrl: 'low-tide/low-tide' },
  },
])
  test(`opens a link to ${target} at launch`, async ({ page, server, device }) => {
    await startWithLink(page, link);
    await expect(text(page, name).first()).toBeVisible();
    if (expectedRequest) {
      const { query } = await server.waitForRequestTo(expectedRequest.path);
      expect(query.seoUrl).toBe(expectedRequest.seoUrl);
    }
    await pressBackKey(device);
    await expect(tab(page, 'Home')).toBeVisible();
  });

test('opens links on top of the pages that are already open', async ({ page, device }) => {
  await startWithLink(page, 'movie/series/the-monsoon-ledger');
  await expect(seriesHeading(page)).toBeVisible();
  await openLink(device, CUP_URL);
  await expect(cupHeading(page)).toBeVisible();

  // The link must open a new page, not go back to the series that is already open underneath.
  await openLink(device, FILM_URL);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await pressBackKey(device);
  await expect(cupHeading(page)).toBeVisible();
  await pressBackKey(device);
  await expect(seriesHeading(page)).toBeVisible();

  // A link also opens on top of another title, but following it twice must open only one page.
  for (let times = 0; times < 2; times += 1) await openLink(device, FILM_URL);
  await expect(page.getByRole('heading', { name: 'Teesri Ghanti' })).toBeVisible();
  await pressBackKey(device);
  await expect(seriesHeading(page)).toBeVisible();
});

test('rejects invalid links, both at launch and while the app is running', async ({ page, device }) => {
  await page.goto(`/?link=${encodeURIComponent(`javascript:alert(1)//${SITE}news/`)}`);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await openLink(device, 'strimzo:%%%');
  await expect(page.getByText('Failed to open content, please try again later.')).toBeVisible();
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  expect(await device((phone) => phone.inAppBrowser.opened)).toEqual([]);
});

test("opens the plan from a link as soon as the user's own plans have loaded", async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server, { plan: 'strimzo_one', daysLeft: 1.5 });
  await page.addInitScript(() => localStorage.setItem('HAS_ONBOARDED', 'true'));
  const heldUserPlansResponse = await server.override({ path: USER_PLANS_PATH, hold: true });
  await startWithLink(page, 'plans/strimzo_mini');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await heldUserPlansResponse.release();
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await pressBackKey(device);
  await pressBackKey(device);
  await expect(text(page, '1 DAY TO GO')).toBeVisible();
  await expect(button(page, 'SUBSCRIBE')).toBeVisible();
});

test('opens For You without delay if a link to it launches the app', async ({ page }) => {
  await startWithLink(page, 'foryou');
  await expect(selectedTab(page, 'For You')).toBeVisible();
  await expect(page.getByLabel('Strimzo is starting')).toHaveCount(0, { timeout: 5000 });
});

test('returns to the tabs from a page that a push notification opened at launch', async ({
  page,
  device,
}) => {
  await page.goto(`/?push=${encodeURIComponent('strimzo://show/service7/series/the-monsoon-ledger')}`);
  await expect(seriesHeading(page)).toBeVisible();
  await pressBackKey(device);
  await expect(tab(page, 'Home')).toBeVisible();
});

test('opens the page of a push notification only once, even if the app also receives its link', async ({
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
  await expect(seriesHeading(page)).toBeVisible();
  await openLink(device, CUP_URL);
  await expect(cupHeading(page)).toBeVisible();
  await pressBackKey(device);
  await expect(seriesHeading(page)).toBeVisible();
  await pressBackKey(device);
  await expect(tab(page, 'Home')).toBeVisible();
});

test('opens Premium each time its link is opened', async ({ page, device }) => {
  await page.goto('/');
  for (let times = 0; times < 2; times += 1) {
    await tab(page, 'Home').click();
    await expect(selectedTab(page, 'Home')).toBeVisible();
    await openLink(device, 'strimzo://premium/?utm_source=mail');
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  }
});

test('opens an article over the current page, with links back to the app', async ({ page, device }) => {
  await page.goto('/');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  await openLink(device, 'strimzo://profile');
  await page.getByPlaceholder('Enter Email or Mobile Number').fill('98000');
  const [article] = news;
  await openLink(device, SITE + article.permalink);
  const website = page.frameLocator('iframe');
  await expect(website.getByRole('heading', { name: article.headline })).toBeVisible();
  expect(await device((phone) => phone.inAppBrowser.opened)).toEqual([SITE + article.permalink]);

  // On the website, title pages link back to the app.
  const titleLink = website.getByRole('link').last();
  const name = await titleLink.innerText();
  await titleLink.click();
  const newTab = page.waitForEvent('popup');
  await website.getByRole('link', { name: 'Open in the app' }).click();
  await expect(heading(await newTab, name)).toBeVisible();
  await pressBackKey(device);
  await expect(page.getByPlaceholder('Enter Email or Mobile Number')).toHaveValue('98000');
});

test('shows the article or film from the latest push notification', async ({ page, device }) => {
  await page.goto('/');
  await expect(selectedTab(page, 'Premium')).toBeVisible();
  const [article] = news;
  const [, key] = article.permalink.split(/^news\//);
  for (const link of [`strimzo://news/zee5/${key}`, `strimzo://news/${key}`, SITE + article.permalink]) {
    await device((phone, url) => phone.push.click(url), link);
    await expect(page.frameLocator('iframe').getByRole('heading', { name: article.headline })).toBeVisible();
    expect(await device((phone) => phone.inAppBrowser.opened.at(-1))).toBe(SITE + article.permalink);
    await pressBackKey(device);
    await expect(selectedTab(page, 'Premium')).toBeVisible();
  }

  // The next notification must not open its page behind the article.
  await device((phone, url) => phone.push.click(url), SITE + article.permalink);
  await expect(page.locator('iframe')).toBeVisible();
  await device((phone, url) => phone.push.click(url), FILM_URL);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test("explains that a link's target is no longer available", async ({ page, device, consoleErrors }) => {
  await startWithLink(page, 'movie/last-bus-to-spiti');
  for (const [target, link] of [
    ['title', undefined],
    ['person’s page', 'strimzo://people/nobody'],
    ['article', 'strimzo://review/nothing/to-read'],
    ['match', `${SITE}sports/cricket/match/none`],
    ['tournament', `${SITE}tournament/cup/none`],
  ]) {
    if (link) await openLink(device, link);
    await expect(text(page, `This ${target} is no longer available.`)).toBeVisible();
    await expect(button(page, 'Try Again')).toHaveCount(0);
  }
  await button(page, 'Back To Home').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('doesn\'t mistake a film named "Quiz" for a quiz when the user goes back', async ({
  page,
  server,
  device,
}) => {
  await server.override({
    path: TITLE_DETAILS_PATH,
    query: { seoUrl: 'film/quiz' },
    body: { movies: [{ _id: 'quiz', strimzo_id: 'quiz', name: 'Quiz', content_type: 'movie' }] },
  });
  await startWithLink(page, FILM_URL);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await openLink(device, `${SITE}movie/film/quiz`);
  await expect(heading(page, 'Quiz')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('returns to the list of plans from a plan opened by a link', async ({ page, device }) => {
  await startWithLink(page, 'strimzo://plans/');
  await expect(button(page, /Max Pack/)).toBeVisible();
  for (const [path, name] of [
    ['strimzo_mini/BARISH', 'Mini Pack'],
    ['strimzo_mini/BARISH', 'Mini Pack'],
    ['strimzo_plus', 'Plus Pack'],
  ]) {
    await openPlanLink(device, path);
    await expect(heading(page, name)).toBeVisible();
    await pressBackKey(device);
    await expect(button(page, /Max Pack/)).toBeVisible();
  }
});

test('applies a coupon again each time its link is opened', async ({ page, device }) => {
  await startWithLink(page, 'strimzo://plans/');
  await expect(button(page, /Max Pack/)).toBeVisible();
  await openPlanLink(device, 'strimzo_mini/BARISH');
  await expect(couponMessage(page)).toBeVisible();
  await button(page, 'Remove').click();
  await expect(couponMessage(page)).toBeHidden();
  await openPlanLink(device, 'strimzo_mini/BARISH');
  await expect(couponMessage(page)).toBeVisible();

  await openPlanLink(device, 'strimzo_plus');
  await expect(heading(page, 'Plus Pack')).toBeVisible();
  await pressBackKey(device);
  await expect(couponMessage(page)).toBeVisible();
  await pressBackKey(device);
  await expect(button(page, /Max Pack/)).toBeVisible();
  await pressBackKey(device);
  await expect(selectedTab(page, 'Premium')).toBeVisible();
});

test('keeps a coupon only while the user is choosing a plan', async ({ page, server, device }) => {
  await startWithLink(page, 'strimzo://plans/strimzo_mini/BARISH');
  const discountedButton = button(page, /^Subscribe.*279/);
  await expect(discountedButton).toBeVisible();
  await button(page, 'ZEE5').click();
  await button(page, /GET ZEE5/).click();
  await expect(discountedButton).toBeVisible();
  await button(page, 'Close').click();
  await expect(heading(page, 'ZEE5')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, 'Mini Pack')).toBeVisible();
  await expect(discountedButton).toBeVisible();

  await button(page, 'Remove').click();
  await button(page, 'Apply Coupon').click();
  await page.getByLabel('Coupon code').fill('BARISH');
  const heldCouponResponse = await server.override({ path: 'content/v3.1/mobile/coupon/apply', hold: true });
  await button(page, 'Apply').click();
  const fullPriceButton = button(page, /^Subscribe.*349/);
  for (const element of [fullPriceButton, button(page, /Max Pack/), selectedTab(page, 'Premium')]) {
    await pressBackKey(device);
    await expect(element).toBeVisible();
  }
  await releaseLateResponse(page, heldCouponResponse);
  await expect(page.getByText(/applied/i)).toHaveCount(0);
  await openLink(device, 'strimzo://plans/strimzo_mini');
  await expect(fullPriceButton).toBeVisible();
});
