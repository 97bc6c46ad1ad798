import type { Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import {
  expect,
  clearConsoleErrors,
  removeErrorsWithCode,
  removeFromCatalogue,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { button, card, feed, getCenter, heading, tab, tapRepeatedly, text } from './screen';
import { signIn, USER_ID } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

type Lists = { watchlist?: string[]; likes?: string[]; hidden?: string[] };
const LISTS_BASE_PATH = 'content/v3/mobile';

// "Last Bus to Spiti" has left the catalogue.
const titleIds = titles.filter(({ name }) => name !== 'Last Bus to Spiti').map(({ id, _id }) => id ?? _id);
const [firstTitleName, secondTitleName] = titles.map(({ name }) => name);

async function openProfile(page: Page, server: SampleServer, lists: Lists) {
  await server.control('PUT', `people/${USER_ID}`, lists);
  await signIn(page, server);
  await page.goto('/?page=UserProfile');
}

for (const [name, field] of [
  ['Watchlist', 'watchlist'],
  ['Liked', 'likes'],
  ['Hidden', 'hidden'],
] as const)
  test(
    `lists all titles under "${name}", however many there are`,
    { tag: '@main' },
    async ({ page, server, consoleErrors }) => {
      await openProfile(page, server, {});
      const setListAndExpectCount = async (listedIds: string[], countText: string) => {
        await server.control('PUT', `people/${USER_ID}`, { [field]: listedIds });
        await tab(page, name).click();
        await expect(text(page, countText)).toBeVisible();
      };
      await tab(page, name).click();
      await expect(
        page.getByText(/You have not|Your watchlist is empty|Create a Watchlist|No titles to show/),
      ).toBeVisible();
      await setListAndExpectCount(titleIds.slice(0, 1), '1 Title');
      await expect(card(page, firstTitleName)).toBeVisible();
      await setListAndExpectCount(titleIds.slice(0, 60), name === 'Watchlist' ? '10 Titles' : '40 Titles');
      await card(page, firstTitleName).hover();
      await expect(async () => {
        await page.mouse.wheel(0, 3000);
        await expect(text(page, '60 Titles')).toBeVisible({ timeout: 200 });
      }).toPass();
      removeErrorsWithCode(consoleErrors, '404');
    },
  );

test('updates all tabs once the server has removed a title from a list', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openProfile(page, server, { likes: titleIds.slice(0, 3), watchlist: titleIds.slice(0, 3) });
  await expect(text(page, '3 Titles')).toBeVisible();
  await tab(page, 'Liked').click();
  const getTop = async (name: string) => (await card(page, name).boundingBox())?.y;
  await expect(card(page, secondTitleName)).toBeVisible();
  const firstTop = await getTop(firstTitleName);

  // A failed request must leave the list unchanged.
  const unlikeOutage = await server.override({
    path: `${LISTS_BASE_PATH}/like/delete-like/:id`,
    status: 503,
  });
  await button(page, 'Unlike').first().click();
  await server.waitForRequestTo(`${LISTS_BASE_PATH}/like/delete-like/${titleIds[0]}`);
  await expect(card(page, firstTitleName)).toBeVisible();
  await unlikeOutage.undo();

  // The next title moves to where the user has tapped. A quick second tap must not remove it.
  await tapRepeatedly(page, await getCenter(button(page, 'Unlike').first()), text(page, '2 Titles'));
  await expect.poll(() => getTop(secondTitleName)).toBe(firstTop);

  await button(page, 'Remove from watchlist').first().click();
  await expect(button(page, 'Add to watchlist')).toHaveCount(1);
  await tab(page, 'Watchlist').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  await expect(card(page, secondTitleName)).toHaveCount(0);
  await expect(button(page, 'Unlike')).toHaveCount(1);
  clearConsoleErrors(consoleErrors);
});

test('hides the reason for a recommendation when the user removes the title', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openProfile(page, server, { watchlist: titleIds.slice(0, 2) });
  const reason = page.getByText(/^(Because|Popular)/);
  await button(page, 'Why is this recommended?').first().click();
  await expect(reason).toBeVisible();
  await button(page, 'Remove from watchlist').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await expect(reason).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, '404');
});

