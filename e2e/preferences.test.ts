import type { Page } from '@playwright/test';
import { expect, test, type SampleServer } from './app';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

const SAVE = 'content/v3/mobile/user/auth/preferred-data';
const options = (page: Page) => page.getByTestId('options').filter({ visible: true });
const option = (page: Page, name: string) => options(page).getByRole('button', { name });
const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name }).filter({ visible: true });
const lit = (page: Page) => options(page).locator('[aria-selected="true"]');

/** What the device keeps of a choice for the next start. */
const kept = (page: Page, key: string) =>
  page.evaluate((name) => {
    const record: Record<string, Record<string, string>[]> = JSON.parse(localStorage.getItem(name) ?? '{}');
    const list = Object.entries(record).find(([field]) => field.startsWith('selected'))?.[1] ?? [];
    return list.map((entry) => entry.language ?? entry.provider ?? entry.name ?? entry.crew).join(', ');
  }, key);

const saved = async (server: SampleServer) => (await server.requests(SAVE, 'PUT')).map(({ body }) => body);

/** A picker as the settings open it. Each call is a new start of the app. */
const openPicker = async (page: Page, name: string) => {
  await page.goto(`/?page=${name}&routeName=settings`);
  await expect(options(page).getByRole('button').first()).toBeVisible();
};

test.describe('in the settings', () => {
  test.beforeEach(({ page }) => page.addInitScript(() => localStorage.setItem('isOnboarded', 'true')));

  test('every choice is there after a restart, and the server has them all', async ({ page, server }) => {
    await signIn(page, server);
    const choices = [
      { name: 'MyLanguages', taps: ['Tamil', 'Hindi'], field: 'language_pref' },
      { name: 'MyGenres', taps: ['Drama', 'Crime'], field: 'genre_pref' },
      { name: 'MyProviders', taps: ['SonyLIV'], field: 'provider_pref' },
      { name: 'MyCrews', taps: [0, 2], field: 'crew_pref' },
      { name: 'MyCasts', taps: [1], field: 'cast_pref' },
    ];
    for (const { name, taps } of choices) {
      await openPicker(page, name);
      await expect(lit(page)).toHaveCount(0);
      for (const tap of taps)
        await (
          typeof tap === 'string' ? option(page, tap) : options(page).getByRole('button').nth(tap)
        ).click();
      await expect(lit(page)).toHaveCount(taps.length);
      await server.forgetRequests();
      // Somebody in a hurry presses twice.
      await button(page, 'Done').dblclick();
      await expect(options(page)).toHaveCount(0);
      await server.requestTo(SAVE, 'PUT');
    }
    const bodies = await saved(server);
    expect(bodies).toHaveLength(1);
    const body = bodies[0] as Record<string, string>;
    for (const { field, taps } of choices) expect(body[field].split(','), field).toHaveLength(taps.length);

    for (const { name, taps } of choices) {
      await openPicker(page, name);
      await expect(lit(page), name).toHaveCount(taps.length);
    }
  });
});
