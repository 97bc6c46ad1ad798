import type { Page } from '@playwright/test';
import {
  returnHoursLater,
  expect,
  clearConsoleErrors,
  openHome,
  pressBackKey,
  removeErrorsWithCode,
  SITE,
  startWithLink,
  test,
  type SampleServer,
} from './app';
import {
  button,
  feed,
  getFeedRowTexts,
  heading,
  openMePage,
  selectedTab,
  scrollTo,
  tab,
  text,
} from './screen';
import { signIn, USER_ID } from './signIn';

const RELEASES_PATH = 'content/v3.1/mobile/new-release';
const DAY = 86_400_000;
const ERROR_TEXT = 'Something went wrong';

async function startAppAndOpenCalendar(page: Page) {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await openCalendar(page);
}

async function openCalendar(page: Page) {
  await page.evaluate(() =>
    window.device.links.open('strimzo://ott-releases-streaming-now-this-week-watch-online'),
  );
  await expect(text(page, 'New Releases')).toBeVisible();
}

/** Waits for a request, and returns the filters of all requests since the last call or `clearRequests`. */
async function takeRequestedFilters(server: SampleServer) {
  await server.waitForRequestTo(RELEASES_PATH);
  // A duplicate would follow immediately.
  await new Promise((resolve) => setTimeout(resolve, 400));
  const requests = await server.getRequests(RELEASES_PATH);
  await server.clearRequests();
  return requests.map(({ query: { content_type, language, provider } }) => ({
    content_type,
    language,
    provider,
  }));
}

/** Opens the calendar with one film per week, from last week to next week. Returns the title they're copied from. */
async function openThreeWeekCalendar(page: Page, server: SampleServer) {
  // A Wednesday, so that the week is the same in every time zone and doesn't end during the test.
  const time = Date.parse('2026-03-04T12:00+05:30');
  await page.clock.install({ time });
  const daysFromToday = (days: number) => new Date(time + days * DAY).toISOString().slice(0, 10);
  const { result } = await server.fetchResponseTo({ path: RELEASES_PATH });
  const title = result.find(
    ({ where_to_watch }: { where_to_watch: object[] }) => where_to_watch.length === 3,
  );
  const createTitle = (name: string, release_date: string) => ({
    ...title,
    _id: name,
    id: name,
    strimzo_id: name,
    name,
    release_date,
  });
  const titles = [
    createTitle('Film from last week', daysFromToday(-7)),
    createTitle('Film out today', daysFromToday(0)),
    { ...createTitle('Upcoming film', daysFromToday(7)), where_to_watch: [], is_running_in_theaters: true },
  ];
  await server.override({ path: RELEASES_PATH, body: { result: titles } });
  await server.clearRequests();

  await startAppAndOpenCalendar(page);
  await expect(text(page, 'Film out today')).toBeVisible();
  return title;
}

test('shows the releases of last week, this week and next week', async ({ page, server }) => {
  const title = await openThreeWeekCalendar(page, server);
  await expect(text(page, 'Upcoming film')).toBeVisible();
  await expect(text(page, 'Film from last week')).toHaveCount(0);
  await text(page, 'Released last week').click();
  const expected = [
    'Released last week',
    'Film from last week',
    'Releasing this week',
    'Film out today',
    'Releasing next week',
    'Upcoming film',
  ];
  await expect
    .poll(async () => (await getFeedRowTexts(page)).map((row) => expected.find((line) => row.includes(line))))
    .toEqual(expected);
  const todaysRow = (await getFeedRowTexts(page)).find((row) => row.includes('Film out today'));
  for (const detail of [
    title.primary_language.name,
    'TODAY',
    'Mar 04, 2026',
    title.where_to_watch[0].provider.name,
    '+2',
    'Trailer',
  ])
    expect(todaysRow).toContain(detail);
  const { logo_url } = title.where_to_watch[0].provider;
  await expect(feed(page).locator(`img[src="${logo_url}"]`)).toHaveCount(2);
  expect((await getFeedRowTexts(page)).at(-1)).toContain('Theatres');
  await text(page, 'Released last week').click();
  await expect(text(page, 'Film from last week')).toHaveCount(0);
  await expect(text(page, 'Upcoming film')).toBeVisible();
  expect(await takeRequestedFilters(server)).toEqual([{ content_type: 'all', language: '', provider: '' }]);
});

test('sends one request each time a filter is applied or cleared', async ({ page, server, device }) => {
  await openThreeWeekCalendar(page, server);
  await takeRequestedFilters(server);
  for (const [pill, content_type] of [
    ['Movies', 'movie'],
    ['Shows', 'show'],
    ['All', 'all'],
  ]) {
    await button(page, pill).click();
    expect(await takeRequestedFilters(server)).toEqual([{ content_type, language: '', provider: '' }]);
    await expect(button(page, pill)).toHaveAttribute('aria-selected', 'true');
  }

  // Selected options have no effect until the user taps "Filter".
  await text(page, 'Filter').click();
  await expect(page.getByRole('tab')).toHaveText(['Streaming Services', 'Languages']);
  await page.getByRole('tab', { name: 'Languages' }).click();
  await text(page, 'Tamil').click();
  await pressBackKey(device);
  await button(page, 'Shows').click();
  expect(await takeRequestedFilters(server)).toEqual([{ content_type: 'show', language: '', provider: '' }]);
  await button(page, 'Movies').click();
  await server.waitForRequestTo(RELEASES_PATH);
  await server.clearRequests();

  await text(page, 'Filter').click();
  await text(page, 'Telugu').click();
  await page.getByRole('tab', { name: 'Streaming Services' }).click();
  await text(page, 'ZEE5').click();
  await text(page, 'Filter').last().click();
  expect(await takeRequestedFilters(server)).toEqual([
    { content_type: 'movie', language: 'Tamil,Telugu', provider: 'ZEE5' },
  ]);
  await expect(text(page, '2')).toBeVisible();

  await button(page, 'Clear filters').click();
  expect(await takeRequestedFilters(server)).toEqual([{ content_type: 'all', language: '', provider: '' }]);
  await expect(text(page, '2')).toHaveCount(0);
  await text(page, 'Filter').click();
  for (const [pane, option] of [
    ['Streaming Services', 'ZEE5'],
    ['Languages', 'Tamil'],
  ]) {
    await tab(page, pane).click();
    const optionButton = button(page, new RegExp(`${option}$`));
    await expect(optionButton).toHaveAttribute('aria-pressed', 'false');
    await page.getByRole('switch', { name: 'Select All' }).click();
    await expect(optionButton).toHaveAttribute('aria-pressed', 'true');
    await button(page, 'Clear').click();
    await expect(optionButton).toHaveAttribute('aria-pressed', 'false');
  }
});

