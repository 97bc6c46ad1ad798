import type { Locator, Page } from '@playwright/test';
import { reviews } from '../sample-server/catalogue/editorial.mjs';
import {
  returnHoursLater,
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { button, card, expectLines, heading, openMePage, selectedTab, scrollTo, text } from './screen';
import { setUserPlan, signIn } from './signIn';

const SYNC_PATH = 'content/v3/mobile/home/sync';
const WIDGET_LIST_PATH = 'content/v2.1/mobile/widget/list';
const RANKING_PATH = 'content/v2.1/mobile/ranking';
const HOUR = 3_600_000;

const HOME_LIST_REQUEST = { path: WIDGET_LIST_PATH, query: { menu: 'Home' } };
const getHomeListRequests = async (server: SampleServer) =>
  (await server.getRequests(WIDGET_LIST_PATH)).filter(({ query }) => query.menu === 'Home');

const textEvenIfHidden = (page: Page, name: string) => page.getByText(name, { exact: true });
const createFilmEntry = (name: string) => ({
  movie: { _id: name, strimzo_id: name, name, content_type: 'movie' },
});
const HIDDEN_FILM_ENTRIES = ['One', 'Two', 'Three', 'Four'].map((name) => ({
  movie: { ...createFilmEntry(name).movie, hidden: true },
}));
const overrideTrendingRow = (server: SampleServer, rank: object[]) =>
  server.override({ path: RANKING_PATH, query: { section: 'Trending' }, body: { rank } });
const getBox = async (locator: Locator) => (await locator.boundingBox())!;
const getStoredItem = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(name), key);
const scroll = async (page: Page, distance: number) => {
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, distance);
};

test('loads rows only when the user scrolls near them', async ({ page, server }) => {
  const getRequestedSections = async () =>
    (await server.getRequests(RANKING_PATH)).map(({ query }) => query.section);
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  expect((await getHomeListRequests(server)).map(({ query }) => query.platform)).toEqual(['android']);
  await expect.poll(getRequestedSections).toContain('widget_free_movies');
  expect(await getRequestedSections()).not.toContain('widget-south');
  expect((await getRequestedSections()).filter((section) => section === 'widget-6')).toHaveLength(1);

  await expect(async () => {
    await scroll(page, 1500);
    await expect(textEvenIfHidden(page, 'Laugh It Off')).toBeVisible({ timeout: 500 });
  }).toPass();
  expect(await getRequestedSections()).toContain('widget-south');
});

const ROW_TEMPLATES = /^(movies|news|reviews|Quiz|interviews|listicles|Podcast)_widget$/;
const getCardHeading = ({ order: _order, ...entry }: Record<string, Record<string, string>>) => {
  const [{ headline, title, name }] = Object.values(entry);
  return headline ?? title ?? name;
};

test('shows each row of the widget list with its own entries', async ({ page, server }) => {
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  const { result } = await server.fetchResponseTo(HOME_LIST_REQUEST);
  const lines: string[] = [];
  for (const { title, section, template_name, is_language_specific } of result[0].active) {
    if (!ROW_TEMPLATES.test(template_name)) continue;
    const language = is_language_specific ? 'English,Kannada' : '';
    const { rank } = await server.fetchResponseTo({ path: RANKING_PATH, query: { section, language } });
    lines.push(title, ...rank.slice(0, 4).map(getCardHeading));
  }
  await expectLines(page, lines);
  // Articles have images, too.
  await expect(page.locator('img[src*="/covers/"]')).not.toHaveCount(0);
});

test('opens For You from "See All" in the recommendations row', async ({ page }) => {
  await openHome(page);
  await button(page, 'See All Recommended For You').click();
  await expect(selectedTab(page)).toHaveText('For You');
});

test('opens For You from "See All" in the "In Your Languages" row', async ({ page, server }) => {
  const section = 'widget_post_onboarding_for_you';
  const row = { title: 'In Your Languages', section, template_name: 'movies_widget' };
  await server.override({ ...HOME_LIST_REQUEST, body: { result: [{ active: [row] }] } });
  await openHome(page);
  await expectLines(page, [row.title, 'The Monsoon Ledger', 'Nine Lanterns']);
  await button(page, 'See All In Your Languages').click();
  await expect(selectedTab(page)).toHaveText('For You');
});

