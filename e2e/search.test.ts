import type { Page } from '@playwright/test';
import { filmmakers } from '../sample-server/catalogue/people.mjs';
import { findTitle } from '../sample-server/catalogue/titles.mjs';
import {
  returnHoursLater,
  expect,
  clearConsoleErrors,
  pressBackKey,
  releaseLateResponse,
  removeFromCatalogue,
  test,
} from './app';
import { button, card, heading, text } from './screen';

const SEARCH_PATH = 'content/v4/mobile/search/all';
/** In milliseconds. The app searches 1.5 seconds after the user stops typing. */
const LONGER_THAN_SEARCH_DELAY = 2500;
/** In milliseconds. The app saves recent searches after a short delay. */
const LONGER_THAN_SAVE_DELAY = 300;
const searchField = (page: Page) => page.getByRole('searchbox', { name: 'Search' }).filter({ visible: true });
const results = (page: Page) => page.getByTestId('results').filter({ visible: true }).getByRole('button');
const result = (page: Page, name: string | RegExp) => results(page).filter({ hasText: name }).first();
const pressButton = (page: Page, name: string) => button(page, name).last().click();

async function openSearch(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Search' }).click();
}

/** Runs a search with more than two pages of results, some of which have just left the catalogue. */
async function searchWithManyResults(page: Page) {
  await removeFromCatalogue(page, 'Rann Rangoli', 'Ratlam Circle');
  await openSearch(page);
  await searchField(page).fill('ra');
  await expect(result(page, 'Raat Pali')).toBeVisible();
}
const moreButton = (page: Page) => page.getByRole('button', { name: 'More results' });

