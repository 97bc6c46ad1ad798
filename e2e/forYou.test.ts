import type { Locator, Page } from '@playwright/test';
import { tournaments } from '../sample-server/catalogue/sports.mjs';
import { findTitle } from '../sample-server/catalogue/titles.mjs';
import { findGenre, languages } from '../sample-server/catalogue/languagesAndGenres.mjs';
import {
  returnHoursLater,
  enlargeText,
  expect,
  clearConsoleErrors,
  pressBackKey,
  releaseLateResponse,
  removeErrorsWithCode,
  test,
  type SampleServer,
} from './app';
import { button, getFeedRowTexts, heading, scrollTo, text } from './screen';
import { signIn, USER_ID } from './signIn';

const FEED_PATH = 'content/v2.1/mobile/re/filter/foryou';
const MILESTONE_EVENT = /^title_click_more_than/;
/** In milliseconds. Gives the feed time to stop moving after the user scrolls. */
const SCROLL_TIME = 500;
const NEW_FILM = { _id: 'new', strimzo_id: 'new', name: 'Day Ferry', content_type: 'movie' };

// The Home tab stays mounted and may show the same titles, so only look for them in For You's feed.
const forYouFeed = (page: Page) => page.getByTestId('feed');
const titleInFeed = (page: Page, name: string) => forYouFeed(page).getByText(name, { exact: true });
const menuButtons = (page: Page) => forYouFeed(page).getByRole('button', { name: 'More options' });
const firstDislikeButton = (page: Page) => forYouFeed(page).getByLabel('Dislike').first();

async function openFeed(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(menuButtons(page).first()).toBeVisible();
}

async function fetchFirstTitle(server: SampleServer) {
  const response = await fetch(`${server.url}/${FEED_PATH}`, { method: 'POST' });
  return (await response.json()).result[0];
}

test("shows a title's details on its card", async ({ page }) => {
  await openFeed(page);
  const [firstRow] = await getFeedRowTexts(page);
  const { release_year } = findTitle('the-monsoon-ledger')!;
  expect(firstRow.split('\n').map((line) => line.trim())).toEqual([
    '8.9',
    'The Monsoon Ledger',
    'Web-Series · Crime · Drama',
    'Lionsgate Play',
    '· Tarang',
    '+1',
    'English',
    `${release_year}`,
    'Trailer',
    'Subscribe To Watch',
    '?',
  ]);
});

test('loads the whole feed without duplicates', async ({ page, server }) => {
  await openFeed(page);
  const title = await fetchFirstTitle(server);
  const createTitle = (name: string) => ({ ...title, _id: name, id: name, strimzo_id: name, name });
  const titles = Array.from({ length: 9 }, (_, index) => createTitle(`Film ${index}`));
  // The first title is repeated, as if another had been inserted above it.
  await server.override({
    path: FEED_PATH,
    body: { result: [title, ...titles, createTitle('The very last film')], currentPage: 2, nextPage: 0 },
  });
  await server.clearRequests();
  await scrollTo(page, titleInFeed(page, 'The very last film'));
  // Home requests its first titles from the same endpoint.
  const requestedPages = (await server.getRequests(FEED_PATH)).map(
    ({ body }) => (body as { page?: number }).page,
  );
  expect(requestedPages.filter(Boolean)).toEqual([2]);

  await expect(titleInFeed(page, title.name)).toHaveCount(0);

  await forYouFeed(page).getByLabel('Back to top').click();
  await expect(page.getByText('The very last film')).not.toBeInViewport();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
});