for (const [behaviour, plan, homeAdCount] of [
  ['shows ads to guests on Home and on title, person and review pages', '', 2],
  ['shows subscribers no ads, except for a promotion on Home', 'strimzo_plus', 1],
] as const)
  test(behaviour, async ({ page, server }) => {
    const ads = text(page, 'Advertisement');
    if (plan) await signIn(page, server, { plan });
    await openHome(page);
    await expectLines(page, ['Listen In']);
    await expect(ads).toHaveCount(homeAdCount);
    await expect(text(page, 'Create Account')).toHaveCount(plan ? 0 : 1);
    for (const [link, lastSection] of [
      ['movie/nine-lanterns', 'Similar Movies'],
      ['people/harjot-lindqvist', 'News'],
      [`review/${reviews[0].seo_url}`, 'Also read'],
    ]) {
      await startWithLink(page, link);
      await expectLines(page, [lastSection]);
      await expect(ads).toHaveCount(plan ? 0 : 1);
    }
  });

test('leaves hidden titles out of a row and its "See All" page', async ({ page, server }) => {
  await overrideTrendingRow(server, [
    ...HIDDEN_FILM_ENTRIES,
    createFilmEntry('Night Ferry'),
    createFilmEntry('Day Ferry'),
  ]);
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Night Ferry')).toBeVisible();
  await page.getByRole('button', { name: 'See All Trending Today' }).click();
  await expect(page.getByTestId('grid').getByText(/^(One|Two|Three|Four|.* Ferry)$/)).toHaveText([
    'Night Ferry',
    'Day Ferry',
  ]);
  expect((await server.getRequests(RANKING_PATH)).at(-1)!.query).toMatchObject({
    language: 'English,Kannada',
  });
});

test('removes a row if all of its titles are hidden', async ({ page, server }) => {
  await overrideTrendingRow(server, HIDDEN_FILM_ENTRIES);
  await openHome(page);
  await expect(textEvenIfHidden(page, 'New Releases').first()).toBeVisible();
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeHidden();
});

test('lets the user reach the off-screen titles of a row by keyboard', async ({ page, server }) => {
  const rank = Array.from({ length: 10 }, (_film, index) => createFilmEntry(`Ferry ${index + 1}`));
  await overrideTrendingRow(server, rank);
  await openHome(page);
  await card(page, 'Ferry 1').focus();
  for (let position = 2; position <= 10; position += 1) await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(heading(page, 'Ferry 10')).toBeVisible();
});

test('reports a double tap on a card as one click', async ({ page, server, device }) => {
  await overrideTrendingRow(server, [createFilmEntry('Night Ferry')]);
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Night Ferry')).toBeVisible();
  await expect(button(page, 'See All Trending Today'), 'there is no more to see').toHaveCount(0);
  await textEvenIfHidden(page, 'Night Ferry').dblclick();
  await expect(page.getByRole('heading', { name: 'Night Ferry' })).toBeVisible();
  const clicks = await device((phone) =>
    phone.analytics.firebase.filter(({ name }) => name === 'movie_click'),
  );
  expect(clicks).toHaveLength(1);
});

