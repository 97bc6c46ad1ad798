import type { Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { expect, forgetRefusals, test, withdraw, type AskDevice, type SampleServer } from './app';
import { button, card, feed, heading, middleOf, tab, tapQuickly, text } from './screen';
import { signIn, USER } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

type Lists = { watchlist?: string[]; likes?: string[]; hidden?: string[] };
const LISTS = 'content/v3/mobile';

const ids = titles.filter(({ name }) => name !== 'Last Bus to Spiti').map(({ id, _id }) => id ?? _id);
const [first, second] = titles.map(({ name }) => name);

async function openProfile(page: Page, server: SampleServer, lists: Lists) {
  await server.control('PUT', `people/${USER}`, lists);
  await signIn(page, server);
  await page.goto('/?page=UserProfile');
}

for (const [name, field, one, sixty] of [
  ['Watchlist', 'watchlist', '1 Title', '60 Titles'],
  ['Liked', 'likes', '1 Title', '60 Titles'],
  ['Hidden', 'hidden', '1 Title', '60 Titles'],
] as const)
  test(`${name} with no, one and 60 titles`, { tag: '@main' }, async ({ page, server, consoleErrors }) => {
    await openProfile(page, server, {});
    const show = async (list: string[], wanted: string) => {
      await server.control('PUT', `people/${USER}`, { [field]: list });
      await tab(page, name).click();
      await expect(text(page, wanted)).toBeVisible();
    };
    await tab(page, name).click();
    await expect(
      page.getByText(/You have not|Your watchlist is empty|Create a Watchlist|No titles to show/),
    ).toBeVisible();
    await show(ids.slice(0, 1), one);
    await expect(card(page, first)).toBeVisible();
    await show(ids.slice(0, 60), name === 'Watchlist' ? '10 Titles' : '40 Titles');
    await card(page, first).hover();
    await expect(async () => {
      await page.mouse.wheel(0, 3000);
      await expect(text(page, sixty)).toBeVisible({ timeout: 200 });
    }).toPass();
    forgetRefusals(consoleErrors);
  });

test('a title that leaves a list is gone everywhere, and the others move up', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openProfile(page, server, { likes: ids.slice(0, 3), watchlist: ids.slice(0, 3) });
  await expect(text(page, '3 Titles')).toBeVisible();
  await tab(page, 'Liked').click();
  const place = async (name: string) => (await card(page, name).boundingBox())?.y;
  await expect(card(page, second)).toBeVisible();
  const top = await place(first);

  // What the server refuses stays as it was.
  const refusal = await server.override({ path: `${LISTS}/like/delete-like/:id`, status: 503 });
  await button(page, 'Unlike').first().click();
  await server.requestTo(`${LISTS}/like/delete-like/${ids[0]}`);
  await expect(card(page, first)).toBeVisible();
  await refusal.undo();

  // The next one has just moved there, and was not meant by a second, quick tap.
  await tapQuickly(page, await middleOf(button(page, 'Unlike').first()), text(page, '2 Titles'));
  await expect.poll(() => place(second)).toBe(top);

  await button(page, 'Remove from watchlist').first().click();
  await expect(button(page, 'Add to watchlist')).toHaveCount(1);
  await tab(page, 'Watchlist').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  await expect(card(page, second)).toHaveCount(0);
  await expect(button(page, 'Unlike')).toHaveCount(1);
  consoleErrors.splice(0);
});

test('the reason for a title leaves the watchlist with it', async ({ page, server, consoleErrors }) => {
  await openProfile(page, server, { watchlist: ids.slice(0, 2) });
  const openReason = page.getByText(/^(Because|Popular)/);
  await button(page, 'Why is this recommended?').first().click();
  await expect(openReason).toBeVisible();
  await button(page, 'Remove from watchlist').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await expect(openReason).toHaveCount(0);
  forgetRefusals(consoleErrors);
});

test('a row that is measured late has its new place in a shorter list', async ({ page, server }) => {
  await openProfile(page, server, { watchlist: ids.slice(0, 2) });
  const rows = page.getByTestId('feed-row').filter({ visible: true });
  await rows.last().evaluate((row) => {
    const wait = window.setTimeout;
    const isShorter = () => document.body.innerText.includes('1 Title\n');
    const waitForList = (run: () => void): unknown => (isShorter() ? run() : wait(waitForList, 50, run));
    const isMeasuring = (run: unknown) => String(run).includes('isConnected');
    window.setTimeout = ((run: () => void, ...more: []) =>
      isMeasuring(run) ? waitForList(run) : wait(run, ...more)) as typeof setTimeout;
    (row.firstElementChild as HTMLElement).style.paddingBottom = '40px';
  });
  await page.waitForTimeout(300);
  await button(page, 'Remove from watchlist').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await page.waitForTimeout(300);
  await expect(card(page, second)).toBeVisible();
});

