import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, test, type SampleServer } from './app';
import { button, feed, heading } from './screen';
import { signIn } from './signIn';

const TIME_TO_KILL_PATH = 'content/v3/mobile/recommend/v1/discover/timetokill';

async function fetchFirstTitleName(server: SampleServer, minutes: number): Promise<string> {
  const response = await fetch(`${server.url}/${TIME_TO_KILL_PATH}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ time: minutes }),
  });
  return (await response.json()).result[0].name;
}

const selectedOption = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true, pressed: true });

async function openTimeToKill(page: Page, server: SampleServer) {
  await signIn(page, server);
  const params = JSON.stringify({ selectedIndex: 2, pageName: 'Before the train' });
  await page.goto(`/?page=TimeToKill&json=${encodeURIComponent(params)}`);
  await expect(heading(page, 'Before the train')).toBeVisible();
  await expect(selectedOption(page, '45 min')).toBeInViewport();
  await expect(feed(page)).toBeVisible();
}

async function findFirstRecommendation(page: Page, server: SampleServer, minutes: number) {
  return feed(page).getByText(await fetchFirstTitleName(server, minutes), { exact: true });
}

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

test('recommends titles for the length of time that the user chose last', async ({ page, server }) => {
  await openTimeToKill(page, server);
  expect((await server.waitForRequestTo(TIME_TO_KILL_PATH)).body).toMatchObject({
    time: 45,
    limit: 10,
    liked_ids: '',
  });

  // Tapping the same time again sends no request.
  await selectedOption(page, '45 min').click();
  const heldResponse = await server.override({ path: TIME_TO_KILL_PATH, hold: true, times: 1 });
  await button(page, '30 min').click();
  await expect.poll(() => server.getRequests(TIME_TO_KILL_PATH)).toHaveLength(2);
  await button(page, '15 min').click();
  const firstRecommendation = await findFirstRecommendation(page, server, 15);
  await expect(firstRecommendation).toBeVisible();
  // The delayed titles for 30 minutes must not replace those for 15.
  await heldResponse.release();
  await expect
    .poll(async () => (await server.getRequests(TIME_TO_KILL_PATH)).every(({ status }) => status))
    .toBe(true);
  await expect(firstRecommendation).toBeVisible();
});

test('lets the user like and dislike titles that fit the available time', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openTimeToKill(page, server);
  await button(page, '15 min').click();
  const firstRecommendation = await findFirstRecommendation(page, server, 15);
  await expect(firstRecommendation).toBeVisible();
  await feed(page).getByRole('button', { name: 'Like', exact: true }).first().click();
  await server.waitForRequestTo('content/v3/mobile/like/add-like');
  await feed(page).getByRole('button', { name: 'Dislike', exact: true }).first().click();
  await expect(firstRecommendation).toHaveCount(0);
  // A dislike also removes the title from the watchlist. It isn't there, so the server returns 404.
  await expect.poll(() => consoleErrors).toEqual([expect.stringContaining('404')]);
  clearConsoleErrors(consoleErrors);
});

test('offers to retry when titles that fit the available time fail to load', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openTimeToKill(page, server);
  const outage = await server.override({ path: TIME_TO_KILL_PATH, status: 500 });
  await button(page, '1 hr').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  clearConsoleErrors(consoleErrors);
  await outage.undo();
  await button(page, 'Try Again').click();
  await expect(feed(page)).toBeVisible();
});

test('lets the user switch between moods', async ({ page }) => {
  await page.goto('/?page=MoodScreen');
  await button(page, '80’s').click();
  await expect(heading(page, 'RoadTrip Movies')).toBeVisible();
  await expect(selectedOption(page, '80’s')).toBeInViewport();
  await button(page, '90’s').click();
  await expect(selectedOption(page, '90’s')).toBeVisible();
  await expect(button(page, '80’s')).toBeVisible();
  await expect(page.getByText('Your recommendations will appear here')).toBeVisible();
});