test('shows saved rows until the connection returns', async ({ page, server, device, consoleErrors }) => {
  await overrideTrendingRow(server, [createFilmEntry('Night Ferry')]);
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Night Ferry')).toBeVisible();
  await expect.poll(() => getStoredItem(page, 'HOME_WIDGETS_Trending')).toContain('Night Ferry');

  await openHome(page, '/?network=none');
  await expect(textEvenIfHidden(page, 'Night Ferry')).toBeVisible();
  await overrideTrendingRow(server, [createFilmEntry('Day Ferry')]);
  await device((phone) => phone.network.set('wifi'));
  await expect(textEvenIfHidden(page, 'Day Ferry')).toBeVisible();
  await expect(textEvenIfHidden(page, 'Night Ferry')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

test('reloads the widget list only when it is outdated', async ({ page, server }) => {
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  await expect.poll(() => getStoredItem(page, 'HOME_WIDGETS')).toContain('Trending Today');

  await server.clearRequests();
  await server.override({
    path: SYNC_PATH,
    body: { sync: { sync_triggered_at: '2020-01-01T05:00:00+05:30' } },
  });
  await openHome(page);
  await server.waitForRequestTo(SYNC_PATH);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  expect(await getHomeListRequests(server)).toEqual([]);

  await server.override({
    ...HOME_LIST_REQUEST,
    body: {
      result: [{ active: [{ title: 'Brand New', section: 'Trending', template_name: 'movies_widget' }] }],
    },
  });
  await page.evaluate(
    (time) => {
      localStorage.setItem('HOME_API_OPTIMIZATION', JSON.stringify(new Date(time).toISOString()));
    },
    Date.now() - 6 * HOUR,
  );
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Brand New')).toBeVisible();
  await expect(textEvenIfHidden(page, 'Trending Today')).toHaveCount(0);
});

test('keeps the scroll position when new titles load the next day', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const emptyRowOverride = { path: RANKING_PATH, query: { section: 'widget-6' }, body: { rank: [] } };
  await server.override(emptyRowOverride);
  await openHome(page);
  // Phones have no scroll anchoring.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' });
  const newsHeading = textEvenIfHidden(page, 'OTT Newsroom');
  await scrollTo(page, newsHeading);
  await expect(page.getByLabel('Loading').filter({ visible: true })).toHaveCount(0);
  const getTop = () => newsHeading.evaluate((heading) => Math.round(heading.getBoundingClientRect().top));
  const topBefore = await getTop();
  await server.clearRequests();
  await returnHoursLater(1, page, device);
  await server.waitForRequestTo(SYNC_PATH);
  expect(await getHomeListRequests(server)).toEqual([]);

  // The user comes back briefly on a bad connection, so the list fails to load.
  const outage = await server.override({ ...HOME_LIST_REQUEST, status: 503 });
  await returnHoursLater(6, page, device);
  await expect.poll(async () => (await getHomeListRequests(server)).at(-1)?.status).toBe(503);
  await device((phone) => phone.app.toBackground());
  await outage.undo();
  await server.clearRequests();

  const trendingRequest = { path: RANKING_PATH, query: { section: 'Trending' } };
  const heldRowResponse = await server.override({
    ...trendingRequest,
    body: { rank: [createFilmEntry('Day Ferry')] },
    hold: true,
  });
  const heldEmptyRowResponse = await server.override({ ...emptyRowOverride, hold: true });
  await returnHoursLater(24, page, device);
  await server.waitForRequestTo(RANKING_PATH);
  await expect.poll(async () => (await getHomeListRequests(server)).length).toBe(1);
  expect(await getTop()).toBe(topBefore);
  await heldEmptyRowResponse.release();
  await heldRowResponse.release();
  await expect(textEvenIfHidden(page, 'Day Ferry')).toBeAttached();
  expect(await getTop()).toBe(topBefore);
  await expect(textEvenIfHidden(page, 'Padma & Sons')).toBeHidden();
  clearConsoleErrors(consoleErrors);
});

test('removes the upgrade offer for a cancelled plan when the connection returns', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await openHome(page);
  const offer = page.getByText('Upgrade your plan and start watching from more OTTs');
  await scrollTo(page, offer);
  await setUserPlan(server, { plan: 'strimzo_plus', status: 'cancelled' });
  const plansOutage = await server.override({ path: 'content/v4.1/mobile/plansubscribe/*', drop: true });
  await returnHoursLater(1, page, device);
  await expect(offer).toBeVisible();
  await plansOutage.undo();
  await expect(offer).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});

test("doesn't offer plans to a subscriber while their own plan is loading", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus' });
  const heldPlansResponse = await server.override({
    path: 'content/v4.1/mobile/plansubscribe/*',
    hold: true,
  });
  await openHome(page);
  await expect(text(page, 'See All').first()).toBeVisible();
  const subscribeButtons = page.getByText(/^subscribe( to watch)?$/i).filter({ visible: true });
  await expect(subscribeButtons).toHaveCount(0);
  await heldPlansResponse.release();
  await expect(page.getByText('Plus Pack').filter({ visible: true }).first()).toBeVisible();
  await expect(subscribeButtons).toHaveCount(0);
});