test('a list keeps its place while a title is open', async ({ page, server, consoleErrors }) => {
  await openProfile(page, server, { likes: ids.slice(0, 30) });
  await tab(page, 'Liked').click();
  await card(page, first).hover();
  await page.mouse.wheel(0, 2000);
  const farDown = card(page, titles[15].name);
  await farDown.click();
  await expect(text(page, 'Critics reviews')).toBeVisible();
  await button(page, 'Back').click();
  await expect(farDown).toBeInViewport();
  forgetRefusals(consoleErrors);
});

test('a disliked title makes room for a prompt, and is reported when that closes', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openProfile(page, server, { likes: ids.slice(0, 2), watchlist: ids.slice(0, 1) });
  await tab(page, 'Liked').click();
  const dislikes = () =>
    device(({ analytics }) => analytics.firebase.filter(({ name }) => name?.endsWith('_dislike')).length);

  await button(page, 'Dislike').first().click();
  await expect(text(page, "Didn't Like it ?")).toBeVisible();
  await expect(text(page, '1 Title')).toBeVisible();
  await expect(card(page, second)).toBeVisible();
  await expect
    .poll(() => server.control('GET', `people/${USER}`))
    .toMatchObject({ likes: [ids[1]], watchlist: [] });
  expect(await dislikes()).toBe(0);

  await button(page, 'Close').click();
  await expect(text(page, "Didn't Like it ?")).toHaveCount(0);
  expect(await dislikes()).toBe(1);

  // The next one goes by itself.
  await button(page, 'Dislike').click();
  await expect(text(page, "Didn't Like it ?")).toBeVisible();
  await expect(text(page, "Didn't Like it ?")).toHaveCount(0);
  await expect(text(page, /^You have not liked any titles yet/)).toBeVisible();
  forgetRefusals(consoleErrors);
});

test('a hidden title comes back into the other lists', async ({ page, server, consoleErrors }) => {
  await openProfile(page, server, { likes: ids.slice(0, 2), hidden: ids.slice(0, 1) });
  await tab(page, 'Liked').click();
  await expect(text(page, '1 Title')).toBeVisible();
  await tab(page, 'Hidden').click();
  // Its page is open to them nevertheless.
  await card(page, first).click();
  await expect(heading(page, first)).toBeVisible();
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
  forgetRefusals(consoleErrors);
});

test('a list that does not load can be asked for again', async ({ page, server, consoleErrors }) => {
  const failure = await server.override({ path: `${LISTS}/like/get-like`, status: 500 });
  await openProfile(page, server, { likes: ids.slice(0, 2), watchlist: ids.slice(0, 1) });
  await tab(page, 'Liked').click();
  await expect(text(page, 'Something went wrong')).toBeVisible();
  await failure.undo();
  await button(page, 'Try Again').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  consoleErrors.splice(0);
});

test('the rest of a list comes as soon as it can be had', async ({ page, server, consoleErrors }) => {
  const rest = { path: `${LISTS}/watchlist/get-watchlist`, query: { page: '2' } };
  await server.override({ ...rest, status: 503, times: 1 });
  await openProfile(page, server, { watchlist: ids.slice(0, 15) });
  await expect(text(page, '10 Titles')).toBeVisible();
  await card(page, first).hover();
  await page.mouse.wheel(0, 9000);
  await expect(page.getByText('The rest of the list could not be loaded yet.')).toBeVisible();
  await expect(text(page, '15 Titles')).toBeVisible();
  forgetRefusals(consoleErrors, '503');
});

test('a dislike that the server refuses gives the title back', async ({ page, server, consoleErrors }) => {
  await openProfile(page, server, { watchlist: ids.slice(0, 2) });
  const refusal = await server.override({
    path: `${LISTS}/watchlist/delete-watchlist/:id`,
    hold: true,
    status: 503,
  });
  await button(page, 'Dislike').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await refusal.release();
  await expect(text(page, '2 Titles')).toBeVisible();
  await expect(card(page, first)).toBeVisible();
  consoleErrors.splice(0);
});

test('what changed without a connection shows when there is one', async ({ page, server, device }) => {
  await openProfile(page, server, { likes: ids.slice(0, 2), watchlist: ids, hidden: ids.slice(5, 6) });
  await tab(page, 'Liked').click();
  await expect(text(page, '2 Titles')).toBeVisible();
  await device(({ network }) => network.set('none'));
  await button(page, 'Dislike').first().click();
  await expect(text(page, '1 Title')).toBeVisible();
  await device(({ network }) => network.set('wifi'));
  await expect(text(page, '2 Titles')).toBeVisible();
});

