import type { Locator, Page } from '@playwright/test';
import { findTitle } from '../sample-server/catalogue/titles.mjs';
import {
  returnHoursLater,
  expect,
  clearConsoleErrors,
  pressBackKey,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { FILM_LINK, USER_PLANS_PATH } from './plans';
import { button, expectEnglishSubtitle, getCenter, heading, tapRepeatedly } from './screen';
import { setUserPlan, signIn, USER_TOKEN, USER_ID } from './signIn';

const PLAYBACK_PATH = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS_PATH = 'content/v3.1/mobile/mediaprogress/progress';
const RESUME_POINT_PATH = 'content/v3.1/mobile/mediaprogress';
const FAILURE_REPORT_PATH = 'content/v4.1/web/videoplayer/report';
const SERIES_LINK = 'show/series/chanderi-vaasal';
const WEEKLY_SERIES_LINK = 'show/series/thamarai-theru';

const seekBar = (page: Page) => page.getByRole('slider', { name: 'Position' });
const getPosition = async (page: Page) => Number(await seekBar(page).getAttribute('aria-valuenow'));
const video = (page: Page) => page.locator('video');
const getBufferedEnd = (page: Page) =>
  video(page).evaluate(({ buffered }: HTMLVideoElement) => buffered.end(0));
const isPaused = (page: Page) => video(page).evaluate((element: HTMLVideoElement) => element.paused);

type Progress = { strimzo_id: string; progress: number; is_watching: boolean; continue_watching: boolean };
const getReportedProgress = async (server: SampleServer) =>
  (await server.waitForRequestTo(PROGRESS_PATH, 'PUT')).body as Progress;

const getEventParams = (device: RunOnDevice, eventName: string) =>
  device(
    ({ analytics }, expectedName) =>
      analytics.firebase.filter(({ name }) => name === expectedName).map(({ params }) => params),
    eventName,
  );

/** Opens a title's page as a user whose plan includes it. */
async function openAsSubscriber(page: Page, server: SampleServer, path: string) {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, path);
}

