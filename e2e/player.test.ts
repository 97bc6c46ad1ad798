import type { Page } from '@playwright/test';
import { expect, test } from './app';

test.use({ entry: 'e2e/pages/Player.tsx' });
// One worker builds the page, and the tests after the first find it built.
test.describe.configure({ mode: 'default' });

const PROGRESS = 'content/v3.1/mobile/mediaprogress/progress';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const bar = (page: Page) => page.getByRole('slider', { name: 'Position' });
const position = async (page: Page) => Number(await bar(page).getAttribute('aria-valuenow'));
const video = (page: Page) => page.locator('video');

/** Starts the title, and turns the phone as the app asks for it. */
async function watch(page: Page, how = 'Watch') {
  await button(page, how).click();
  await expect.poll(() => page.evaluate(() => window.device.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => video(page).evaluate((element: HTMLVideoElement) => !element.paused)).toBe(true);
}

async function dragTo(page: Page, place: number) {
  // Hidden controls are moved out of the window.
  if ((await bar(page).boundingBox())!.y > 375) await showControls(page);
  const { x, y, width, height } = (await bar(page).boundingBox())!;
  await page.mouse.move(x + 20, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + width * place, y + height / 2, { steps: 4 });
  return () => page.mouse.up();
}

const showControls = async (page: Page) => {
  await page.mouse.click(200, 120);
  await expect(bar(page)).toBeInViewport();
};

test('a film is paused, moved on, left and resumed, and the server knows how far', async ({
  page,
  server,
  device,
}) => {
  await page.goto('/');
  await watch(page);
  const started = await server.requestTo(PROGRESS, 'PUT');
  expect(started.headers).toMatchObject({ authorization: 'Bearer sample-app-key' });
  expect(started.body).toMatchObject({ strimzo_id: 'z1-e1', progress: 0, is_watching: true });

  await button(page, 'Pause').click();
  const letGo = await dragTo(page, 0.5);
  await expect(page.getByText('00:29', { exact: true })).toBeVisible();
  await letGo();
  await expect
    .poll(() => video(page).evaluate((element: HTMLVideoElement) => element.currentTime))
    .toBeCloseTo(29.5, 0);
  await button(page, 'Forward 10 seconds').click();
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(39);
  await button(page, 'Play').click();

  await device((phone) => phone.backKey.press());
  await page.setViewportSize({ width: 375, height: 812 });
  await expect(page.getByText(/Resumes at (39|4\d)/)).toBeVisible();
  expect(await device((phone) => phone.orientation.locked())).toBe('portrait');
  const { body } = await server.requestTo(PROGRESS, 'PUT');
  expect((body as { progress: number }).progress).toBeGreaterThanOrEqual(39);
  const watched = () =>
    device((phone) => phone.analytics.firebase.filter(({ name }) => name === 'watch_duration'));
  expect(await watched()).toMatchObject([
    { params: { eventAction: '/show/Low Tide/Sun NXT/S1:E1', eventLabel: '/Tamil/Drama,Crime/paid' } },
  ]);

  await server.forgetRequests();
  await watch(page, 'Resume');
  const resumed = await server.requestTo(PROGRESS, 'PUT');
  expect((resumed.body as { progress: number }).progress).toBeGreaterThanOrEqual(39);
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(39);
});

test('subtitles and spoken language are chosen, and forgotten with "Cancel"', async ({ page }) => {
  await page.goto('/');
  await watch(page);
  const choice = (column: string, name: string) =>
    page.getByRole('radiogroup', { name: column }).getByRole('radio', { name });

  await button(page, 'Language').click();
  await choice('Subtitles', 'Hindi').click();
  await button(page, 'Cancel').click();
  await expect(button(page, 'Pause')).toBeVisible();

  await button(page, 'Language').click();
  await expect(choice('Subtitles', 'Off')).toBeChecked();
  await choice('Subtitles', 'English').click();
  await choice('Audio', 'Hindi').click();
  const hindi = page.waitForRequest(/stream2\.mp4/);
  await button(page, 'Apply').click();
  await hindi;
  const subtitle = () =>
    video(page).evaluate((element: HTMLVideoElement) =>
      [...element.textTracks].flatMap(({ activeCues }) =>
        [...(activeCues ?? [])].map((cue) => (cue as VTTCue).text),
      ),
    );
  await expect.poll(subtitle).toEqual(['The last tram is never on time.']);
});

test('the next episode follows by itself, and after the last one the page is back', async ({ page }) => {
  await page.goto('/');
  await watch(page);
  await (
    await dragTo(page, 0.97)
  )();
  const panel = page.getByRole('region', { name: 'What to watch next' });
  await expect(panel.getByText('Low Tide • S1 E1')).toBeVisible();
  await expect(panel.getByText('You may want to watch…')).toBeVisible();
  await expect(panel).toBeHidden();
  await expect(page.getByText('Low Tide • S1 E2 - The Boat')).toBeAttached();
  await expect.poll(() => position(page)).toBeLessThan(20);
  await expect.poll(() => video(page).evaluate((element: HTMLVideoElement) => !element.paused)).toBe(true);

  await (
    await dragTo(page, 0.97)
  )();
  await expect(button(page, 'Watch')).toBeVisible();
});

test('after a film one can watch it again or take another one', async ({ page }) => {
  await page.goto('/?kind=movie');
  await watch(page);
  await (
    await dragTo(page, 0.97)
  )();
  const panel = page.getByRole('region', { name: 'What to watch next' });
  await expect(panel.getByText('X-Ray')).toBeVisible();
  await panel.getByRole('button', { name: 'Watch Again' }).click();
  await expect.poll(() => position(page)).toBeLessThan(10);
  await (
    await dragTo(page, 0.97)
  )();
  await panel.getByRole('button').filter({ hasText: '•' }).first().click();
  await expect(page.getByRole('heading', { name: 'MovieDetail' })).toBeVisible();
});

test('a stream that is not there is reported without its secrets, and the trailer still plays', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await page.goto('/?url=/media/missing.m3u8');
  await button(page, 'Watch').click();
  await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
  const { body } = await server.requestTo('content/v4.1/web/videoplayer/report');
  expect(body).toMatchObject({
    name: 'Low Tide',
    release_year: '2024',
    strimzo_id: 'z1-e1',
    provider: 'p1',
    mode_of_error: 'android',
  });
  expect(JSON.stringify(body)).not.toContain('missing');
  expect(await device((phone) => phone.analytics.firebase.map(({ name }) => name))).toContain(
    'video_playback_failed',
  );
  expect(consoleErrors.splice(0).join()).toContain('404');

  await device((phone) => phone.backKey.press());
  await button(page, 'Play').click();
  await expect(button(page, 'Pause')).toBeVisible();
});