test('keeps the last row visible if the list gets shorter while that row is being measured', async ({
  page,
  server,
}) => {
  await openProfile(page, server, { watchlist: titleIds.slice(0, 2) });
  const rows = page.getByTestId('feed-row').filter({ visible: true });
  // Delay measuring the last row until the list is shorter. The measuring callback is the one that uses `isConnected`.
  await rows.last().evaluate((row) => {
    const originalSetTimeout = window.setTimeout;
    const isListShorter = () => document.body.innerText.includes('1 Title\n');
    const runWhenListIsShorter = (run: () => void): unknown =>
      isListShorter() ? run() : originalSetTimeout(runWhenListIsShorter, 50, run);
    const isMeasuringCallback = (run: unknown) => String(run).includes('isConnected');
    window.setTimeout = ((run: () => void, ...args: []) =>
      isMeasuringCallback(run)
        ? runWhenListIsShorter(run)
        : originalSetTimeout(run, ...args)) as typeof setTimeout;
    (row.firstElementChild as HTMLElement).style.paddingBottom = '40px';
  });
  await page.waitForTimeout(300);
  await button(page, 'Remove from watchlist').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await page.waitForTimeout(300);
  await expect(card(page, secondTitleName)).toBeVisible();
});

test('keeps the scroll position of a list while a title is open', async ({ page, server, consoleErrors }) => {
  await openProfile(page, server, { likes: titleIds.slice(0, 30) });
  await tab(page, 'Liked').click();
  await card(page, firstTitleName).hover();
  await page.mouse.wheel(0, 2000);
  const distantCard = card(page, titles[15].name);
  await distantCard.click();
  await expect(text(page, 'Critics reviews')).toBeVisible();
  await button(page, 'Back').click();
  await expect(distantCard).toBeInViewport();
  removeErrorsWithCode(consoleErrors, '404');
});