/** Starts the title, and rotates the phone once the app has locked it to landscape. */
async function startPlaying(page: Page, buttonName: RegExp = /^(Play|Resume)/) {
  await page.getByRole('button', { name: buttonName }).first().click();
  await expect.poll(() => page.evaluate(() => window.device.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => isPaused(page)).toBe(false);
}

const rotateToPortrait = (page: Page) => page.setViewportSize({ width: 375, height: 812 });

/** The panel that slides over the player at the end of a title. */
const endPanel = (page: Page) => page.getByRole('region', { name: 'What to watch next' });

/** Drags the slider's thumb to a fraction of the film's length, and keeps the mouse button down. */
async function dragTo(page: Page, fraction: number) {
  // Wait for the panel to close, because it covers the slider.
  await expect(endPanel(page)).toBeHidden();
  await expect(async () => {
    if (await button(page, 'Show controls').isVisible()) await page.mouse.click(200, 120);
    const { x, y, width, height } = (await seekBar(page).boundingBox())!;
    await page.mouse.move(x + 20, y + height / 2);
    await page.mouse.down();
    await page.mouse.move(x + width * fraction, y + height / 2, { steps: 4 });
    try {
      await expect.poll(() => getPosition(page), { timeout: 1000 }).toBe(Math.round(60 * fraction));
    } catch (error) {
      await page.mouse.up();
      throw error;
    }
  }).toPass();
}

async function seekTo(page: Page, fraction: number) {
  await dragTo(page, fraction);
  await page.mouse.up();
}

test('lets the user seek in a film and resume it', { tag: '@main' }, async ({ page, server, device }) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  const { strimzo_id } = findTitle(FILM_LINK);
  const filmEvent = { eventAction: expect.stringMatching(/^\/movie\/Teesri Ghanti\/./), strimzo_id };
  const reportedVideo = { strimzo_id, provider: expect.any(String), duration: expect.closeTo(60) };
  expect(await getReportedProgress(server)).toMatchObject({
    ...reportedVideo,
    progress: 0,
    is_watching: true,
  });
  expect(await getEventParams(device, 'title_play')).toMatchObject([filmEvent]);

  await button(page, 'Pause').click();
  await expect(page.getByText(/^00:\d\d \/ 00:59$/)).toBeVisible();
  await dragTo(page, 0.5);
  await expect(page.getByText('00:29', { exact: true })).toBeVisible();
  await page.mouse.up();
  await expect
    .poll(() => video(page).evaluate((element: HTMLVideoElement) => element.currentTime))
    .toBeCloseTo(30, 0);
  await button(page, 'Forward 10 seconds').click();
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(39);
  await button(page, 'Back 10 seconds').click();
  await expect.poll(() => getPosition(page)).toBeLessThan(35);
  await button(page, 'Forward 10 seconds').click();
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(39);
  await button(page, 'Play').click();
  // Play for more than a second, because the app measures the watch time in whole seconds.
  await expect.poll(() => getPosition(page)).toBeGreaterThan(41);

  await pressBackKey(device);
  await rotateToPortrait(page);
  await expect.poll(() => device((phone) => phone.statusBar.isHidden)).toBe(false);
  await expect(button(page, 'Play video')).toBeVisible();
  await expect.poll(async () => (await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(34);
  const watchEvents = await getEventParams(device, 'watch_duration');
  expect(watchEvents).toMatchObject([filmEvent]);
  expect((watchEvents[0] as { eventValue: number }).eventValue).toBeGreaterThan(0);

  await server.clearRequests();
  await startPlaying(page, /^Resume/);
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(34);
  expect((await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(29);
  expect(await getEventParams(device, 'title_resume')).toMatchObject([
    { eventAction: filmEvent.eventAction },
  ]);
});

test('jumps to a resume point that arrives after the film starts', async ({ page, server }) => {
  const { strimzo_id } = findTitle(FILM_LINK);
  const savedProgress = { strimzo_id, progress: 40, duration: 60 };
  await server.control('PUT', `people/${USER_ID}`, { progress: { [strimzo_id]: savedProgress } });
  const heldResumePointResponse = await server.override({
    path: RESUME_POINT_PATH,
    method: 'GET',
    hold: true,
  });
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page, /^Play(?! video)/);
  await expect.poll(() => getPosition(page)).toBeGreaterThan(1);
  await heldResumePointResponse.release();
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(40);
  await expect.poll(async () => (await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(35);
});

/** Long enough for the player to hide its controls or start the next episode, in milliseconds. */
const PLAYER_TIMEOUT = 6000;

test('keeps the controls visible while the user operates them with the keyboard', async ({
  page,
  server,
}) => {
  const tabTo = async (target: Locator, key = 'Tab') =>
    expect(async () => {
      await page.keyboard.press(key);
      await expect(target).toBeFocused({ timeout: 100 });
    }).toPass({ intervals: [0] });
  await openAsSubscriber(page, server, FILM_LINK);
  const startButton = button(page, /^Play/).first();
  await expect(startButton).toBeVisible();
  await tabTo(startButton);
  await page.keyboard.press('Enter');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => isPaused(page)).toBe(false);

  await expect(button(page, 'Show controls')).toBeVisible();
  await tabTo(button(page, 'Back'));
  await expect(button(page, 'Pause')).toBeInViewport();
  await page.waitForTimeout(PLAYER_TIMEOUT);
  await tabTo(button(page, 'Pause'));
  await page.keyboard.press('Space');
  await expect.poll(() => isPaused(page)).toBe(true);

  await tabTo(seekBar(page));
  const previousPosition = await getPosition(page);
  await page.keyboard.press('ArrowRight');
  await expect.poll(() => getPosition(page)).toBe(previousPosition + 10);
  await expect(seekBar(page)).toBeInViewport();

  await tabTo(button(page, 'Back'), 'Shift+Tab');
  await page.keyboard.press('Enter');
  await rotateToPortrait(page);
  await expect(button(page, /^Resume/)).toBeVisible();
});

test("doesn't press a control with the tap that makes it appear", async ({ page, server }) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  // The controls stay visible while the film is paused.
  await button(page, 'Pause').click();
  const [play, forward] = [button(page, 'Play'), button(page, 'Forward 10 seconds')];
  const points = { play: await getCenter(play), forward: await getCenter(forward) };
  const hideControls = async () => {
    await page.mouse.click(200, 120);
    await expect(forward).not.toBeInViewport();
  };

  const previousPosition = await getPosition(page);
  await hideControls();
  await tapRepeatedly(page, points.forward, forward, 4);
  await expect.poll(() => getPosition(page)).toBe(previousPosition + 30);

  await hideControls();
  await tapRepeatedly(page, points.play, play);
  await expect.poll(() => isPaused(page)).toBe(false);
});

test('changes subtitles and audio only when the user taps "Apply"', async ({ page, server }) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  const option = (column: string, name: string) =>
    page.getByRole('radiogroup', { name: column }).getByRole('radio', { name });

  await button(page, 'Language').click();
  await option('Subtitles', 'Hindi').click();
  await option('Audio', 'Hindi').click();
  await button(page, 'Cancel').click();
  await expect.poll(() => isPaused(page)).toBe(false);

  await button(page, 'Language').click();
  await expect(option('Subtitles', 'Off')).toBeChecked();
  await expect(option('Audio', 'Hindi')).not.toBeChecked();
  await option('Subtitles', 'English').click();
  await option('Audio', 'Hindi').click();
  const hindiAudioRequest = page.waitForRequest(/stream2\.mp4/);
  await button(page, 'Apply').click();
  await hindiAudioRequest;
  await expectEnglishSubtitle(video(page));
  await button(page, 'Exit full screen').click();
  await rotateToPortrait(page);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('shows subtitles even if the user selects them after the whole film has loaded', async ({
  page,
  server,
}) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await video(page).evaluate((element: HTMLVideoElement) => (element.playbackRate = 4));
  const isFullyLoaded = () =>
    video(page).evaluate(({ buffered, duration }: HTMLVideoElement) => buffered.end(0) > duration - 1);
  await expect.poll(isFullyLoaded).toBe(true);
  await button(page, 'Language').click();
  await page.getByRole('radiogroup', { name: 'Subtitles' }).getByRole('radio', { name: 'Hindi' }).click();
  await button(page, 'Apply').click();
  const countLoadedSubtitles = () =>
    video(page).evaluate((element: HTMLVideoElement) =>
      [...element.textTracks].reduce(
        (count, { mode, cues }) => count + (mode === 'showing' ? cues!.length : 0),
        0,
      ),
    );
  await expect.poll(countLoadedSubtitles).toBeGreaterThan(0);
});

test('plays the next episode automatically, unless the user closes the suggestions or repeats the episode', async ({
  page,
  server,
  device,
}) => {
  await openAsSubscriber(page, server, SERIES_LINK);
  await startPlaying(page, /Season 1\s*Episode 4\b/);
  // The server needs the ID of the series to find the episode to resume.
  expect(await getReportedProgress(server)).toMatchObject({ show_id: findTitle(SERIES_LINK)._id });
  await seekTo(page, 0.97);
  const panel = endPanel(page);
  await expect(panel.getByText('Chanderi Vaasal • S1 : E4')).toBeVisible();
  await expect(panel.getByText('You may want to watch…')).toBeVisible();
  await button(page, 'Close').click();
  await expect(panel).toBeHidden();
  await page.waitForTimeout(PLAYER_TIMEOUT);
  await expect(page.getByText('Chanderi Vaasal • S1 : E4')).toBeAttached();

  await button(page, 'Replay').click();
  await seekTo(page, 0.97);
  await panel.getByRole('button', { name: 'Repeat Episode' }).click();
  await expect.poll(() => getPosition(page)).toBeLessThan(20);
  await expect(button(page, 'Next Episode')).toBeVisible();
  await seekTo(page, 0.97);
  await expect(panel).toBeVisible();
  await expect(panel).toBeHidden();
  await expect(page.getByText('Chanderi Vaasal • S1 : E5')).toBeAttached();
  await expect(button(page, 'Next Episode')).toHaveCount(0);
  await expect.poll(() => getPosition(page)).toBeLessThan(20);
  await expect.poll(() => isPaused(page)).toBe(false);

  await seekTo(page, 0.97);
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
  await rotateToPortrait(page);
  const firstEpisodeButton = page.getByRole('button', { name: /^Play.*Season 1 : Episode 1/ });
  await expect(firstEpisodeButton).toBeVisible();
  await page.reload();
  await expect(firstEpisodeButton).toBeVisible();
});

test('offers the next episode after the user leaves the player at the end of an episode', async ({
  page,
  server,
  device,
}) => {
  await openAsSubscriber(page, server, SERIES_LINK);
  await startPlaying(page, /Season 1\s*Episode 4\b/);
  await seekTo(page, 0.97);
  await button(page, 'Close').click();
  await expect(button(page, 'Replay')).toBeVisible();
  await pressBackKey(device);
  await rotateToPortrait(page);
  await expect(page.getByRole('button', { name: /^Play.*Season 1 : Episode 5/ })).toBeVisible();
});

/** Reports progress in an episode from another device with the same account. `progress` is in seconds. */
async function watchOnOtherDevice(
  page: Page,
  server: SampleServer,
  { series, episode, progress }: { series: string; episode: number; progress: number },
) {
  const { _id, content_type, episodes } = findTitle(series);
  const { strimzo_id } = episodes[episode - 1];
  await page.request.put(`${server.url}/${PROGRESS_PATH}`, {
    headers: { client_id: USER_ID, auth: USER_TOKEN },
    data: { strimzo_id, show_id: _id, content_type, progress, duration: 60 },
  });
}

test('resumes the episode named on the button, even if another device has played a different one', async ({
  page,
  server,
}) => {
  await watchOnOtherDevice(page, server, { series: SERIES_LINK, episode: 4, progress: 25 });
  await openAsSubscriber(page, server, SERIES_LINK);
  await expect(button(page, /^Resume.*Episode 4/)).toBeVisible();
  await watchOnOtherDevice(page, server, { series: SERIES_LINK, episode: 1, progress: 5 });
  await startPlaying(page, /^Resume/);
  await expect(page.getByText('Chanderi Vaasal • S1 : E4')).toBeAttached();
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(25);
});

test('offers the episode last watched on another device when the user comes back to the app', async ({
  page,
  server,
  device,
}) => {
  await watchOnOtherDevice(page, server, { series: SERIES_LINK, episode: 2, progress: 25 });
  await openAsSubscriber(page, server, SERIES_LINK);
  await expect(button(page, /^Resume.*Episode 2/)).toBeVisible();
  await watchOnOtherDevice(page, server, { series: SERIES_LINK, episode: 3, progress: 40 });
  await returnHoursLater(1, page, device);
  await startPlaying(page, /^Resume.*Episode 3/);
  await expect.poll(() => getPosition(page)).toBeGreaterThanOrEqual(40);
});

test('plays the next episode before its release date if the service already has it', async ({
  page,
  server,
}) => {
  const stream = { format: 'VOD_HLS', playback_url: '/media/film/master.m3u8', keys: [] };
  await server.override({ path: PLAYBACK_PATH, body: { success: true, playback: [stream] } });
  await watchOnOtherDevice(page, server, { series: WEEKLY_SERIES_LINK, episode: 3, progress: 25 });
  await openAsSubscriber(page, server, WEEKLY_SERIES_LINK);
  await startPlaying(page, /^Resume.*Episode 3/);
  await button(page, 'Next Episode').click();
  await expect(page.getByText('Thamarai Theru • S1 : E4')).toBeAttached();
});

test(
  "offers the newest episode of a weekly series again if the next one isn't out yet",
  { tag: '@main' },
  async ({ page, server, device }) => {
    await watchOnOtherDevice(page, server, { series: WEEKLY_SERIES_LINK, episode: 2, progress: 60 });
    await openAsSubscriber(page, server, WEEKLY_SERIES_LINK);
    await startPlaying(page, /^Play.*Episode 3/);
    await seekTo(page, 0.97);
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
    await rotateToPortrait(page);
    const newestEpisodeButton = page.getByRole('button', { name: /^Play.*Season 1 : Episode 3/ });
    await expect(newestEpisodeButton).toBeVisible();
    await expect(page.getByText('Content not found')).toHaveCount(0);
    await page.reload();
    await expect(newestEpisodeButton).toBeVisible();
  },
);

test('lets the user replay a film or open a suggestion when the film ends', async ({
  page,
  server,
  device,
}) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await seekTo(page, 0.97);
  const panel = endPanel(page);
  await expect(panel).toContainText(/^Teesri Ghanti.*ShemarooMe.*Watch Again/);
  await panel.getByRole('button', { name: 'Watch Again' }).click();
  await expect.poll(() => getPosition(page)).toBeLessThan(10);
  await seekTo(page, 0.97);
  await expect(panel).toBeVisible();
  await pressBackKey(device);
  await rotateToPortrait(page);
  // A film that was watched to its end starts over instead of resuming.
  await startPlaying(page, /^Play(?! video)/);
  const rankingResponse = page.waitForResponse(/becauseyouwatched/);
  await seekTo(page, 0.97);
  const { rank } = await (await rankingResponse).json();
  const names = rank.map(({ movie, show }: Record<string, { name: string }>) => (movie ?? show).name);
  const suggestions = panel.getByRole('button').filter({ hasText: '•' });
  const getSuggestedNames = () =>
    suggestions.evaluateAll((cards) => cards.map((card) => card.ariaLabel).slice(0, 6));
  await expect.poll(getSuggestedNames).toEqual(names.slice(0, 6));
  const suggestion = suggestions.first();
  const [name] = names;
  await suggestion.click();
  await rotateToPortrait(page);
  await expect(page.getByRole('heading', { name, exact: true })).toBeVisible();

  await device((phone, url) => phone.links.open(url), `${SITE}${FILM_LINK}`);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await pressBackKey(device);
  await expect(heading(page, name)).toBeVisible();
});

test('pauses a film when a link opens an article over it', async ({ page, server, device }) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await device((phone, url) => phone.links.open(url), `${SITE}news/a`);
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened)).toHaveLength(1);
  await expect.poll(() => isPaused(page)).toBe(true);
  await pressBackKey(device);
  await page.getByRole('button', { name: 'Play', exact: true }).click();
  await expect.poll(() => isPaused(page)).toBe(false);
});