test('a report that the server refuses leads to the sign-in', async ({ page, server, consoleErrors }) => {
  await server.override({ path: 'content/v4.1/web/videoplayer/report', status: 500 });
  await page.goto('/?url=/media/missing.m3u8');
  await button(page, 'Watch').click();
  await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  consoleErrors.length = 0;
});

test('nothing that was watched is lost when the phone or its connection goes away', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await page.goto('/');
  await watch(page, 'Resume');
  const progress = async () =>
    ((await server.requestTo(PROGRESS, 'PUT')).body as { progress: number; is_watching: boolean }) ?? {};
  await expect.poll(() => position(page)).toBeGreaterThan(21);
  await device((phone) => phone.app.toBackground());
  await expect.poll(progress).toMatchObject({ is_watching: false });
  expect((await progress()).progress).toBeGreaterThan(21);
  await device((phone) => phone.app.toForeground());
  await showControls(page);
  await expect(button(page, 'Play')).toBeVisible();

  await server.forgetRequests();
  await device((phone) => phone.network.set('none'));
  await device((phone) => phone.backKey.press());
  await expect(page.getByText(/Resumes at 2\d/)).toBeVisible();
  expect(await server.requests(PROGRESS)).toEqual([]);
  await device((phone) => phone.network.set('wifi'));
  expect((await progress()).progress).toBeGreaterThan(21);
  consoleErrors.length = 0;
});

test('a TV takes over where the phone is, and the phone pauses', async ({ page, device }) => {
  await page.goto('/');
  await watch(page, 'Cast');
  await expect(page.getByText('Kitchen speaker')).toBeHidden();
  await page.getByRole('button', { name: 'Living room TV' }).click();
  await expect(button(page, 'Disconnect TV')).toBeVisible();
  await button(page, 'Close').click();
  await expect(page.getByText('Connected to Living room TV')).toBeVisible();
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  await expect.poll(() => video(page).evaluate((element: HTMLVideoElement) => element.paused)).toBe(true);

  await (
    await dragTo(page, 0.5)
  )();
  await expect.poll(() => device((phone) => phone.cast.played.at(-1)?.startTime)).toBeCloseTo(29.5, 0);
});