test('removes a disliked title immediately, but reports the dislike only when the prompt closes', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openProfile(page, server, { likes: titleIds.slice(0, 2), watchlist: titleIds.slice(0, 1) });
  await tab(page, 'Liked').click();
  const countDislikeEvents = () =>
    device(({ analytics }) => analytics.firebase.filter(({ name }) => name?.endsWith('_dislike')).length);

  await button(page, 'Dislike').first().click();
  await expect(text(page, "Didn't Like it ?")).toBeVisible();
  await expect(text(page, '1 Title')).toBeVisible();
  await expect(card(page, secondTitleName)).toBeVisible();
  await expect
    .poll(() => server.control('GET', `people/${USER_ID}`))
    .toMatchObject({ likes: [titleIds[1]], watchlist: [] });
  expect(await countDislikeEvents()).toBe(0);

  await button(page, 'Close').click();
  await expect(text(page, "Didn't Like it ?")).toHaveCount(0);
  expect(await countDislikeEvents()).toBe(1);

  // The next prompt closes by itself.
  await button(page, 'Dislike').click();
  await expect(text(page, "Didn't Like it ?")).toBeVisible();
  await expect(text(page, "Didn't Like it ?")).toHaveCount(0);
  await expect(text(page, /^You have not liked any titles yet/)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('returns a title to the other lists when the user unhides it', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openProfile(page, server, { likes: titleIds.slice(0, 2), hidden: titleIds.slice(0, 1) });
  await tab(page, 'Liked').click();
  await expect(text(page, '1 Title')).toBeVisible();
  await tab(page, 'Hidden').click();
  // A hidden title's page still opens.
  await card(page, firstTitleName).click();
  await expect(heading(page, firstTitleName)).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Unhide').click();
  await expect(text(page, 'You have not hidden any titles.')).toBeVisible();
  await tab(page, 'Liked').click();
  await expect(text(page, '2 Titles')).toBeVisible();

  await button(page, 'More options').first().click();
  await button(page, 'Hide').click();
  await expect(text(page, '1 Title')).toBeVisible();

  await tab(page, 'Hidden').click();
  await button(page, 'More options').click();
  await button(page, 'Unhide').last().click();
  await expect(text(page, 'You have not hidden any titles.')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('offers to retry a list that fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: `${LISTS_BASE_PATH}/like/get-like`, status: 500 });
  await openProfile(page, server, { likes: titleIds.slice(0, 2), watchlist: titleIds.slice(0, 1) });
  await tab(page, 'Liked').click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('retries the next page of a list automatically', async ({ page, server, consoleErrors }) => {
  const secondPageRequest = { path: `${LISTS_BASE_PATH}/watchlist/get-watchlist`, query: { page: '2' } };
  await server.override({ ...secondPageRequest, status: 503, times: 1 });
  await openProfile(page, server, { watchlist: titleIds.slice(0, 15) });
  await expect(text(page, '10 Titles')).toBeVisible();
  await card(page, firstTitleName).hover();
  await page.mouse.wheel(0, 9000);
  await expect(page.getByText('The rest of the list is taking a while to load.')).toBeVisible();
  await expect(text(page, '15 Titles')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');
});

test('restores a disliked title if the server fails to remove it from the watchlist', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openProfile(page, server, { watchlist: titleIds.slice(0, 2) });
  const heldRemoval = await server.override({
    path: `${LISTS_BASE_PATH}/watchlist/delete-watchlist/:id`,
    hold: true,
    status: 503,
  });
  await button(page, 'Dislike').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await heldRemoval.release();
  await expect(text(page, '2 Titles')).toBeVisible();
  await expect(card(page, firstTitleName)).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('restores a title that the user disliked offline', async ({ page, server, device }) => {
  await openProfile(page, server, {
    likes: titleIds.slice(0, 2),
    watchlist: titleIds,
    hidden: titleIds.slice(5, 6),
  });
  await tab(page, 'Liked').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  await device(({ network }) => network.set('none'));
  await button(page, 'Dislike').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await device(({ network }) => network.set('wifi'));
  await expect(text(page, '2 Titles')).toBeVisible();
});

test('shows the watch options and trailer of a liked title', async ({ page, server, consoleErrors }) => {
  const title = titles.find(({ name }) => name === 'Kempu Gulabi')!;
  await openProfile(page, server, { likes: [title.id] });
  await tab(page, 'Liked').click();
  await text(page, 'Watch Options').click();
  for (const { provider } of title.where_to_watch) await expect(text(page, provider.name)).toBeVisible();
  await button(page, 'Close').click();
  await button(page, 'Trailer').click();
  await expect(page.getByTestId('now-playing')).toContainText(title.name);
  removeErrorsWithCode(consoleErrors, '404');
});

test('still opens a liked tournament after the user hides it', async ({ page, server, consoleErrors }) => {
  const [tournament] = tournaments;
  await openProfile(page, server, { likes: [tournament._id] });
  await tab(page, 'Liked').click();
  await button(page, 'More options').click();
  await button(page, 'Hide').click();
  const { body } = await server.waitForRequestTo(`${LISTS_BASE_PATH}/hide/add-hidden`);
  expect(body).toMatchObject({ sport_pref: tournament._id, content_type: 'sport' });
  await tab(page, 'Hidden').click();
  await card(page, tournament.name).click();
  await server.waitForRequestTo('content/v3.1/web/tournaments/details');
  removeErrorsWithCode(consoleErrors, '404');
});

test("keeps a guest's lists on the device", async ({ page, server }) => {
  await page.goto('/?page=UserProfile');
  await expect(text(page, 'Save it now, love it later')).toBeVisible();
  await button(page, 'Back').click();
  await tab(page, 'For You').click();
  await feed(page).getByLabel('Add to watchlist').first().click();
  await expect(feed(page).getByLabel('Remove from watchlist')).toHaveCount(1);
  await feed(page).getByLabel('Like', { exact: true }).nth(1).click();
  await button(page, 'Close').click();
  await feed(page).getByLabel('More options').nth(2).click();
  await button(page, 'Hide').click();
  // The app writes to storage with a short delay.
  await expect
    .poll(() =>
      page.evaluate(
        () => JSON.parse(localStorage.getItem('userProfile') ?? '{}').hiddenMoviesOrShows?.length,
      ),
    )
    .toBe(1);

  await page.goto('/?page=UserProfile');
  await expect(text(page, '1 Title')).toBeVisible();
  await button(page, 'Remove from watchlist').click();
  for (const link of [button(page, 'Create Account'), page.getByRole('link', { name: 'Sign In' })]) {
    await link.click();
    await expect(text(page, 'Sign in or Register')).toBeVisible();
    await button(page, 'Close').click();
  }
  await tab(page, 'Liked').click();
  await expect(text(page, '1 Title')).toBeVisible();
  await button(page, 'Unlike').click();
  await expect(text(page, 'No titles to show right now')).toBeVisible();
  await tab(page, 'Hidden').click();
  await button(page, 'Unhide').click();
  await expect(text(page, 'No titles to show right now')).toBeVisible();
  for (const path of ['watchlist/get-watchlist', 'like/get-like', 'hide/get-hidden'])
    expect(await server.getRequests(`${LISTS_BASE_PATH}/${path}`)).toEqual([]);
});

async function leaveAndReturn(device: RunOnDevice) {
  await device(({ app }) => app.toBackground());
  await device(({ app }) => app.toForeground());
}

for (const { name, field, savedCount, firstPageCount, availableCount } of [
  { name: 'Watchlist', field: 'watchlist', savedCount: 25, firstPageCount: 9, availableCount: 23 },
  { name: 'Liked', field: 'likes', savedCount: 60, firstPageCount: 38, availableCount: 58 },
])
  test(`loads all of "${name}" even if some titles have left the catalogue`, async ({ page, server }) => {
    await removeFromCatalogue(page, titles[2].name, titles[20].name);
    await openProfile(page, server, { [field]: titleIds.slice(0, savedCount) });
    await tab(page, name).click();
    await expect(text(page, `${firstPageCount} Titles`)).toBeVisible();
    await card(page, firstTitleName).hover();
    await expect(async () => {
      await page.mouse.wheel(0, 3000);
      await expect(text(page, `${availableCount} Titles`)).toBeVisible({ timeout: 200 });
    }).toPass();
  });

test('shows changes from another device when the user returns to an open profile', async ({
  page,
  server,
  device,
}) => {
  await openProfile(page, server, { watchlist: titleIds.slice(0, 30) });
  await expect(text(page, '10 Titles')).toBeVisible();
  await card(page, firstTitleName).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(text(page, '30 Titles')).toBeVisible({ timeout: 200 });
    await expect(card(page, titles[29].name)).toBeInViewport({ timeout: 200 });
  }).toPass();
  await server.control('PUT', `people/${USER_ID}`, { watchlist: titleIds.slice(0, 5) });
  await leaveAndReturn(device);
  await expect(text(page, '5 Titles')).toBeVisible();
  await expect(card(page, titles[4].name)).toBeInViewport();
});

test('reloads the whole watchlist even if the server limits the page size', async ({
  page,
  server,
  device,
}) => {
  await server.control('PUT', 'largest-page/50');
  // The list contains the first title twice.
  await openProfile(page, server, { watchlist: [titleIds[0], ...titleIds.slice(0, 80)] });
  await expect(text(page, '9 Titles')).toBeVisible();
  await card(page, firstTitleName).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(text(page, '80 Titles')).toBeVisible({ timeout: 200 });
  }).toPass();
  await server.clearRequests();
  await leaveAndReturn(device);
  await expect
    .poll(async () => (await server.getRequests(`${LISTS_BASE_PATH}/watchlist/get-watchlist`)).length)
    .toBe(2);
  await page.waitForTimeout(300);
  await expect(text(page, '80 Titles')).toBeVisible();
});

test('shows a title on For You again once another device unhides it', async ({ page, server, device }) => {
  await openProfile(page, server, {});
  await button(page, 'Back').click();
  await tab(page, 'For You').click();
  const row = feed(page).getByTestId('feed-row').first();
  const rowText = await row.innerText();
  const title = titles.find(({ name }) => rowText.includes(name))!;
  const openHiddenTitles = async () => {
    await page.evaluate(() => window.openPage?.('UserProfile'));
    await tab(page, 'Hidden').click();
  };

  await server.control('PUT', `people/${USER_ID}`, { hidden: [title.id ?? title._id] });
  await openHiddenTitles();
  await expect(text(page, '1 Title')).toBeVisible();
  await button(page, 'Back').click();
  await expect(row).not.toContainText(title.name);

  await openHiddenTitles();
  await server.control('PUT', `people/${USER_ID}`, { hidden: [] });
  await leaveAndReturn(device);
  await expect(text(page, 'You have not hidden any titles.')).toBeVisible();
  await button(page, 'Back').click();
  await expect(row).toContainText(title.name);
});