test.describe('when a video stream is missing', () => {
  const missingStream = {
    success: true,
    playback: [{ format: 'VOD_HLS', playback_url: '/media/missing.m3u8?token=secret', keys: [] }],
    values: { token: 'secret', kid: 'key7' },
  };
  test.afterEach(({ consoleErrors }) => clearConsoleErrors(consoleErrors));

  test('reports the failure, but no watch time or secrets', async ({ page, server, device }) => {
    await server.override({ path: PLAYBACK_PATH, body: missingStream });
    await server.override({ path: 'media/missing.m3u8', status: 404, delay: 1500 });
    await openAsSubscriber(page, server, FILM_LINK);
    await page.getByRole('button', { name: /^Play/ }).first().click();
    await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
    const { body } = await server.waitForRequestTo(FAILURE_REPORT_PATH);
    expect(body).toMatchObject({ name: 'Teesri Ghanti', mode_of_error: 'android' });
    const events = await device((phone) => JSON.stringify(phone.analytics));
    expect(events).toContain('video_playback_failed');
    expect(events + JSON.stringify(body)).not.toMatch(/secret|key7/);

    await device((phone) => {
      phone.app.toBackground();
      phone.app.toForeground();
    });
    await page.waitForTimeout(1100);
    await pressBackKey(device);
    const noWatchTime = { eventValue: 0 };
    await expect
      .poll(() => getEventParams(device, 'watch_duration'))
      .toMatchObject([noWatchTime, noWatchTime]);
  });

  test('asks the user to sign in again if other requests with their token also fail', async ({
    page,
    server,
  }) => {
    await server.override({ path: PLAYBACK_PATH, body: missingStream });
    await server.override({ path: FAILURE_REPORT_PATH, status: 500 });
    await openAsSubscriber(page, server, FILM_LINK);
    const playButton = page.getByRole('button', { name: /^Play/ }).first();
    await expect(playButton).toBeVisible();
    await server.override({ path: USER_PLANS_PATH, auth: USER_TOKEN, status: 500 });
    await playButton.click();
    await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  });
});