test('loads new titles when the user pulls the feed down with a finger or the mouse wheel', async ({
  page,
  server,
}) => {
  await openFeed(page);
  const getRefreshCounts = async () =>
    (await server.getRequests(FEED_PATH))
      .map(({ body }) => (body as { refreshCount?: number }).refreshCount)
      .filter(Boolean);

  const firstTitle = titleInFeed(page, 'The Monsoon Ledger');
  await expect(firstTitle).toBeInViewport();
  const devTools = await page.context().newCDPSession(page);
  const sendTouch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 180, y }] : [] });
  await sendTouch('touchStart', 300);
  for (let y = 310; y < 500; y += 20) await sendTouch('touchMove', y);
  await sendTouch('touchEnd');
  await expect(firstTitle).toBeHidden();
  expect(await getRefreshCounts()).toEqual([1]);

  await page.mouse.move(180, 300);
  await page.mouse.wheel(0, -240);
  await expect.poll(getRefreshCounts).toEqual([1, 2]);
});

test('keeps a liked title in the feed after the "You Liked" prompt closes', async ({ page }) => {
  await openFeed(page);
  await forYouFeed(page).getByLabel('Like', { exact: true }).first().click();
  const prompt = text(page, 'You Liked The Monsoon Ledger');
  await expect(prompt).toBeVisible();
  await button(page, 'Close').click();
  await expect(prompt).toHaveCount(0, { timeout: 2000 });
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(forYouFeed(page).getByLabel('Unlike')).toHaveCount(1);
});

test('shows a prompt only for the first like or dislike', async ({ page }) => {
  await openFeed(page);
  const title = titleInFeed(page, 'The Monsoon Ledger');
  await firstDislikeButton(page).click();
  const prompt = page.getByText("Didn't Like it ?");
  await expect(prompt).toBeVisible();
  await expect(title).toBeHidden();
  await expect(prompt).toBeHidden();
  await expect(title).toBeHidden();

  const nextTitle = titleInFeed(page, 'Nine Lanterns');
  await firstDislikeButton(page).click();
  await expect(nextTitle).toBeHidden();
  await expect(prompt).toBeHidden();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeInViewport();

  // Likes show no prompt either, even after a restart.
  await openFeed(page);
  await forYouFeed(page).getByLabel('Like', { exact: true }).first().click();
  await expect(forYouFeed(page).getByLabel('Unlike')).toHaveCount(1);
  await expect(text(page, /^You Liked/)).toHaveCount(0);
});

test(
  "removes a disliked title from the user's likes and watchlist on the server",
  { tag: '@main' },
  async ({ page, server }) => {
    const { _id } = findTitle('the-monsoon-ledger');
    await server.control('PUT', `people/${USER_ID}`, { likes: [_id], watchlist: [_id] });
    await signIn(page, server);
    await openFeed(page);
    await expect(forYouFeed(page).getByRole('button', { name: 'Unlike' })).toBeVisible();
    await firstDislikeButton(page).click();
    await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeHidden();
    await expect
      .poll(() => server.control('GET', `people/${USER_ID}`))
      .toMatchObject({ likes: [], watchlist: [] });
  },
);

test("doesn't show a like until the server has accepted it", async ({ page, server, consoleErrors }) => {
  await signIn(page, server);
  await openFeed(page);
  const outage = await server.override({ path: 'content/v3/mobile/like/add-like', status: 503 });
  const likeButton = forYouFeed(page).getByRole('button', { name: 'Like', exact: true }).first();
  await likeButton.click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  await expect(page.getByText('You Liked The Monsoon Ledger')).toHaveCount(0);
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await outage.undo();
  await likeButton.click();
  const unlikeButton = forYouFeed(page).getByRole('button', { name: 'Unlike' });
  await expect(unlikeButton).toBeVisible();
  await unlikeButton.click();
  await expect(unlikeButton).toHaveCount(0);
  await expect.poll(() => server.control('GET', `people/${USER_ID}`)).toMatchObject({ likes: [] });
  removeErrorsWithCode(consoleErrors, '503');
});

test('removes a title from the feed when the user hides it', async ({ page }) => {
  await openFeed(page);
  await menuButtons(page).nth(1).click();
  await page.getByText('Hide', { exact: true }).click();
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeHidden();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
});