test('shows the current week when the user returns a week later', async ({ page, server, device }) => {
  await startAppAndOpenCalendar(page);
  const thisWeek = text(page, 'Releasing this week').locator('..');
  const initialWeekText = await thisWeek.innerText();
  const initialFromDate = (await server.waitForRequestTo(RELEASES_PATH)).query.from_date;
  await server.clearRequests();
  await returnHoursLater(7 * 24, page, device);
  expect(Date.parse((await server.waitForRequestTo(RELEASES_PATH)).query.from_date)).toBe(
    Date.parse(initialFromDate) + 7 * DAY,
  );
  await expect(thisWeek).not.toHaveText(initialWeekText);

  await server.clearRequests();
  await button(page, 'Movies').click();
  expect(await takeRequestedFilters(server)).toEqual([{ content_type: 'movie', language: '', provider: '' }]);
});

test('offers to retry a calendar that fails to load', async ({ page, server, consoleErrors }) => {
  const outage = await server.override({ path: RELEASES_PATH, status: 500 });
  await startAppAndOpenCalendar(page);
  await expect(text(page, ERROR_TEXT)).toBeVisible();
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(text(page, 'Releasing this week')).toBeVisible();

  clearConsoleErrors(consoleErrors);
});

test('says that no releases match the filter', async ({ page, server }) => {
  await startAppAndOpenCalendar(page);
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await server.override({ path: RELEASES_PATH, body: { result: [] } });
  await button(page, 'Movies').click();
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();
});

test('keeps the releases when a pull-to-refresh fails', async ({ page, server, consoleErrors }) => {
  await startAppAndOpenCalendar(page);
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await server.clearRequests();
  await server.override({ path: RELEASES_PATH, status: 500 });
  await text(page, 'Releasing this week').hover();
  await page.mouse.wheel(0, -120);
  await server.waitForRequestTo(RELEASES_PATH);
  await expect(page.getByText('New titles could not be loaded')).toBeVisible();
  await expect(page.getByLabel('Refreshing')).toHaveCount(0);
  await expect(text(page, 'Releasing this week')).toBeVisible();
  clearConsoleErrors(consoleErrors);
});

test('adds a title to the calendar when the user unhides it', async ({ page, server, consoleErrors }) => {
  const { result } = await server.fetchResponseTo({ path: RELEASES_PATH });
  const title = { ...result[0], release_date: new Date().toISOString() };
  await server.override({ path: RELEASES_PATH, body: { result: [title] } });
  await server.control('PUT', `people/${USER_ID}`, { hidden: [title.id ?? title._id] });
  await signIn(page, server);
  await page.goto('/');
  const openHiddenTitles = async () => {
    await tab(page, 'For You').click();
    await openMePage(page);
    await text(page, 'Asha').click();
    await tab(page, 'Hidden').click();
    await expect(button(page, 'Unhide')).toBeVisible();
  };
  await openHiddenTitles();
  await openCalendar(page);
  await expect(text(page, 'No results to show for the filters applied')).toBeVisible();

  await openHiddenTitles();
  await button(page, 'Unhide').click();
  await expect(text(page, 'You have not hidden any titles.')).toBeVisible();
  await openCalendar(page);
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await expect(text(page, title.name)).toBeVisible();
  removeErrorsWithCode(consoleErrors, '404');
});

test('returns from the calendar to the tab that opened it', { tag: '@main' }, async ({ page, device }) => {
  await openHome(page);
  const seeAllButton = page
    .locator('xpath=//*[.="New ReleasesSee All"]')
    .getByRole('button', { name: 'See All' });
  await scrollTo(page, seeAllButton);
  await seeAllButton.first().click();
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await expect(selectedTab(page)).toHaveCount(0);

  await device((phone, site) => phone.links.open(`${site}movie/film/teesri-ghanti`), SITE);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await pressBackKey(device);
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await pressBackKey(device);
  await expect(selectedTab(page, 'Home')).toBeVisible();
  expect(await device((phone) => phone.backKey.exitCount())).toBe(0);
  await pressBackKey(device);
  expect(await device((phone) => phone.backKey.exitCount())).toBe(1);
});

test('returns from the calendar to the previous tab, or to Home if a link launched the app', async ({
  page,
}) => {
  await startWithLink(page, 'ott-releases-streaming-now-this-week-watch-online');
  await expect(text(page, 'Releasing this week')).toBeVisible();
  await button(page, 'Back').click();
  await expect(selectedTab(page, 'Home')).toBeVisible();

  await tab(page, 'For You').click();
  await openCalendar(page);
  await button(page, 'Back').click();
  await expect(selectedTab(page, 'For You')).toBeVisible();
});