test('reports the watch progress when the app goes to the background or comes back online', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await seekTo(page, 0.5);
  await expect.poll(() => getPosition(page)).toBeGreaterThan(30);
  await device((phone) => phone.app.toBackground());
  await expect.poll(() => getReportedProgress(server)).toMatchObject({ is_watching: false });
  expect((await getReportedProgress(server)).progress).toBeGreaterThan(24);
  await device((phone) => phone.app.toForeground());
  expect(await isPaused(page)).toBe(true);

  await server.clearRequests();
  await device((phone) => phone.network.set('none'));
  await pressBackKey(device);
  await expect(page.getByRole('button', { name: /^Resume/ }).first()).toBeAttached();
  expect(await server.getRequests(PROGRESS_PATH)).toEqual([]);
  await device((phone) => phone.network.set('wifi'));
  expect((await getReportedProgress(server)).progress).toBeGreaterThan(24);
  clearConsoleErrors(consoleErrors);
});

test('resumes a film automatically when the connection returns', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  // Don't let the film load past 0:52. On a slow machine, it might load to its end before the connection is lost.
  // `media_0.m3u8` lists where each segment starts.
  await page.route(/manifest-stream0/, (route) =>
    route.request().headers().range.startsWith('bytes=567505-') ? route.abort() : route.fallback(),
  );
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await expect.poll(() => getBufferedEnd(page)).toBeGreaterThan(50);
  await device((phone) => phone.network.set('none'));
  await seekTo(page, 0.7);
  await expect.poll(() => getPosition(page)).toBeGreaterThan(48);
  await expect(video(page)).toHaveCount(0);
  await page.unroute(/manifest-stream0/);
  await device((phone) => phone.network.set('wifi'));
  await expect.poll(() => getPosition(page)).toBeGreaterThan(54);
  clearConsoleErrors(consoleErrors);
});