test('shows the reason for a recommendation in full, even on the topmost card', async ({ page }) => {
  await openFeed(page);
  await menuButtons(page).first().click();
  await page.getByText('Hide', { exact: true }).click();
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeInViewport();
  const getTop = async (locator: Locator) => (await locator.boundingBox())!.y;
  const feedTop = await getTop(forYouFeed(page));
  for (const index of [0, 1, 2]) {
    const whyButton = button(page, 'Why is this recommended?').nth(index);
    // Scroll the "?" so close to the top that the reason has no room above it.
    const distance = index && (await getTop(whyButton)) - feedTop - 15 * index;
    await whyButton.hover();
    await page.mouse.wheel(0, distance);
    await expect.poll(async () => Math.round((await getTop(whyButton)) - feedTop)).toBeLessThan(40);
    await whyButton.click();
    const reason = forYouFeed(page).getByText(/^(Because|Popular|From|New on)/);
    expect(await getTop(reason)).toBeGreaterThan(feedTop);
    await whyButton.click();
    await expect(reason).toHaveCount(0);
  }
});

test('shows long messages in full when text is enlarged', async ({ page, device }) => {
  await enlargeText(page);
  await openFeed(page);
  await button(page, 'Why is this recommended?').nth(1).click();
  await device((phone) => phone.network.set('none'));
  for (const content of [
    'From the makers of titles on your watchlist',
    /^Could not connect to the internet/,
  ]) {
    const message = page.getByText(content).filter({ visible: true });
    await expect(message).toBeVisible();
    expect(await message.evaluate((element) => element.scrollHeight - element.clientHeight)).toBeLessThan(2);
  }
});

test("closes a card's menu when a link opens another page", async ({ page, device }) => {
  await openFeed(page);
  await menuButtons(page).first().click();
  const hideOption = page.getByText('Hide', { exact: true });
  await expect(hideOption).toBeVisible();
  const [{ name, strimzo_id }] = tournaments;
  const link = `https://www.strimzo.example/tournament/cup/${strimzo_id}`;
  await device((phone, url) => phone.links.open(url), link);
  await expect(hideOption).toBeHidden();
  await expect(page.getByRole('heading', { name })).toBeVisible();
});

test("doesn't treat the score on a poster as a button", async ({ page }) => {
  await openFeed(page);
  await forYouFeed(page).getByText('8.9', { exact: true }).click();
  await forYouFeed(page).getByRole('button', { name: 'The Monsoon Ledger' }).focus();
  await page.keyboard.press('Tab');
  await expect(forYouFeed(page).getByLabel('Add to watchlist').first()).toBeFocused();
});

test('reports the second, fourth and sixth opened title as milestones', async ({ page, device }) => {
  await openFeed(page);
  const getMilestones = () =>
    device(
      (phone, pattern) =>
        phone.analytics.firebase.map(({ name = '' }) => name).filter((name) => pattern.test(name)),
      MILESTONE_EVENT,
    );
  const expected = ['title_click_more_than_1', 'title_click_more_than_3', 'title_click_more_than_5'];
  for (let openedCount = 1; openedCount <= 6; openedCount += 1) {
    await titleInFeed(page, 'Nine Lanterns').click();
    await expect(firstDislikeButton(page)).toBeHidden();
    await expect.poll(getMilestones).toEqual(expected.slice(0, Math.floor(openedCount / 2)));
    await pressBackKey(device);
    await expect(firstDislikeButton(page)).toBeVisible();
  }
});