test('removes the upgrade offer when the plan expires while Home is open', async ({ page, server }) => {
  await page.clock.install();
  await signIn(page, server, { plan: 'strimzo_plus', status: 'non_renewing', daysLeft: 0.01 });
  const partnersRequest = { path: RANKING_PATH, query: { section: 'plan_partners' } };
  const { rank } = await server.fetchResponseTo(partnersRequest);
  const upgradeRowOverride = await server.override({
    ...partnersRequest,
    body: { rank: [...rank, { upgrade_plan: true }] },
  });
  await openHome(page);
  const offer = page.getByText('Upgrade your plan and start watching from more OTTs');
  await scrollTo(page, offer);
  await upgradeRowOverride.undo();
  await page.clock.fastForward('15:00');
  // Within a minute after the plan expires, the app checks whether the user has a new one.
  await page.clock.fastForward('01:00');
  await expect(offer).toHaveCount(0);
  await expect(button(page, 'SUBSCRIBE').first()).toBeVisible();
});

test('loads titles in a language chosen offline as soon as the connection returns', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  // Choose the language after the rows have reloaded, but while the app is still trying to load the widget list.
  await server.override({ ...HOME_LIST_REQUEST, status: 503 });
  await returnHoursLater(24, page, device);
  await expect.poll(async () => (await getHomeListRequests(server)).at(-1)?.status).toBe(503);
  await openMePage(page);
  await text(page, 'My Languages').click();
  await page.getByRole('button', { name: /Tamil/ }).click();
  await device((phone) => phone.network.set('none'));
  await button(page, 'Done').click();
  await pressBackKey(device);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  await expect(textEvenIfHidden(page, 'Padma & Sons').first()).toBeVisible();
  await server.clearRequests();
  await device((phone) => phone.network.set('wifi'));
  await expect
    .poll(async () => (await server.getRequests(RANKING_PATH)).map(({ query }) => query.language).join())
    .toContain('Tamil');
  clearConsoleErrors(consoleErrors);
});

test('shows an error on the first launch until the widget list loads', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const errorMessage = page.getByText('Something went wrong').filter({ visible: true });
  const listOutage = await server.override({ ...HOME_LIST_REQUEST, status: 500, body: {} });
  const syncOutage = await server.override({ path: SYNC_PATH, status: 500, body: {} });
  await openHome(page);
  await expect(errorMessage).toBeVisible();
  await expect(page.getByLabel('Strimzo home').filter({ visible: true })).toBeVisible();
  expect(await getStoredItem(page, 'HOME_API_OPTIMIZATION')).toBeNull();

  await page.getByText('Try Again').click();
  await expect(errorMessage).toBeVisible();
  await listOutage.undo();
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  await expect.poll(() => getStoredItem(page, 'HOME_API_OPTIMIZATION')).toBeTruthy();

  await syncOutage.undo();
  await page.evaluate(() => localStorage.clear());
  await openHome(page, '/?network=none');
  await expect(errorMessage).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('retries rows that fail to load after an offline first launch', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const failOnce = (section: string) =>
    server.override({ path: RANKING_PATH, query: { section }, status: 503, times: 1 });
  await Promise.all(['Trending', 'News', 'Reviews'].map(failOnce));
  await openHome(page, '/?network=none');
  await page.waitForTimeout(3000);
  await device((phone) => phone.network.set('wifi'));
  for (const name of ['Trending Today', 'OTT Newsroom', 'Critics Have Spoken'])
    await expect(async () => {
      await scroll(page, 600);
      await expect(textEvenIfHidden(page, name)).toBeVisible({ timeout: 500 });
    }).toPass();
  clearConsoleErrors(consoleErrors);
});

test('retries a failed row as soon as the user returns from another tab', async ({
  page,
  server,
  consoleErrors,
}) => {
  const trendingRequest = { path: RANKING_PATH, query: { section: 'Trending' } };
  const outage = await server.override({ ...trendingRequest, status: 503 });
  await openHome(page);
  const countRequests = async () =>
    (await server.getRequests(RANKING_PATH)).filter(({ query }) => query.section === 'Trending').length;
  // The row must load before the next automatic retry, which is at least 12 seconds away.
  await expect.poll(countRequests).toBe(3);
  await outage.undo();
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible({ timeout: 8000 });
  clearConsoleErrors(consoleErrors);
});