test('retries the missing segments of a film when playback reaches them', async ({
  page,
  server,
  consoleErrors,
}) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await expect.poll(() => getBufferedEnd(page)).toBeGreaterThan(50);
  await server.clearRequests();
  await page.route(/manifest-stream/, (route) => route.abort());
  await seekTo(page, 0.5);
  // Wait until the player's own retry has failed, too. This usually takes less than four seconds.
  await page.waitForTimeout(4000);
  await seekTo(page, 0.5);
  await page.waitForTimeout(4000);
  await page.unroute(/manifest-stream/);
  await seekTo(page, 0.93);
  await expect.poll(() => getPosition(page)).toBeGreaterThan(54);
  expect(await server.getRequests(PLAYBACK_PATH)).toEqual([]);
  clearConsoleErrors(consoleErrors);
});

test('shares the position in a film between the phone and the TV', async ({ page, server, device }) => {
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page);
  await button(page, 'Cast to a TV').click();
  await expect(button(page, 'Living room TV')).toBeVisible();
  await pressBackKey(device);
  await device((phone) => phone.cast.connect('sample-tv'));
  await expect(page.getByText('Connected to Living room TV')).toBeVisible();
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  await expect(page.getByText('Connected to Living room TV')).toHaveCount(0);
  expect(await isPaused(page)).toBe(true);
  await button(page, 'Cast to a TV').click();
  await button(page, 'Stop Screen Cast').click();
  await button(page, 'Close').click();
  await expect(page.getByText('Playing on Living room TV')).toHaveCount(0);
  await expect.poll(() => isPaused(page)).toBe(false);
  await device((phone) => phone.cast.connect('sample-tv'));
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();

  await seekTo(page, 0.5);
  await expect.poll(() => device((phone) => phone.cast.played.at(-1)?.startTime)).toBeCloseTo(30, 0);

  await server.clearRequests();
  // The app ignores the TV's position until the TV has finished seeking.
  const reportTvPosition = async () => {
    await device((phone) => phone.cast.progress(50, 60));
    return getPosition(page);
  };
  await expect.poll(reportTvPosition).toBe(50);
  await pressBackKey(device);
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
  // The app saves the position minus five seconds.
  await expect.poll(async () => (await getReportedProgress(server)).progress).toBe(45);
});