test('offers a retry if the feed is empty or fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: FEED_PATH, status: 500 });
  await page.goto('/');
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await outage.undo();
  const emptyFeedOverride = await server.override({ path: FEED_PATH, body: { result: [] } });
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(text(page, /^Allow us some time/)).toBeVisible();
  await emptyFeedOverride.undo();
  await button(page, 'Retry').click();
  await expect(menuButtons(page).first()).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('lets the user turn off a filter that no titles match', async ({ page, server }) => {
  await openFeed(page);
  const emptyFeedOverride = await server.override({ path: FEED_PATH, body: { result: [] } });
  await button(page, 'Free').click();
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();
  await emptyFeedOverride.undo();
  await button(page, 'Free').click();
  await expect(menuButtons(page).first()).toBeVisible();
});

/** Returns the bodies of For You's requests for a first page. Home's have a different `limit` or no `sort`. */
const getFirstPageRequestBodies = async (server: SampleServer) =>
  (await server.getRequests(FEED_PATH))
    .map(({ body }) => body as Record<string, unknown>)
    .filter((body) => body.limit === 10 && 'sort' in body && !body.page);

const filterButton = (page: Page) => text(page, 'Filter').last();

test(
  'sends one request each time the user changes a filter or the sort order',
  { tag: '@main' },
  async ({ page, server }) => {
    await openFeed(page);
    const getRequestBodiesAfter = async (action: () => Promise<void>) => {
      await server.clearRequests();
      await action();
      await expect(menuButtons(page).first()).toBeVisible();
      await page.waitForTimeout(300);
      return getFirstPageRequestBodies(server);
    };

    const bodiesAfterPill = await getRequestBodiesAfter(() => button(page, 'Movies').click());
    expect(bodiesAfterPill).toEqual([expect.objectContaining({ content_type: 'movie', isRefine: true })]);
    await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');

    const bodiesAfterFilter = await getRequestBodiesAfter(async () => {
      await filterButton(page).click();
      await page.getByRole('tab', { name: 'Free/Paid' }).click();
      await button(page, 'Free').click();
      await page.getByRole('tab', { name: 'Languages' }).click();
      await text(page, 'English').click();
      await filterButton(page).click();
    });
    expect(bodiesAfterFilter).toEqual([
      expect.objectContaining({ content_type: 'movie', price: 'free', lang: 'English' }),
    ]);
    // The badge counts the filter panes in use, not the selected options.
    await expect(text(page, '2')).toBeVisible();

    const bodiesAfterSort = await getRequestBodiesAfter(async () => {
      await button(page, 'Sort').click();
      await expect(page.getByRole('radio')).toHaveText([
        'Relevance',
        'Strimzo rating',
        'Release date',
        'Release year & rating',
      ]);
      // While the sheet is still opening, a tap may miss the option.
      const sortOption = page.getByRole('radio', { name: 'Strimzo rating' });
      await expect(async () => {
        await sortOption.click();
        await expect(sortOption).toBeChecked({ timeout: 300 });
      }).toPass();
      await button(page, 'Sort').last().click();
    });
    expect(bodiesAfterSort).toEqual([
      expect.objectContaining({ sort: 'rating', price: 'free', content_type: 'movie' }),
    ]);

    const bodiesAfterSortReset = await getRequestBodiesAfter(async () => {
      await button(page, 'Sort').click();
      await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName('Strimzo rating');
      await button(page, 'Clear').last().click();
    });
    expect(bodiesAfterSortReset).toEqual([expect.objectContaining({ sort: 'relevance', price: 'free' })]);

    const bodiesAfterClear = await getRequestBodiesAfter(() => button(page, 'Clear').click());
    expect(bodiesAfterClear).toEqual([
      expect.objectContaining({ sort: 'relevance', price: '', content_type: 'movie' }),
    ]);
  },
);

test('lets the user retry filter options that failed to load', async ({ page, server, consoleErrors }) => {
  const listPaths = ['content/v3.1/mobile/language', 'content/v3/mobile/genre'];
  const outages = await Promise.all(listPaths.map((path) => server.override({ path, status: 500 })));
  await openFeed(page);
  await server.override({ path: 'content/v3.1/mobile/provider', status: 500, times: 1 });
  await filterButton(page).click();
  await button(page, 'Try Again').click();
  await expect(text(page, 'ZEE5')).toBeVisible();
  await page.getByRole('tab', { name: 'Languages' }).click();
  await expect(button(page, 'Try Again')).toBeVisible();
  await expect(text(page, 'Select All')).toHaveCount(0);
  for (const outage of outages) await outage.undo();
  // The app also retries automatically, so the button may already be gone.
  await button(page, 'Try Again')
    .click({ timeout: 10_000 })
    .catch(() => {});
  await expect(text(page, 'Tamil')).toBeVisible();
  await expect(text(page, 'Select All')).toBeVisible();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await expect(text(page, 'Drama')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('applies the options from all filter panes together', async ({ page, server, device }) => {
  await openFeed(page);
  await filterButton(page).click();
  await expect(page.getByRole('tab')).toHaveText([
    'Streaming Services',
    'Languages',
    'Genres',
    'Free/Paid',
    'Quality',
    'Runtime Minutes',
    'Content Ratings',
  ]);
  const options = page.locator('[aria-pressed]').filter({ visible: true });
  for (const [pane, option, firstOption, count] of [
    ['Free/Paid', 'Rent', 'Free', 4],
    ['Quality', '4K', 'SD', 4],
    ['Runtime Minutes', '90 Mins', '15 Mins', 8],
    ['Content Ratings', 'Parental guidance', 'Unrestricted public', 4],
  ] as const) {
    await page.getByRole('tab', { name: pane }).click();
    await expect(options.first()).toContainText(firstOption);
    await expect(options).toHaveCount(count);
    await text(page, option).click();
    await expect(page.getByRole('button', { pressed: true })).toContainText(option);
  }
  await page.getByRole('tab', { name: 'Genres' }).click();
  await page.getByRole('switch', { name: 'Select All' }).click();
  await expect(options.and(page.locator('[aria-pressed=false]'))).toHaveCount(0);
  await button(page, 'Clear').click();
  await expect(page.getByRole('button', { pressed: true })).toHaveCount(0);
  await server.clearRequests();
  await filterButton(page).click();
  // Home may still be loading its own titles from the same endpoint.
  await expect
    .poll(async () => (await server.getRequests(FEED_PATH)).map(({ body }) => body))
    .toContainEqual(
      expect.objectContaining({
        genresRefine: '',
        price: 'rent',
        quality: '4K',
        runtime_from: 60,
        runtime_to: 90,
        certification: 'U/A',
      }),
    );

  // Selected options have no effect until the user taps "Filter".
  await expect(menuButtons(page).first()).toBeVisible();
  await server.clearRequests();
  await filterButton(page).click();
  await text(page, 'Drama').click();
  await pressBackKey(device);
  await expect(text(page, '4')).toBeVisible();
  await page.waitForTimeout(500);
  expect(await getFirstPageRequestBodies(server)).toEqual([]);
});

test("initially only shows titles that the subscriber's plan includes", async ({ page, server }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await openFeed(page);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);

  // Filters search all titles until the user taps "My Subscription".
  await filterButton(page).click();
  await page.getByRole('tab', { name: 'Genres' }).click();
  await text(page, 'Crime').click();
  await filterButton(page).click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(titleInFeed(page, 'Salt and Signal')).toHaveCount(0);
  await button(page, 'My Subscription').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'Salt and Signal')).toHaveCount(0);
  await button(page, 'Clear').click();
  await expect(titleInFeed(page, 'Salt and Signal')).toBeVisible();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toHaveCount(0);

  await button(page, 'My Subscription').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await button(page, 'Upgrade to watch').first().click();
  await expect(heading(page, 'My Subscription')).toBeVisible();
});

test('ignores a delayed response for the previous filter', async ({ page, server }) => {
  await openFeed(page);
  const title = await fetchFirstTitle(server);
  const body = { result: [{ ...title, name: 'Too late' }], currentPage: 1, lastPage: 1 };
  const heldResponse = await server.override({ path: FEED_PATH, body, hold: true, times: 1 });
  await button(page, 'Movies').click();
  await button(page, 'Shows').click();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await releaseLateResponse(page, heldResponse);
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(titleInFeed(page, 'Too late')).toHaveCount(0);
});

test('keeps the scroll position while a title is open', async ({ page }) => {
  await openFeed(page);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 1200);
  await expect(title).toBeInViewport();
  await page.waitForTimeout(SCROLL_TIME);
  const boxBefore = await title.boundingBox();
  await title.click();
  await expect(title).toBeHidden();
  // Rows must not overlap in any frame while the feed reappears.
  const maxRowsAtSamePosition = await forYouFeed(page).evaluate(async (list) => {
    window.device.backKey.press();
    let max = 0;
    for (let frame = 0; frame < 30; frame += 1) {
      await new Promise(requestAnimationFrame);
      const rows = [...list.querySelectorAll<HTMLElement>('[data-testid=feed-row]')];
      const tops = rows.filter((row) => row.offsetHeight > 0).map((row) => row.offsetTop);
      max = Math.max(max, ...tops.map((top) => tops.filter((otherTop) => otherTop === top).length));
    }
    return max;
  });
  expect(maxRowsAtSamePosition).toBe(1);
  await expect(title).toBeVisible();
  await expect.poll(() => title.boundingBox()).toEqual(boxBefore);
});