test('keeps the widget list when a reload fails', async ({ page, server, consoleErrors }) => {
  await openHome(page);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  await expect.poll(() => getStoredItem(page, 'HOME_API_OPTIMIZATION')).toBeTruthy();
  await server.override({ path: SYNC_PATH, body: { sync: { sync_triggered_at: '2999' } } });
  await server.override({ ...HOME_LIST_REQUEST, status: 500, body: {} });
  await server.clearRequests();
  await openHome(page);
  await expect.poll(async () => (await getHomeListRequests(server)).at(-1)?.status).toBe(500);
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

const getRowImpressions = (device: RunOnDevice) =>
  device(({ analytics }) =>
    analytics.firebase
      .filter(({ name }) => name === 'widget_impression')
      .map(({ params }) => (params as { eventAction: string }).eventAction)
      .filter((location) => location.startsWith('/home/')),
  );

test('only reports impressions of tracked rows, such as "New Releases"', async ({ page, server, device }) => {
  const createWidget = (title: string, section: string) => ({
    title,
    section,
    template_name: 'movies_widget',
  });
  await server.override({
    ...HOME_LIST_REQUEST,
    body: {
      result: [{ active: [createWidget('New Releases', 'widget-5'), createWidget('Untracked', 'Trending')] }],
    },
  });
  await openHome(page);
  await expect(textEvenIfHidden(page, 'New Releases')).toBeVisible();
  await expect.poll(() => getRowImpressions(device)).toEqual(['/home/New Releases']);
});

test("doesn't report an impression of a row if another page covers it within two seconds", async ({
  page,
  server,
  device,
}) => {
  const widget = { title: 'New Releases', section: 'widget-5', template_name: 'movies_widget' };
  await server.override({ ...HOME_LIST_REQUEST, body: { result: [{ active: [widget] }] } });
  await page.clock.install();
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await page.waitForTimeout(5000);
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.clock.runFor(1500);
  await expect(textEvenIfHidden(page, 'New Releases')).toBeVisible();
  await openMePage(page);
  await page.clock.runFor(8000);
  expect(await getRowImpressions(device)).toEqual([]);
  await button(page, 'Back').click();
  await page.clock.runFor(8000);
  expect(await getRowImpressions(device)).toEqual(['/home/New Releases']);
});

test('offers plans after a long scroll until the user has closed the offer twice', async ({ page }) => {
  const offer = page.getByText('Introducing bundled subscription plans');
  const scrollFarDown = async () => {
    await expect(textEvenIfHidden(page, 'Trending Today')).toBeVisible();
    await scrollTo(page, textEvenIfHidden(page, 'Live And Coming Up'));
  };
  for (const count of [1, 2]) {
    await openHome(page);
    await scrollFarDown();
    const closeButton = page.getByLabel('Close').last();
    await expect(offer).toBeInViewport({ ratio: 1 });
    // A tap during the animation may hit the button above. `click` could scroll the page, so use the mouse.
    await expect(async () => {
      const boxBefore = await getBox(closeButton);
      await page.waitForTimeout(200);
      expect(await getBox(closeButton)).toEqual(boxBefore);
    }).toPass();
    const { x, y, width, height } = await getBox(closeButton);
    await page.mouse.click(x + width / 2, y + height / 2);
    // Some users scroll while the offer is closing.
    await page.mouse.wheel(0, -9000);
    await page.waitForTimeout(100);
    await page.mouse.wheel(0, 9000);
    await expect
      .poll(() => getStoredItem(page, 'SHOWHIDE_HOMESCREEN_BANNER'))
      .toBe(JSON.stringify({ count }));
    await expect(offer).not.toBeInViewport();
  }
  await openHome(page);
  await scrollFarDown();
  await page.waitForTimeout(1000);
  await expect(offer).not.toBeInViewport();

  await page.getByRole('button', { name: 'Back to top' }).click();
  await expect(textEvenIfHidden(page, 'Trending Today')).toBeInViewport();
});

test('keeps the plan offer out of view on a tablet until the user scrolls', async ({ page }) => {
  await page.setViewportSize({ width: 600, height: 960 });
  await openHome(page);
  const offer = page.getByText('Introducing bundled subscription plans');
  const offerImage = offer.locator('xpath=../preceding-sibling::*[1]');
  const tabBarBox = await getBox(page.getByRole('tablist'));
  await expect.poll(async () => (await getBox(offerImage)).y).toBeGreaterThanOrEqual(tabBarBox.y);
});

test('keeps the "Watchlist" label inside its button on a tablet', async ({ page }) => {
  await page.setViewportSize({ width: 600, height: 960 });
  await startWithLink(page, 'movie/film/teesri-ghanti');
  const label = page.getByText('Watchlist', { exact: true }).filter({ visible: true });
  const [labelBox, buttonBox] = [await getBox(label), await getBox(label.locator('xpath=..'))];
  expect(labelBox.x).toBeGreaterThan(buttonBox.x);
  expect(labelBox.y + labelBox.height).toBeLessThan(buttonBox.y + buttonBox.height);
});

test('lets the user refresh Home and scroll its rows by dragging the mouse', async ({ page, server }) => {
  // At this width, the app appears in the phone frame, where the mouse acts as a finger.
  await page.setViewportSize({ width: 1100, height: 900 });
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await phone.getByRole('tab', { name: 'Home' }).click();
  const poster = phone.getByRole('button', { name: 'Nine Lanterns' }).first();
  await expect(poster).toBeVisible();
  await server.clearRequests();
  const drag = async (deltaX: number, deltaY: number) => {
    const box = (await poster.boundingBox())!;
    await page.mouse.move(box.x + 40, box.y + 40);
    await page.mouse.down();
    await page.mouse.move(box.x + 40 + deltaX, box.y + 40 + deltaY, { steps: 5 });
    await page.mouse.up();
  };
  await drag(0, 200);
  await server.waitForRequestTo(SYNC_PATH);
  const getRequestedSections = async () =>
    (await server.getRequests(RANKING_PATH)).map(({ query }) => query.section);
  await expect.poll(getRequestedSections).toContain('Trending');

  await drag(-250, 0);
  await expect(poster).not.toBeInViewport();
  await expect(phone.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test.describe('a tap on a card', () => {
  test.use({ entry: 'e2e/pages/HomeWidgets.tsx' });

  const youTubeOption = {
    _id: 'yt',
    subscription_type: 'free',
    provider: { _id: 'p9', name: 'YouTube', status: true },
  };
  const title = {
    _id: 't1',
    strimzo_id: 's1',
    name: 'Night Ferry',
    content_type: 'movie',
    seo_url: 'night-ferry/1',
    primary_language: { name: 'Tamil' },
    where_to_watch: [youTubeOption],
    videos_trailers: [{ video_url: 'v1', title: 'Night Ferry trailer' }],
  };
  async function openHomeWithRow(page: Page, server: SampleServer, section: string, entry: object) {
    await server.override({
      ...HOME_LIST_REQUEST,
      body: { result: [{ active: [{ title: 'Row', section, template_name: 'movies_widget' }] }] },
    });
    await server.override({ path: RANKING_PATH, query: { section }, body: { rank: [entry] } });
    await page.goto('/');
  }

  /** Returns the name and parameters of the page that opens. Fails if the double tap opens two. */
  async function doubleTapCard(page: Page): Promise<{ name: string; params: object }> {
    await page.getByText('Night Ferry').evaluate((card: HTMLElement) => {
      card.click();
      card.click();
    });
    return JSON.parse(await page.getByTestId('opened-page').innerText());
  }

  test("opens a free film's page, and reports that the film is free on YouTube", async ({
    page,
    server,
    device,
  }) => {
    await openHomeWithRow(page, server, 'widget-7', { movie: title });
    await expect(page.getByText('FREE')).toBeVisible();
    const { name, params } = await doubleTapCard(page);
    expect(name).toBe('MovieDetail');
    expect(params).toMatchObject({
      id: 't1',
      seoKey: 'night-ferry/1',
      contentType: 'movie',
      name: 'Night Ferry',
      source: 'Home',
      sourceWidget: 'Row',
      section: 'widget7',
      providerName: youTubeOption,
      providerId: 'p9',
      showOnlyMovieButton: true,
      showMovieAndTrailerButton: true,
    });

    const clicks = await device((phone) =>
      phone.analytics.firebase.filter((event) => event.name === 'movie_click'),
    );
    expect(clicks).toHaveLength(1);
    expect(clicks[0].params).toMatchObject({
      eventAction: '/movie/Night Ferry/YouTube',
      previous_page_data: '/home/Row',
    });
    const getReportedTypes = async () =>
      (await server.getRequests('content/v2.1/web/analytics/events/create')).map(
        ({ body }) => (body as { content_type: string }).content_type,
      );
    await expect.poll(async () => (await getReportedTypes()).sort()).toEqual(['free_youtube_title', 'title']);
  });

  for (const { target, section, entry, route, expectedParams } of [
    {
      target: "a short film's page",
      section: 'widget_short_films',
      entry: { movie: title },
      route: 'MovieDetail',
      expectedParams: { source: 'shortFilms', watchlistMovieShow: true },
    },
    {
      target: 'the quick view of a film in "Free Movies"',
      section: 'widget_free_movies',
      entry: { movie: { ...title, videos_trailers: [] } },
      route: 'IntermediateScreen',
      expectedParams: {
        id: 't1',
        section: 'widget_free_movies',
        showOnlyMovieButton: true,
        clickedData: { name: 'Night Ferry' },
      },
    },
    {
      target: 'the trailer of a film in "Trailers"',
      section: 'widget_trailers',
      entry: { movie: title },
      route: 'Trailer',
      expectedParams: {
        movieId: 't1',
        selectedIndex: 0,
        selectedIndex2: 0,
        trailersList: [{ video_url: 'v1', isVisible: false }],
      },
    },
    {
      target: 'a tournament page',
      section: 'cups',
      entry: { sport: { ...title, content_type: 'sport' } },
      route: 'SportsDetail',
      expectedParams: { strimzo_id: 's1' },
    },
    {
      target: 'a match page',
      section: 'matches',
      entry: { sport: { ...title, content_type: 'sport', tournament: { _id: 'c1' } } },
      route: 'MatchDetailScreen',
      expectedParams: { strimzo_id: 's1' },
    },
  ])
    test(`opens ${target}`, async ({ page, server }) => {
      await openHomeWithRow(page, server, section, entry);
      const { name, params } = await doubleTapCard(page);
      expect(name).toBe(route);
      expect(params).toMatchObject(expectedParams);
    });
});

test("doesn't render more rows while a title's page covers Home", async ({ page, server }) => {
  await openHome(page);
  const firstRowHeading = textEvenIfHidden(page, 'Trending Today');
  await expect(firstRowHeading).toBeVisible();
  await page.waitForTimeout(3000);
  await server.clearRequests();
  await firstRowHeading.evaluate(async (element, link) => {
    let list: Element = element;
    while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement!;
    list.scrollTop = list.scrollHeight;
    // More rows are about to render, but haven't been laid out yet.
    await new Promise((resolve) => list.addEventListener('scroll', resolve));
    window.device.links.open(link);
  }, `${SITE}movie/film/teesri-ghanti`);
  await expect(firstRowHeading).toBeHidden();
  await page.waitForTimeout(4000);
  expect((await server.getRequests(RANKING_PATH)).length).toBeLessThan(12);
});

test('pauses skeleton animations while another page covers them', async ({ page, server, device }) => {
  await server.override({ path: RANKING_PATH, hold: true });
  await openHome(page);
  const countAnimations = () => page.evaluate(() => document.getAnimations().length);
  await server.waitForRequestTo(RANKING_PATH);
  await expect.poll(countAnimations).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'Profile and settings' }).click();
  await expect(page.getByRole('tab')).toHaveCount(0);
  await expect.poll(countAnimations).toBe(0);
  await pressBackKey(device);
  await expect.poll(countAnimations).toBeGreaterThan(0);
});