test("resumes a film at the TV's position, or casts the film again if it has ended on the TV", async ({
  page,
  server,
  device,
}) => {
  const { strimzo_id } = findTitle(FILM_LINK);
  const savedProgress = { strimzo_id, progress: 10, duration: 60 };
  await server.control('PUT', `people/${USER_ID}`, { progress: { [strimzo_id]: savedProgress } });
  await openAsSubscriber(page, server, FILM_LINK);
  await startPlaying(page, /^Resume/);
  await device((phone) => phone.cast.connect('sample-tv'));
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  const getStartTimes = () => device((phone) => phone.cast.played.map(({ startTime }) => startTime));
  const [firstStartTime] = await getStartTimes();

  const leaveAndResume = async (tvPosition: number) => {
    await pressBackKey(device);
    await rotateToPortrait(page);
    await device((phone, seconds) => phone.cast.progress(seconds, 60), tvPosition);
    await page
      .getByRole('button', { name: /^Resume/ })
      .first()
      .click();
    await page.setViewportSize({ width: 812, height: 375 });
  };
  await leaveAndResume(40);
  await expect.poll(() => getPosition(page)).toBe(40);
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  expect(await isPaused(page)).toBe(true);
  expect(await getStartTimes()).toEqual([firstStartTime]);
  await seekTo(page, 0.5);
  await expect.poll(async () => (await getStartTimes()).at(-1)).toBeCloseTo(30, 0);

  const { length: previousCastCount } = await getStartTimes();
  // Meanwhile, the TV plays the film to its end.
  await leaveAndResume(60);
  await expect.poll(async () => (await getStartTimes()).length).toBe(previousCastCount + 1);
  expect((await getStartTimes()).at(-1)).toBeLessThan(31);
});

for (const [action, performAction] of [
  ['taps "Play"', (page: Page) => page.getByRole('button', { name: /^Play/ }).first().click()],
  [
    'comes back to the app',
    (page: Page) =>
      page.evaluate(() => {
        window.device.app.toBackground();
        window.device.app.toForeground();
      }),
  ],
] as const)
  test(`offers to renew an expired plan when the user ${action}`, async ({ page, server }) => {
    await server.override({ path: PLAYBACK_PATH, body: { success: false, status: 403, message: 'No plan' } });
    await openAsSubscriber(page, server, FILM_LINK);
    await expect(page.getByRole('button', { name: /^Play/ }).first()).toBeVisible();
    await setUserPlan(server, { plan: 'strimzo_plus', daysLeft: 0, status: 'cancelled' });
    await performAction(page);
    await page.getByRole('button', { name: /^Subscribe to Watch/ }).click();
    await expect(button(page, /^Plus Pack.*Subscribe Now/)).toBeVisible();
  });