test('loads new titles the next morning unless the user has scrolled', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  const newFeedOverride = await server.override({
    path: FEED_PATH,
    body: { result: [NEW_FILM], type: 'onboarding' },
  });
  // Home calls the same endpoint, and may receive one of these two failures.
  await server.override({ path: FEED_PATH, status: 503, times: 2 });
  await returnHoursLater(10, page, device);
  await expect(titleInFeed(page, 'Day Ferry')).toBeVisible();
  removeErrorsWithCode(consoleErrors, '503');

  await newFeedOverride.undo();
  await returnHoursLater(20, page, device);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await scrollTo(page, title);
  const boxBefore = await title.boundingBox();
  await returnHoursLater(30, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  expect(await title.boundingBox()).toEqual(boxBefore);
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
});

test("doesn't replace the feed if the user scrolls before new titles arrive", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openFeed(page);
  await server.clearRequests();
  // The user hides a title on a tablet.
  await server.control('PUT', `people/${USER_ID}`, { hidden: [findTitle('the-monsoon-ledger')._id] });
  const heldResponse = await server.override({ path: FEED_PATH, body: { result: [NEW_FILM] }, hold: true });
  await returnHoursLater(10, page, device);
  await expect.poll(async () => (await getFirstPageRequestBodies(server)).length).toBe(1);
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 300);
  const title = titleInFeed(page, 'Nine Lanterns');
  await page.waitForTimeout(SCROLL_TIME);
  const boxBefore = await title.boundingBox();
  await heldResponse.release();
  await expect(button(page, 'Tap to update')).toBeVisible();
  await page.waitForTimeout(500);
  expect(await title.boundingBox()).toEqual(boxBefore);
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'Day Ferry')).toBeInViewport();
  removeErrorsWithCode(consoleErrors, '404');
});