test('finds results of every kind', { tag: '@main' }, async ({ page, server }) => {
  await searchWithManyResults(page);
  expect((await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({
    query: 'ra',
    type: 'all',
    source: 'all',
  });

  // Search also finds series that are in none of the user's languages, such as this one.
  await pressButton(page, 'Shows');
  await expect(result(page, 'Raat Pali')).toBeVisible();
  await pressButton(page, 'Movies');
  await expect(results(page).first()).toContainText('Movie •');
  expect((await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({
    query: 'ra',
    type: 'movie',
    page: '1',
  });

  for (const [name, kind] of [
    ['Cast', 'cast'],
    ['Crew', 'crew'],
    ['Sports', 'sport'],
  ]) {
    await pressButton(page, name);
    await expect(results(page).first()).toContainText(new RegExp(kind, 'i'));
    expect((await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({ query: 'ra', type: kind });
  }
});

test('loads more results without duplicates', { tag: '@main' }, async ({ page }) => {
  await searchWithManyResults(page);
  await moreButton(page).click();
  await expect(results(page).nth(11)).toBeAttached();
  await moreButton(page).click();
  await expect(results(page).nth(21)).toBeAttached();
  const resultTexts = await results(page).allInnerTexts();
  expect(new Set(resultTexts).size).toBe(resultTexts.length);
});

test('loads the next page only once after a double click', { tag: '@main' }, async ({ page, server }) => {
  await searchWithManyResults(page);
  await pressButton(page, 'Movies');
  await expect(button(page, 'Movies').last()).toHaveAttribute('aria-selected', 'true');
  await expect(results(page).first()).toContainText('Movie •');
  await moreButton(page).scrollIntoViewIfNeeded();
  await moreButton(page).dblclick();
  await expect(results(page).nth(11)).toBeAttached();
  const pageRequests = await server.getRequests(
    'content/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist',
  );
  expect(pageRequests.map(({ query }) => [query.page, query.type])).toEqual([['2', 'movie']]);
});

test('filters and sorts stories', { tag: '@main' }, async ({ page, server, device }) => {
  await openSearch(page);
  await searchField(page).fill('ra');
  await expect(result(page, 'Raat Pali')).toBeVisible();
  await pressButton(page, 'Stories');
  await pressButton(page, 'Filter stories');
  await page.getByRole('radio', { name: 'Reviews' }).click();
  await page.getByRole('switch', { name: 'Newest first' }).click();
  await pressButton(page, 'Filter Stories');
  await expect(results(page).first()).toContainText('Review');
  expect((await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({
    type: 'review',
    source: 'all',
    sort_by: 'recent',
  });
  // Choices have no effect until the user taps "Filter Stories".
  await pressButton(page, 'Filter stories');
  await page.getByRole('radio', { name: 'Quiz' }).click();
  await pressBackKey(device);
  await expect(page.getByRole('radio')).toHaveCount(0);
  await pressButton(page, 'Filter stories');
  await expect(page.getByRole('radio', { checked: true })).toHaveText(['Reviews', 'All']);
  await expect(page.getByRole('switch', { name: 'Newest first' })).toBeChecked();
  await page.getByRole('radio', { name: 'Daily Quill' }).click();
  await pressButton(page, 'Filter Stories');
  await expect
    .poll(async () => (await server.waitForRequestTo(SEARCH_PATH)).query)
    .toMatchObject({ type: 'review', source: 'Daily Quill', sort_by: 'recent' });
  for (const [name, type] of [
    ['News', 'news'],
    ['Lists', 'listicle'],
    ['Quiz', 'quiz'],
    ['Podcast', 'podcast'],
  ]) {
    await pressButton(page, 'Filter stories');
    await page.getByRole('radio', { name }).click();
    await pressButton(page, 'Filter Stories');
    await expect.poll(async () => (await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({ type });
  }

  // Reopening "Stories" resets its filters.
  await pressButton(page, 'Movies');
  await pressButton(page, 'Stories');
  await expect
    .poll(async () => (await server.waitForRequestTo(SEARCH_PATH)).query)
    .toMatchObject({ type: 'story', source: 'all', sort_by: 'relevance' });
});

test('returns to the "All" tab when the query changes', { tag: '@main' }, async ({ page }) => {
  await openSearch(page);
  await searchField(page).fill('ra');
  await expect(result(page, 'Raat Pali')).toBeVisible();
  await pressButton(page, 'Stories');
  await expect(button(page, 'Filter stories').last()).toBeVisible();
  await searchField(page).fill('monsoon');
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(button(page, 'All').last()).toHaveAttribute('aria-selected', 'true');
  await expect(button(page, 'Filter stories')).toHaveCount(0);
});

test("shows results in the server's order, with their kind, rating, service and cast", async ({
  page,
  server,
}) => {
  await openSearch(page);
  await searchField(page).fill('monsoon');
  await expect(result(page, 'Glass Monsoon')).toHaveText(
    /^Glass Monsoon\s*9.3\s*Show • English • Tastemade\+ • \d{4}$/,
  );
  const { result: expectedResults } = await server.fetchResponseTo(
    await server.waitForRequestTo(SEARCH_PATH),
  );
  await expect(results(page)).toContainText(expectedResults.map(({ name }: { name: string }) => name));
  await searchField(page).fill('nine lanterns');
  const cast = findTitle('nine-lanterns').casts.map((credit: { cast: { name: string } }) => credit.cast.name);
  await expect(result(page, 'Nine Lanterns')).toContainText(cast.join(', '));
});

test("replaces yesterday's trending titles even if the first request fails", async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  const trendingRequest = {
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'Trending', limit: '25' },
  };
  const createFilmEntry = (name: string) => ({
    movie: {
      _id: name,
      strimzo_id: name,
      name,
      content_type: 'movie',
      primary_language: { name: 'Tamil' },
      release_year: 2024,
      strimzo_rating: 8.1,
    },
  });
  await server.override({ ...trendingRequest, body: { rank: [createFilmEntry('Night Ferry')] } });
  await openSearch(page);
  await expect(page.getByText('Night Ferry')).toBeVisible();
  await server.override({
    ...trendingRequest,
    body: { rank: [createFilmEntry('Day Ferry'), createFilmEntry('Late Ferry')] },
  });
  await server.override({ ...trendingRequest, status: 503, times: 1 });
  await returnHoursLater(24, page, device);
  await expect(page.getByText('Day Ferry')).toBeVisible();
  await expect(page.getByText('Night Ferry')).toHaveCount(0);
  await expect(card(page, 'Late Ferry')).toHaveText(/^Late Ferry\s*Movie • Tamil • 2024\s*8.1$/);
  await card(page, 'Late Ferry').click();
  await expect(heading(page, 'Late Ferry')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('offers only the services if nothing is trending', async ({ page, server }) => {
  await server.override({
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'Trending', limit: '25' },
    body: { rank: [] },
  });
  await openSearch(page);
  await expect(page.getByText('Streaming Services').filter({ visible: true })).toBeVisible();
  await expect(page.getByText('This is trending')).toHaveCount(0);
  await expect(page.getByText('Something went wrong')).toHaveCount(0);
  const rankingQueries = (await server.getRequests('content/v2.1/mobile/ranking')).map(({ query }) => query);
  expect(rankingQueries).toContainEqual(
    expect.objectContaining({ limit: '25', language: 'English,Kannada' }),
  );

  await button(page, 'DocuBay').click();
  await expect(heading(page, /^\d+ titles$/i)).toBeVisible();
});

test('retries failed lists when the user returns to Search', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: 'content/*', status: 500 });
  await openSearch(page);
  await expect(page.getByText('No recent history')).toBeVisible();
  await expect(page.getByText('This is trending')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Try Again' }).filter({ visible: true })).toBeVisible();
  await outage.undo();
  await page.getByRole('tab', { name: 'Premium' }).click();
  await page.getByRole('tab', { name: 'Search' }).click();
  await expect(page.getByText('Padma & Sons').filter({ visible: true })).toBeVisible();
  await expect(page.getByText('Streaming Services').filter({ visible: true })).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('ignores the delayed results of an older query', async ({ page, server }) => {
  const heldResponse = await server.override({ path: SEARCH_PATH, query: { query: 'raat' }, hold: true });
  await openSearch(page);
  await searchField(page).fill('raat');
  await server.waitForRequestTo(SEARCH_PATH);
  await searchField(page).fill('monsoon');
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  await releaseLateResponse(page, heldResponse);
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  await expect(result(page, 'Raat Pali')).toHaveCount(0);
});

test('clears the results when the query changes', async ({ page }) => {
  await openSearch(page);
  await searchField(page).fill('monsoon');
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  await searchField(page).fill('monsoons');
  await expect(results(page)).toHaveCount(0);
});

test('clears the query on "Clear the text", but not on "Cancel"', async ({ page, server }) => {
  await openSearch(page);
  await searchField(page).fill('monsoon');
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  await pressButton(page, 'Clear the text');
  // The field is still focused, so the user can type immediately.
  await page.keyboard.type('raat');
  await expect(result(page, 'Raat Pali')).toBeVisible();
  expect((await server.getRequests(SEARCH_PATH)).map(({ query }) => query.query)).toEqual([
    'monsoon',
    'raat',
  ]);
  await pressButton(page, 'Cancel');
  await expect(button(page, 'Cancel')).toHaveCount(0);
  await expect(searchField(page)).toHaveValue('raat');
});

test('ignores a trailing space in the query', async ({ page, server }) => {
  await openSearch(page);
  await searchField(page).fill('raat');
  await pressButton(page, 'Shows');
  await expect(result(page, 'Raat Pali')).toBeVisible();
  await server.clearRequests();
  await searchField(page).fill('raat ');
  await page.waitForTimeout(LONGER_THAN_SEARCH_DELAY);
  await expect(result(page, 'Raat Pali')).toBeVisible();
  expect(await server.getRequests(SEARCH_PATH)).toEqual([]);
  await pressButton(page, 'All');
  expect((await server.waitForRequestTo(SEARCH_PATH)).query).toMatchObject({ query: 'raat', type: 'all' });
});

test('keeps opened results, except people, as recent searches until the user clears them', async ({
  page,
  device,
}) => {
  const headingOfAnyLevel = (name: string | RegExp) => page.getByRole('heading', { name });
  const openResult = async (query: string, name: string | RegExp) => {
    await searchField(page).fill(query);
    await result(page, name).click();
  };
  await openSearch(page);

  await openResult('the monsoon', 'The Monsoon Ledger');
  await expect(headingOfAnyLevel('The Monsoon Ledger')).toBeVisible();
  await pressBackKey(device);
  await openResult('aaravi okonjo', 'Aaravi Okonjo');
  await expect(text(page, 'About')).toBeVisible();
  await pressBackKey(device);
  const [{ name: director }] = filmmakers;
  await openResult(director, director);
  await expect(text(page, 'About')).toBeVisible();
  await expect(text(page, director)).toBeVisible();
  await pressBackKey(device);
  for (const [headline, expectedText] of [
    [/joins the cast of/, 'What we know so far'],
    [/A good pause/, 'In their own words'],
    [/^11 rainy-day films/, /^1\. /],
    [/^Raat Pali review/, 'More options to watch'],
  ] as const) {
    await openResult(headline.source.replace('^', ''), headline);
    await expect(headingOfAnyLevel(headline)).toBeVisible();
    await expect(page.getByText(expectedText).first()).toBeVisible();
    await pressBackKey(device);
  }
  await openResult('konkan kites', /^Konkan Kites/);
  await expect(searchField(page)).toBeHidden();
  await pressBackKey(device);

  await pressButton(page, 'Clear the text');
  const recentHeading = page.getByText('Recent searches').filter({ visible: true });
  await expect(recentHeading).toBeVisible();
  // The newest is first. People aren't included.
  await expect(recentHeading.locator('xpath=../..').getByRole('button')).toHaveText([
    ...[/^clear/i, /^Konkan Kites/, /^Raat Pali review/, /^11 rainy-day films/],
    ...[/A good pause/, /joins the cast of/, /^The Monsoon Ledger/],
  ]);

  // Recent searches survive a restart, and new ones join them.
  await page.waitForTimeout(LONGER_THAN_SAVE_DELAY);
  await openSearch(page);
  await openResult('raat pali', 'Raat Pali');
  await expect(headingOfAnyLevel('Raat Pali')).toBeVisible();
  await pressBackKey(device);
  await pressButton(page, 'Clear the text');
  await card(page, 'The Monsoon Ledger').last().click();
  await expect(headingOfAnyLevel('The Monsoon Ledger')).toBeVisible();
  await pressBackKey(device);
  await pressButton(page, 'Clear recent searches');
  await expect(page.getByText('No recent history')).toBeVisible();
  await page.waitForTimeout(LONGER_THAN_SAVE_DELAY);
  await openSearch(page);
  await expect(page.getByText('No recent history')).toBeVisible();
});

test(
  'offers to retry a search only if it failed',
  { tag: '@main' },
  async ({ page, server, consoleErrors }) => {
    await openSearch(page);
    await searchField(page).fill('qqqq');
    await expect(page.getByText('"qqqq"', { exact: true })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Try Again' })).toHaveCount(0);

    await server.override({ path: SEARCH_PATH, status: 500, times: 1 });
    await searchField(page).fill('raat');
    await pressButton(page, 'Try Again');
    await expect(result(page, 'Raat Pali')).toBeVisible();
    clearConsoleErrors(consoleErrors);
  },
);

test('runs a search typed offline as soon as the connection returns', async ({ page, device }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Search' })).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await page.getByRole('tab', { name: 'Search' }).click();
  await expect(page.getByRole('button', { name: 'Try again' }).filter({ visible: true })).not.toHaveCount(0);
  await searchField(page).fill('konkan');
  await page.waitForTimeout(LONGER_THAN_SEARCH_DELAY);
  await device((phone) => phone.network.set('wifi'));
  await expect(result(page, /^Konkan Kites/)).toBeVisible();
  await searchField(page).fill('ra');
  await expect(result(page, 'Raat Pali')).toBeVisible();
});

test('retries a failed search when the connection returns', async ({ page, device }) => {
  await openSearch(page);
  await expect(searchField(page)).toBeVisible();
  await device((phone) => phone.network.set('none'));
  await searchField(page).fill('raat');
  await pressButton(page, 'Try Again');
  await expect(button(page, 'Try Again')).toBeVisible();
  await device((phone) => phone.network.set('wifi'));
  await expect(result(page, 'Raat Pali')).toBeVisible();
});

test('searches for a spoken phrase', async ({ page, device, server }) => {
  await openSearch(page);
  await pressButton(page, 'Search by voice');
  await expect(page.getByText('I am listening')).toBeVisible();
  await device((phone) => phone.speech.partial('the'));
  await expect(page.getByText('the', { exact: true })).toBeVisible();
  await device((phone) => phone.speech.result('the monsoon'));
  await expect(page.getByText('the monsoon', { exact: true })).toBeVisible();
  await expect(searchField(page)).toHaveValue('the monsoon');
  await expect(result(page, 'The Monsoon Ledger')).toBeVisible();
  expect(await device((phone) => phone.speech.isListening())).toBe(false);
  expect((await server.getRequests(SEARCH_PATH)).map(({ query }) => query.query)).toEqual(['the monsoon']);
});

test('stops listening when the user closes the voice search', async ({ page, device, server }) => {
  await openSearch(page);
  await pressButton(page, 'Search by voice');
  await expect(page.getByText('I am listening')).toBeVisible();
  await pressButton(page, 'Close');
  expect(await device((phone) => phone.speech.isListening())).toBe(false);
  await device((phone) => phone.speech.result('raat'));
  await expect(searchField(page)).toHaveValue('');
  expect(await server.getRequests(SEARCH_PATH)).toEqual([]);
});

test('explains why voice search fails', async ({ page, device }) => {
  await openSearch(page);
  await pressButton(page, 'Search by voice');
  await expect(page.getByText('I am listening')).toBeVisible();
  await device((phone) => phone.speech.end());
  await expect(page.getByText("Didn't get any input")).toBeVisible();

  await pressButton(page, 'Speak');
  await expect(page.getByText('I am listening')).toBeVisible();
  await device((phone) => phone.speech.fail('unsupportedLanguage'));
  await expect(page.getByText('English isn’t set up')).toBeVisible();

  await device((phone) => phone.speech.makeUnavailable());
  await pressButton(page, 'Speak');
  await expect(page.getByText('Voice search isn’t available')).toBeVisible();
});

test('explains that microphone access is off', async ({ page, device }) => {
  await page.goto('/');
  await device((phone) => phone.permissions.set('microphone', 'denied'));
  await page.getByRole('tab', { name: 'Search' }).click();
  await pressButton(page, 'Search by voice');
  await expect(page.getByText('Microphone access is off')).toBeVisible();
});
