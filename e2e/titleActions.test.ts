import type { Page } from '@playwright/test';
import { readAndClosePage, expect, clearConsoleErrors, pressBackKey, test } from './app';

test.use({ entry: 'e2e/pages/TitleFeed.tsx' });

const ADD_TO_WATCHLIST_PATH = 'content/v3/mobile/watchlist/add-watchlist';
const REMOVE_FROM_WATCHLIST_PATH = 'content/v3/mobile/watchlist/delete-watchlist/:id';
const HIDE_PATH = 'content/v3/mobile/hide/add-hidden';

const titleCard = (page: Page, index = 0) => page.getByRole('article').nth(index);
const addButton = (page: Page, index = 0) => titleCard(page, index).getByLabel('Add to watchlist');
const removeButton = (page: Page, index = 0) => titleCard(page, index).getByLabel('Remove from watchlist');

test("keeps a guest's watchlist on the phone", async ({ page, server }) => {
  await page.goto('/');
  await addButton(page).click();
  await expect(removeButton(page)).toBeVisible();
  await page.reload();
  await expect(removeButton(page)).toBeVisible();
  await removeButton(page).click();
  await expect(addButton(page)).toBeVisible();
  expect(await server.getRequests('content/v3/mobile/watchlist/*')).toEqual([]);
});

test("adds a title to a signed-in user's watchlist only after the server saves it", async ({
  page,
  server,
}) => {
  const heldResponse = await server.override({ path: ADD_TO_WATCHLIST_PATH, hold: true });
  await page.goto('/?signedIn');
  await addButton(page).dblclick();
  const { body } = await server.waitForRequestTo(ADD_TO_WATCHLIST_PATH);
  expect(body).toMatchObject({ device_id: expect.any(String), content_type: 'show' });
  await expect(addButton(page)).toBeVisible();

  await heldResponse.release();
  await expect(removeButton(page)).toBeVisible();
  expect(await server.getRequests(ADD_TO_WATCHLIST_PATH)).toHaveLength(1);
});

test('updates the watchlist button only if the server saves the change or already has it', async ({
  page,
  server,
  consoleErrors,
}) => {
  await page.goto('/?signedIn');
  const additionOutage = await server.override({ path: ADD_TO_WATCHLIST_PATH, status: 500 });
  await addButton(page).click();
  await expect.poll(() => consoleErrors.length).toBe(1);
  await expect(addButton(page)).toBeVisible();
  await additionOutage.undo();
  await addButton(page).click();
  await expect(removeButton(page)).toBeVisible();

  const removalOutage = await server.override({ path: REMOVE_FROM_WATCHLIST_PATH, drop: true });
  await removeButton(page).click();
  await server.waitForRequestTo(REMOVE_FROM_WATCHLIST_PATH);
  await expect.poll(() => consoleErrors.length).toBe(2);
  await expect(removeButton(page)).toBeVisible();
  await removalOutage.undo();

  // Another device has already removed or added the title.
  await server.override({ path: REMOVE_FROM_WATCHLIST_PATH, status: 404 });
  await removeButton(page).click();
  await expect(addButton(page)).toBeVisible();
  await server.override({ path: ADD_TO_WATCHLIST_PATH, status: 409 });
  await addButton(page).click();
  await expect(removeButton(page)).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('invites guests to sign in when they save their 10th and 25th title', async ({ page }) => {
  await page.goto('/');
  const firstInvitation = page.getByText('You can add unlimited Movies & Shows to Watchlist');
  const addTitles = async (from: number, to: number) => {
    for (let index = from; index < to; index += 1) await addButton(page, index).click();
  };
  await addTitles(0, 9);
  await expect(removeButton(page, 8)).toBeVisible();
  await expect(firstInvitation).toBeHidden();
  await addTitles(9, 10);
  // A tap beside the buttons must not reach the card behind.
  await firstInvitation.click();
  await expect(firstInvitation).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(firstInvitation).toBeHidden();

  await removeButton(page, 9).click();
  await addTitles(9, 24);
  await expect(removeButton(page, 23)).toBeVisible();
  await expect(firstInvitation).toBeHidden();
  await addTitles(24, 25);
  await expect(page.getByText('Awesome !')).toBeVisible();
  await page.getByRole('button', { name: 'Sign In' }).click();
  await expect(page.getByRole('heading', { name: 'SignInOrRegister' })).toBeVisible();
  await expect(page.getByText('{"source":"ForYou"}')).toBeVisible();
  await expect(page.getByText('Awesome !')).toBeHidden();
});

const hideFirstTitle = async (page: Page) => {
  await titleCard(page).getByLabel('More options').click();
  await page.getByRole('button', { name: 'Hide' }).click();
};

/** Finds the first title by name, so that the locator doesn't match the next one after the title is hidden. */
const findFirstTitle = async (page: Page) =>
  page.getByRole('article', { name: (await titleCard(page).getAttribute('aria-label'))! });

test('sends no request when a guest hides a title', async ({ page, server }) => {
  await page.goto('/');
  const title = await findFirstTitle(page);
  await hideFirstTitle(page);
  await expect(title).toBeHidden();
  expect(await server.getRequests(HIDE_PATH)).toEqual([]);
});

test('hides a title for a signed-in user only after the server saves it', async ({
  page,
  server,
  consoleErrors,
}) => {
  const outage = await server.override({ path: HIDE_PATH, status: 500 });
  await page.goto('/?signedIn');
  const title = await findFirstTitle(page);
  await hideFirstTitle(page);
  await server.waitForRequestTo(HIDE_PATH);
  await outage.undo();
  await expect(title).toBeVisible();
  await hideFirstTitle(page);
  await expect(title).toBeHidden();
  clearConsoleErrors(consoleErrors);
});

test('shares a title with its link and poster', async ({ page, device }) => {
  await page.goto('/');
  const name = await titleCard(page).getAttribute('aria-label');
  await titleCard(page).getByLabel('More options').click();
  await page.getByRole('button', { name: 'Share' }).click();
  await expect.poll(() => device((phone) => phone.shares.length)).toBe(1);
  await expect(page.getByRole('button', { name: 'Similar titles' })).toBeHidden();
  const [share] = await device((phone) => phone.shares);
  expect(share).toMatchObject({ title: ` Watch ${name}`, subject: 'Share Link', type: 'image/jpeg' });
  expect(share.message).toMatch(
    /\/site\/show\/[\w-]+\/\w+\?utm_source=android&utm_medium=share-cta&utm_campaign=share \nDownload/,
  );
  expect(share.url).toMatch(/^data:image\/jpeg;base64,.{1000}/);
});

test("opens a service from a title's watch options", async ({ page, device }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Watch Options' }).first().click();
  await page.getByRole('button', { name: 'Watch Now' }).first().click();
  await expect
    .poll(() => device((phone) => phone.links.opened))
    .toEqual([expect.stringContaining('/site/partner/')]);
  // Going back closes the service first, and then the sheet.
  const serviceButtons = page.getByRole('button', { name: /^Watch Now, / });
  await pressBackKey(device);
  await pressBackKey(device);
  await expect(serviceButtons).toHaveCount(0);
  // Skip the next two titles, because they are unreleased.
  await page.getByRole('button', { name: 'Watch Options' }).nth(3).click();
  await expect(serviceButtons).toHaveCount(2);
});

test('opens the plans when the user taps "Subscribe to watch", and reports the tap', async ({
  page,
  device,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Subscribe to watch' }).first().click();
  await expect(page.getByRole('heading', { name: 'SubscriptionPlanPage' })).toBeVisible();
  await expect
    .poll(() => device((phone) => phone.analytics.firebase.map((event) => event.name)))
    .toEqual(['show_watchnow_cta', 'subscription_journey_started', 'user_exit_foryou_page']);
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 320, height: 640 } });

  test("puts the watch button below the service's name", async ({ page }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Watch Options' }).first().click();
    await expect(async () => {
      const name = (await page.getByText('Northlight', { exact: true }).boundingBox())!;
      const watchButton = (await page.getByRole('button', { name: 'Watch Now, Northlight' }).boundingBox())!;
      expect(name.height, 'a single line').toBeLessThan(30);
      expect(watchButton.x, 'below the name').toBeCloseTo(name.x);
    }).toPass();
  });
});