const chooseGenreOnTablet = (server: SampleServer, genre: string) =>
  server.control('PUT', `people/${USER_ID}`, {
    preferences: { language_pref: languages[0]._id, genre_pref: findGenre(genre)!._id },
  });

test('offers an update after the user changes genres on another device', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await chooseGenreOnTablet(server, 'Drama');
  await signIn(page, server);
  await openFeed(page);
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 1200);
  await page.waitForTimeout(SCROLL_TIME);
  const getFeedText = () => forYouFeed(page).innerText();
  const textBefore = await getFeedText();
  await chooseGenreOnTablet(server, 'Crime');
  await returnHoursLater(0, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  expect(await getFeedText()).toBe(textBefore);

  await server.clearRequests();
  await button(page, 'Tap to update').click();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  expect(await getFirstPageRequestBodies(server)).toEqual([
    expect.objectContaining({ genres: findGenre('Crime')!._id }),
  ]);
  await expect(forYouFeed(page).getByLabel('Back to top')).toHaveCount(0);

  // Choosing a filter also loads new titles, so the offer to update disappears.
  await page.mouse.wheel(0, 1200);
  await page.waitForTimeout(SCROLL_TIME);
  await chooseGenreOnTablet(server, 'Drama');
  await returnHoursLater(0, page, device);
  await expect(button(page, 'Tap to update')).toBeVisible();
  await button(page, 'Free').click();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  removeErrorsWithCode(consoleErrors, '404');
});