test('a liked title leads to its services, a tournament to its own page', async ({
  page,
  server,
  consoleErrors,
}) => {
  const severalServices = titles.find(({ name }) => name === 'Kempu Gulabi')!;
  const [tournament] = tournaments;
  await openProfile(page, server, { likes: [severalServices.id, tournament._id] });
  await tab(page, 'Liked').click();
  await text(page, 'Watch Options').click();
  for (const { provider } of severalServices.where_to_watch)
    await expect(text(page, provider.name)).toBeVisible();
  await button(page, 'Close').click();
  await button(page, 'Trailer').click();
  await expect(page.getByTestId('now-playing')).toContainText(severalServices.name);
  await button(page, 'Back').click();

  await button(page, 'More options').last().click();
  await button(page, 'Hide').click();
  const { body } = await server.requestTo(`${LISTS}/hide/add-hidden`);
  expect(body).toMatchObject({ sport_pref: tournament._id, content_type: 'sport' });
  await tab(page, 'Hidden').click();
  await card(page, tournament.name).click();
  await server.requestTo('content/v3.1/web/tournaments/details');
  forgetRefusals(consoleErrors);
});

test("a guest's lists live on the device", async ({ page, server }) => {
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
  // The device writes a moment later.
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
  for (const way of [button(page, 'Create Account'), page.getByRole('link', { name: 'Sign In' })]) {
    await way.click();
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
  for (const list of ['watchlist/get-watchlist', 'like/get-like', 'hide/get-hidden'])
    expect(await server.requests(`${LISTS}/${list}`)).toEqual([]);
});

async function comeBack(device: AskDevice) {
  await device(({ app }) => app.toBackground());
  await device(({ app }) => app.toForeground());
}

for (const [name, field, shown, all] of [
  ['Watchlist', 'watchlist', '9 Titles', '23 Titles'],
  ['Liked', 'likes', '38 Titles', '58 Titles'],
] as const)
  test(`titles that have left the catalogue do not end the list: ${name}`, async ({ page, server }) => {
    await withdraw(page, titles[2].name, titles[20].name);
    await openProfile(page, server, { [field]: ids.slice(0, name === 'Liked' ? 60 : 25) });
    await tab(page, name).click();
    await expect(text(page, shown)).toBeVisible();
    await card(page, first).hover();
    await expect(async () => {
      await page.mouse.wheel(0, 3000);
      await expect(text(page, all)).toBeVisible({ timeout: 200 });
    }).toPass();
  });

test('a profile that is left open shows what another device has changed', async ({
  page,
  server,
  device,
}) => {
  await openProfile(page, server, { watchlist: ids.slice(0, 30) });
  await expect(text(page, '10 Titles')).toBeVisible();
  await card(page, first).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(text(page, '30 Titles')).toBeVisible({ timeout: 200 });
    await expect(card(page, titles[29].name)).toBeInViewport({ timeout: 200 });
  }).toPass();
  await server.control('PUT', `people/${USER}`, { watchlist: ids.slice(0, 5) });
  await comeBack(device);
  await expect(text(page, '5 Titles')).toBeVisible();
  await expect(card(page, titles[4].name)).toBeInViewport();
});

test('a long watchlist is whole after a return, whatever the server sends at once', async ({
  page,
  server,
  device,
}) => {
  await server.control('PUT', 'largest-page/50');
  // The first title was saved twice.
  await openProfile(page, server, { watchlist: [ids[0], ...ids.slice(0, 80)] });
  await expect(text(page, '9 Titles')).toBeVisible();
  await card(page, first).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(text(page, '80 Titles')).toBeVisible({ timeout: 200 });
  }).toPass();
  await server.forgetRequests();
  await comeBack(device);
  await expect.poll(async () => (await server.requests(`${LISTS}/watchlist/get-watchlist`)).length).toBe(2);
  await page.waitForTimeout(300);
  await expect(text(page, '80 Titles')).toBeVisible();
});

test('a title that another device has unhidden is back on For You', async ({ page, server, device }) => {
  await openProfile(page, server, {});
  await button(page, 'Back').click();
  await tab(page, 'For You').click();
  const row = feed(page).getByTestId('feed-row').first();
  const words = await row.innerText();
  const title = titles.find(({ name }) => words.includes(name))!;
  const openHidden = async () => {
    await page.evaluate(() => window.openPage?.('UserProfile'));
    await tab(page, 'Hidden').click();
  };

  await server.control('PUT', `people/${USER}`, { hidden: [title.id ?? title._id] });
  await openHidden();
  await expect(text(page, '1 Title')).toBeVisible();
  await button(page, 'Back').click();
  await expect(row).not.toContainText(title.name);

  await openHidden();
  await server.control('PUT', `people/${USER}`, { hidden: [] });
  await comeBack(device);
  await expect(text(page, 'You have not hidden any titles.')).toBeVisible();
  await button(page, 'Back').click();
  await expect(row).toContainText(title.name);
});