test("opens a title's services, or its page if none of them has a link", async ({ page, server, device }) => {
  const lumora = {
    provider: { _id: 'l', name: 'Lumora', status: true },
    subscription_type: 'subscription',
  };
  const bioscoop = { ...lumora, provider: { _id: 'b', name: 'Bioscoop', status: false } };
  const createTitle = (name: string, where_to_watch: object[]) => ({
    _id: name,
    strimzo_id: name,
    seo_url: `film/${name}`,
    name,
    content_type: 'movie',
    where_to_watch,
  });
  const tarang = {
    ...lumora,
    provider: { name: 'Tarang', status: true },
    movie_url: 'https://tarang.example/doosra',
  };
  const lumoraRental = {
    ...lumora,
    subscription_type: 'rent',
    price: '₹149',
    movie_url: 'https://lumora.example/teesra',
  };
  const titles = [
    createTitle('Ekla', [lumora]),
    createTitle('Gone', [bioscoop, bioscoop]),
    createTitle('Doosra', [tarang]),
    createTitle('Teesra', [tarang, lumoraRental]),
  ];
  await server.override({ path: 'content/v3/mobile/recommend/*', body: { result: titles } });
  await page.addInitScript(() =>
    localStorage.setItem('ottProviders', '{"selectedProviders":[{"provider":"Lumora","_id":"l"}]}'),
  );
  await page.goto('/');
  for (const [label, name] of [
    ['Watch on LUMORA', 'Ekla'],
    ['Watch Options', 'Gone'],
  ]) {
    await page.getByRole('button', { name: label }).first().click();
    expect(await readAndClosePage(page)).toMatchObject({ name: 'MovieDetail', params: { name } });
  }
  await page.getByRole('button', { name: 'Watch Options' }).last().click();
  // The user's own service comes first.
  await expect(page.getByText(/^(Lumora|Tarang|₹149)$/)).toHaveText(['Lumora', '₹149', 'Tarang']);
  const getOpenedLinks = () => device((phone) => phone.links.opened);
  await page.getByRole('button', { name: 'Watch Now, Lumora, ₹149' }).click();
  await expect.poll(getOpenedLinks).toEqual([lumoraRental.movie_url]);
  // Going back closes the service first, and then the sheet.
  await pressBackKey(device);
  await pressBackKey(device);
  await page.getByRole('button', { name: 'Watch on TARANG' }).click();
  await expect.poll(getOpenedLinks).toEqual([lumoraRental.movie_url, tarang.movie_url]);
});