test('combines a new filter with genres just chosen on another device', async ({ page, server, device }) => {
  await chooseGenreOnTablet(server, 'Drama');
  await signIn(page, server);
  await openFeed(page);
  const freePill = button(page, 'Free');
  const getFeedTexts = () => forYouFeed(page).allInnerTexts();
  const [unfilteredText] = await getFeedTexts();
  await freePill.click();
  await expect.poll(getFeedTexts).toEqual([expect.not.stringContaining(unfilteredText.slice(0, 40))]);
  await freePill.click();
  await expect.poll(getFeedTexts).toEqual([unfilteredText]);

  await chooseGenreOnTablet(server, 'Crime');
  await server.clearRequests();
  const heldResponse = await server.override({ path: FEED_PATH, hold: true });
  await returnHoursLater(0, page, device);
  await expect.poll(async () => (await getFirstPageRequestBodies(server)).length).toBe(1);
  await freePill.click();
  const crimePreference = { genres: findGenre('Crime')!._id };
  await expect
    .poll(() => getFirstPageRequestBodies(server))
    .toEqual([
      expect.objectContaining(crimePreference),
      expect.objectContaining({ ...crimePreference, price: 'free' }),
    ]);
  await heldResponse.release();
  await expect(button(page, 'Tap to update')).toHaveCount(0);
});

test('updates the feed after the user hides or unhides titles on another device', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await signIn(page, server);
  await openFeed(page);
  const [firstTitle, secondTitle] = [
    titleInFeed(page, 'The Monsoon Ledger'),
    titleInFeed(page, 'Nine Lanterns'),
  ];
  await expect(secondTitle).toBeVisible();
  await menuButtons(page).first().click();
  await text(page, 'Hide').click();
  await expect(firstTitle).toBeHidden();
  await server.control('PUT', `people/${USER_ID}`, { hidden: [findTitle('nine-lanterns')._id] });
  await returnHoursLater(10, page, device);
  await expect(firstTitle).toBeVisible();
  await expect(secondTitle).toBeHidden();

  await server.control('PUT', `people/${USER_ID}`, { hidden: [] });
  await page.reload();
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(secondTitle).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('keeps "My Subscription" turned off when the feed reloads', async ({ page, server, device }) => {
  await signIn(page, server, { plan: 'strimzo_plus', daysLeft: 40 });
  await openFeed(page);
  const subscriptionPill = button(page, 'My Subscription');
  await subscriptionPill.click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
  await server.clearRequests();
  await returnHoursLater(10, page, device);
  await expect
    .poll(() => getFirstPageRequestBodies(server))
    .toEqual([expect.objectContaining({ is_subscribed: false })]);
  await expect(subscriptionPill).toHaveAttribute('aria-selected', 'false');
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeVisible();
});

test('keeps the titles, scroll position and filter when an update fails', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  await button(page, 'Movies').click();
  await expect(titleInFeed(page, 'Malenadu Files')).toHaveCount(0);
  const title = titleInFeed(page, 'Kempu Gulabi');
  await scrollTo(page, title);
  await page.waitForTimeout(SCROLL_TIME);
  const boxBefore = await title.boundingBox();
  await returnHoursLater(10, page, device);
  const outage = await server.override({ path: FEED_PATH, status: 503 });
  await button(page, 'Tap to update').click();
  await expect(text(page, 'New titles could not be loaded. Please try again.')).toBeVisible();
  expect(await title.boundingBox()).toEqual(boxBefore);
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'true');

  await outage.undo();
  await button(page, 'Tap to update').click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
  await expect(titleInFeed(page, 'Malenadu Files')).toBeVisible();
  await expect(button(page, 'Movies')).toHaveAttribute('aria-selected', 'false');
  removeErrorsWithCode(consoleErrors, '503');
});

test('retries loading the next page when the user returns to the list', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openFeed(page);
  const countNextPageRequests = async () =>
    (await server.getRequests(FEED_PATH)).filter(({ body }) => (body as { page?: number })?.page).length;
  const scrollUntilRequestCount = async (count: number) => {
    await page.mouse.move(180, 500);
    await expect(async () => {
      await page.mouse.wheel(0, 1500);
      expect(await countNextPageRequests()).toBe(count);
    }).toPass();
  };
  const outage = await server.override({ path: FEED_PATH, status: 503 });
  await scrollUntilRequestCount(1);
  await expect(text(page, 'The rest of the list is taking a while to load.')).toBeVisible();
  await outage.undo();
  // Show another list until the next automatic retry is due, because retries skip lists that aren't visible.
  await button(page, 'Free').click();
  await page.waitForTimeout(6000);
  await button(page, 'Free').click();
  await server.clearRequests();
  await scrollUntilRequestCount(1);
  removeErrorsWithCode(consoleErrors, '503');
});

test('finishes scrolling to the top after the user leaves the tab', async ({ page }) => {
  await openFeed(page);
  await scrollTo(page, titleInFeed(page, 'Kempu Gulabi'));
  await page.mouse.wheel(0, 1500);
  await forYouFeed(page).getByLabel('Back to top').click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.waitForTimeout(1000);
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(titleInFeed(page, 'The Monsoon Ledger')).toBeInViewport();
});

for (const platform of ['android', 'ios'])
  test(`hides the page underneath an open title from keyboards and screen readers (${platform})`, async ({
    page,
  }) => {
    await page.goto(`/?platform=${platform}`);
    await page.getByRole('tab', { name: 'For You' }).click();
    const title = titleInFeed(page, 'Nine Lanterns');
    await title.click();
    await expect(title).toBeHidden();
    await expect(page.getByRole('tab')).toHaveCount(0);
    const canTakeFocus = (element: HTMLElement) => (element.focus(), document.activeElement === element);
    expect(await page.locator('[role=tab]').first().evaluate(canTakeFocus)).toBe(false);
  });

test('loads the feed when the connection returns', async ({ page, device }) => {
  await page.clock.install();
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'For You' })).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await page.getByRole('tab', { name: 'For You' }).click();
  await expect(button(page, 'Try Again')).toBeVisible();
  const offlineMessage = text(page, /^Could not connect to the internet/);
  // Unlike the page's "Try Again", this button is in the offline banner.
  await button(page, 'Try again').click();
  await expect(offlineMessage).toBeVisible();
  await button(page, 'Close').click();
  await expect(offlineMessage).toHaveCount(0);
  await device((phone) => phone.network.set('wifi'));
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();
});

test('keeps the feed when an update is due while the phone is offline', async ({ page, device }) => {
  await page.clock.install();
  await openFeed(page);

  // After showing the same feed for 15 minutes, the app offers a new one.
  await expect(button(page, 'Tap to update')).toHaveCount(0);
  await page.clock.fastForward('16:00');
  await expect(button(page, 'Tap to update')).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.clock.fastForward('16:00');
  await page.getByRole('tab', { name: 'For You' }).click();
  await page.clock.runFor(1000);
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();
});

test('applies a filter chosen offline as soon as the connection returns', async ({
  page,
  device,
  consoleErrors,
}) => {
  await openFeed(page);
  await device((phone) => phone.network.set('none'));
  await button(page, 'Movies').click();
  await expect(page.getByText('Something went wrong').filter({ visible: true })).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(titleInFeed(page, 'Nine Lanterns')).toBeVisible();
  await expect(titleInFeed(page, 'Malenadu Files')).toHaveCount(0);
  clearConsoleErrors(consoleErrors);
});
