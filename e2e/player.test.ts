import type { Locator, Page } from '@playwright/test';
import { titleWithKey } from '../sample-server/catalogue/titles.mjs';
import {
  comeBackAfterHours,
  expect,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { button, heading, middleOf, tapQuickly } from './screen';
import { setUserPlan, signIn, TOKEN, USER } from './signIn';

const PLAYER = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS = 'content/v3.1/mobile/mediaprogress/progress';
const RESUME_POINT = 'content/v3.1/mobile/mediaprogress';
const REPORT = 'content/v4.1/web/videoplayer/report';
const USER_PLANS = 'content/v4.1/mobile/plansubscribe/getusersubscription';
const FILM = 'movie/film/teesri-ghanti';
const SERIES = 'show/series/chanderi-vaasal';
const WEEKLY_SERIES = 'show/series/thamarai-theru';

const seekBar = (page: Page) => page.getByRole('slider', { name: 'Position' });
const position = async (page: Page) => Number(await seekBar(page).getAttribute('aria-valuenow'));
const video = (page: Page) => page.locator('video');
const getBufferedEnd = (page: Page) =>
  video(page).evaluate(({ buffered }: HTMLVideoElement) => buffered.end(0));
const isPaused = (page: Page) => video(page).evaluate((element: HTMLVideoElement) => element.paused);

type Progress = { strimzo_id: string; progress: number; is_watching: boolean; continue_watching: boolean };
const getReportedProgress = async (server: SampleServer) =>
  (await server.waitForRequestTo(PROGRESS, 'PUT')).body as Progress;

/** Returns the parameters of the Firebase events with this name. */
const getEventParams = (device: RunOnDevice, event: string) =>
  device(
    ({ analytics }, wanted) =>
      analytics.firebase.filter(({ name }) => name === wanted).map(({ params }) => params),
    event,
  );

/** Opens a title's page as a subscriber. */
async function open(page: Page, server: SampleServer, path: string) {
  await signIn(page, server, { plan: 'strimzo_plus' });
  await startWithLink(page, path);
}

/** Starts the title, and rotates the phone once the app has locked it to landscape. */
async function watch(page: Page, start: RegExp = /^(Play|Resume)/) {
  await page.getByRole('button', { name: start }).first().click();
  await expect.poll(() => page.evaluate(() => window.device.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => isPaused(page)).toBe(false);
}

const rotateToPortrait = (page: Page) => page.setViewportSize({ width: 375, height: 812 });

/** Slides over the player at the end of a title. */
const endPanel = (page: Page) => page.getByRole('region', { name: 'What to watch next' });

/** Drags the slider's thumb. Returns a function that releases it. */
async function dragTo(page: Page, place: number) {
  // The panel covers the slider until it has closed.
  await expect(endPanel(page)).toBeHidden();
  await expect(async () => {
    // Hidden controls are moved off the screen, and may still be on their way out.
    if ((await seekBar(page).boundingBox())!.y > 375) await page.mouse.click(200, 120);
    const { x, y, width, height } = (await seekBar(page).boundingBox())!;
    await page.mouse.move(x + 20, y + height / 2);
    await page.mouse.down();
    await page.mouse.move(x + width * place, y + height / 2, { steps: 4 });
    try {
      await expect.poll(() => position(page), { timeout: 1000 }).toBe(Math.round(60 * place));
    } catch (failure) {
      await page.mouse.up();
      throw failure;
    }
  }).toPass();
  return () => page.mouse.up();
}

const jumpTo = async (page: Page, place: number) => (await dragTo(page, place))();

test(
  'pauses, seeks, leaves and resumes a film, and reports the position',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await open(page, server, FILM);
    await watch(page);
    const { strimzo_id } = titleWithKey(FILM);
    const film = { eventAction: expect.stringMatching(/^\/movie\/Teesri Ghanti\/./), strimzo_id };
    const where = { strimzo_id, provider: expect.any(String), duration: expect.closeTo(60) };
    expect(await getReportedProgress(server)).toMatchObject({ ...where, progress: 0, is_watching: true });
    expect(await getEventParams(device, 'title_play')).toMatchObject([film]);

    await button(page, 'Pause').click();
    await expect(page.getByText(/^00:\d\d \/ 00:59$/)).toBeVisible();
    const letGo = await dragTo(page, 0.5);
    await expect(page.getByText('00:29', { exact: true })).toBeVisible();
    await letGo();
    await expect
      .poll(() => video(page).evaluate((element: HTMLVideoElement) => element.currentTime))
      .toBeCloseTo(30, 0);
    await button(page, 'Forward 10 seconds').click();
    await expect.poll(() => position(page)).toBeGreaterThanOrEqual(39);
    await button(page, 'Back 10 seconds').click();
    await expect.poll(() => position(page)).toBeLessThan(35);
    await button(page, 'Forward 10 seconds').click();
    await expect.poll(() => position(page)).toBeGreaterThanOrEqual(39);
    await button(page, 'Play').click();
    // The watch time is measured in whole seconds.
    await expect.poll(() => position(page)).toBeGreaterThan(41);

    await device((phone) => phone.backKey.press());
    await rotateToPortrait(page);
    await expect.poll(() => device((phone) => phone.statusBar.isHidden)).toBe(false);
    await expect(button(page, 'Play video')).toBeVisible();
    await expect.poll(async () => (await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(34);
    const watched = await getEventParams(device, 'watch_duration');
    expect(watched).toMatchObject([film]);
    expect((watched[0] as { eventValue: number }).eventValue).toBeGreaterThan(0);

    await server.clearRequests();
    await watch(page, /^Resume/);
    await expect.poll(() => position(page)).toBeGreaterThanOrEqual(34);
    expect((await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(29);
    expect(await getEventParams(device, 'title_resume')).toMatchObject([{ eventAction: film.eventAction }]);
  },
);

test('jumps to the resume point if that arrives after the film has started, and keeps it', async ({
  page,
  server,
}) => {
  const { strimzo_id } = titleWithKey(FILM);
  const kept = { strimzo_id, progress: 40, duration: 60 };
  await server.control('PUT', `people/${USER}`, { progress: { [strimzo_id]: kept } });
  const place = await server.override({ path: RESUME_POINT, method: 'GET', hold: true });
  await open(page, server, FILM);
  await watch(page, /^Play(?! video)/);
  await expect.poll(() => position(page)).toBeGreaterThan(1);
  await place.release();
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(40);
  await expect.poll(async () => (await getReportedProgress(server)).progress).toBeGreaterThanOrEqual(35);
});

/** Longer than the controls stay visible after a tap. */
const CONTROLS_TIMEOUT = 6000;

test('plays a film by keyboard, and keeps the controls visible while they are in use', async ({
  page,
  server,
}) => {
  const tabTo = async (target: Locator, key = 'Tab') =>
    expect(async () => {
      await page.keyboard.press(key);
      await expect(target).toBeFocused({ timeout: 100 });
    }).toPass({ intervals: [0] });
  await open(page, server, FILM);
  const start = button(page, /^Play/).first();
  await expect(start).toBeVisible();
  await tabTo(start);
  await page.keyboard.press('Enter');
  await page.setViewportSize({ width: 812, height: 375 });
  await expect.poll(() => isPaused(page)).toBe(false);

  await expect(button(page, 'Show controls')).toBeVisible();
  await tabTo(button(page, 'Back'));
  await expect(button(page, 'Pause')).toBeInViewport();
  await page.waitForTimeout(CONTROLS_TIMEOUT);
  await tabTo(button(page, 'Pause'));
  await page.keyboard.press('Space');
  await expect.poll(() => isPaused(page)).toBe(true);

  await tabTo(seekBar(page));
  const before = await position(page);
  await page.keyboard.press('ArrowRight');
  await expect.poll(() => position(page)).toBe(before + 10);
  await expect(seekBar(page)).toBeInViewport();

  await tabTo(button(page, 'Back'), 'Shift+Tab');
  await page.keyboard.press('Enter');
  await rotateToPortrait(page);
  await expect(button(page, /^Resume/)).toBeVisible();
});

test('presses no button with the tap that shows the controls, but with any quick taps after it', async ({
  page,
  server,
}) => {
  await open(page, server, FILM);
  await watch(page);
  // The controls stay visible while the film is paused.
  await button(page, 'Pause').click();
  const [play, forward] = [button(page, 'Play'), button(page, 'Forward 10 seconds')];
  const places = { play: await middleOf(play), forward: await middleOf(forward) };
  const hideControls = async () => {
    await page.mouse.click(200, 120);
    await expect(forward).not.toBeInViewport();
  };

  const before = await position(page);
  await hideControls();
  await tapQuickly(page, places.forward, forward, 4);
  await expect.poll(() => position(page)).toBe(before + 30);

  await hideControls();
  await tapQuickly(page, places.play, play);
  await expect.poll(() => isPaused(page)).toBe(false);
});

test('applies the chosen subtitles and audio, and discards them on "Cancel"', async ({ page, server }) => {
  await open(page, server, FILM);
  await watch(page);
  const choice = (column: string, name: string) =>
    page.getByRole('radiogroup', { name: column }).getByRole('radio', { name });

  await button(page, 'Language').click();
  await choice('Subtitles', 'Hindi').click();
  await choice('Audio', 'Hindi').click();
  await button(page, 'Cancel').click();
  await expect.poll(() => isPaused(page)).toBe(false);

  await button(page, 'Language').click();
  await expect(choice('Subtitles', 'Off')).toBeChecked();
  await expect(choice('Audio', 'Hindi')).not.toBeChecked();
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
  await button(page, 'Exit full screen').click();
  await rotateToPortrait(page);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
});

test('shows subtitles even if the whole film has already loaded', async ({ page, server }) => {
  await open(page, server, FILM);
  await watch(page);
  await video(page).evaluate((element: HTMLVideoElement) => (element.playbackRate = 4));
  const isComplete = () =>
    video(page).evaluate(({ buffered, duration }: HTMLVideoElement) => buffered.end(0) > duration - 1);
  await expect.poll(isComplete).toBe(true);
  await button(page, 'Language').click();
  await page.getByRole('radiogroup', { name: 'Subtitles' }).getByRole('radio', { name: 'Hindi' }).click();
  await button(page, 'Apply').click();
  const lines = () =>
    video(page).evaluate((element: HTMLVideoElement) =>
      [...element.textTracks].reduce(
        (count, { mode, cues }) => count + (mode === 'showing' ? cues!.length : 0),
        0,
      ),
    );
  await expect.poll(lines).toBeGreaterThan(0);
});

test('plays the next episode by itself, and returns to the page after the last one', async ({
  page,
  server,
  device,
}) => {
  await open(page, server, SERIES);
  await watch(page, /Season 1\s*Episode 4\b/);
  // The server tracks by series which episode to resume.
  expect(await getReportedProgress(server)).toMatchObject({ show_id: titleWithKey(SERIES)._id });
  await jumpTo(page, 0.97);
  const panel = endPanel(page);
  await expect(panel.getByText('Chanderi Vaasal • S1 : E4')).toBeVisible();
  await expect(panel.getByText('You may want to watch…')).toBeVisible();
  await button(page, 'Close').click();
  await expect(panel).toBeHidden();
  await page.waitForTimeout(CONTROLS_TIMEOUT);
  await expect(page.getByText('Chanderi Vaasal • S1 : E4')).toBeAttached();

  await button(page, 'Replay').click();
  await jumpTo(page, 0.97);
  await panel.getByRole('button', { name: 'Repeat Episode' }).click();
  await expect.poll(() => position(page)).toBeLessThan(20);
  await expect(button(page, 'Next Episode')).toBeVisible();
  await jumpTo(page, 0.97);
  await expect(panel).toBeVisible();
  await expect(panel).toBeHidden();
  await expect(page.getByText('Chanderi Vaasal • S1 : E5')).toBeAttached();
  await expect(button(page, 'Next Episode')).toHaveCount(0);
  await expect.poll(() => position(page)).toBeLessThan(20);
  await expect.poll(() => isPaused(page)).toBe(false);

  await jumpTo(page, 0.97);
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
  await rotateToPortrait(page);
  const first = page.getByRole('button', { name: /^Play.*Season 1 : Episode 1/ });
  await expect(first).toBeVisible();
  await page.reload();
  await expect(first).toBeVisible();
});

test('offers the next episode to users who leave at the end of one', async ({ page, server, device }) => {
  await open(page, server, SERIES);
  await watch(page, /Season 1\s*Episode 4\b/);
  await jumpTo(page, 0.97);
  await button(page, 'Close').click();
  await expect(button(page, 'Replay')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await rotateToPortrait(page);
  await expect(page.getByRole('button', { name: /^Play.*Season 1 : Episode 5/ })).toBeVisible();
});

/** Reports an episode's progress from another phone with the same account. */
async function watchOnOtherDevice(
  page: Page,
  server: SampleServer,
  series: string,
  episode: number,
  progress: number,
) {
  const { _id, content_type, episodes } = titleWithKey(series);
  const { strimzo_id } = episodes[episode - 1];
  await page.request.put(`${server.url}/${PROGRESS}`, {
    headers: { client_id: USER, auth: TOKEN },
    data: { strimzo_id, show_id: _id, content_type, progress, duration: 60 },
  });
}

test('resumes where the page says, even if a family member has watched another episode since', async ({
  page,
  server,
}) => {
  await watchOnOtherDevice(page, server, SERIES, 4, 25);
  await open(page, server, SERIES);
  await expect(button(page, /^Resume.*Episode 4/)).toBeVisible();
  await watchOnOtherDevice(page, server, SERIES, 1, 5);
  await watch(page, /^Resume/);
  await expect(page.getByText('Chanderi Vaasal • S1 : E4')).toBeAttached();
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(25);
});

test('resumes the episode last watched on another device after a return to the app', async ({
  page,
  server,
  device,
}) => {
  await watchOnOtherDevice(page, server, SERIES, 2, 25);
  await open(page, server, SERIES);
  await expect(button(page, /^Resume.*Episode 2/)).toBeVisible();
  await watchOnOtherDevice(page, server, SERIES, 3, 40);
  await comeBackAfterHours(1, page, device);
  await watch(page, /^Resume.*Episode 3/);
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(40);
});

test('plays the next episode before its release day if the service has it', async ({ page, server }) => {
  const stream = { format: 'VOD_HLS', playback_url: '/media/film/master.m3u8', keys: [] };
  await server.override({ path: PLAYER, body: { success: true, playback: [stream] } });
  await watchOnOtherDevice(page, server, WEEKLY_SERIES, 3, 25);
  await open(page, server, WEEKLY_SERIES);
  await watch(page, /^Resume.*Episode 3/);
  await button(page, 'Next Episode').click();
  await expect(page.getByText('Thamarai Theru • S1 : E4')).toBeAttached();
});

test(
  'offers no unreleased episode after the newest one of a weekly series',
  { tag: '@main' },
  async ({ page, server, device }) => {
    await watchOnOtherDevice(page, server, WEEKLY_SERIES, 2, 60);
    await open(page, server, WEEKLY_SERIES);
    await watch(page, /^Play.*Episode 3/);
    await jumpTo(page, 0.97);
    await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
    await rotateToPortrait(page);
    const newest = page.getByRole('button', { name: /^Play.*Season 1 : Episode 3/ });
    await expect(newest).toBeVisible();
    await expect(page.getByText('Content not found')).toHaveCount(0);
    await page.reload();
    await expect(newest).toBeVisible();
  },
);

test('lets users replay a film or take another after its end, and still opens the first by link', async ({
  page,
  server,
  device,
}) => {
  await open(page, server, FILM);
  await watch(page);
  await jumpTo(page, 0.97);
  const panel = endPanel(page);
  await expect(panel).toContainText(/^Teesri Ghanti.*ShemarooMe.*Watch Again/);
  await panel.getByRole('button', { name: 'Watch Again' }).click();
  await expect.poll(() => position(page)).toBeLessThan(10);
  await jumpTo(page, 0.97);
  await expect(panel).toBeVisible();
  await device((phone) => phone.backKey.press());
  await rotateToPortrait(page);
  // A film that was watched to its end starts over instead of resuming.
  await watch(page, /^Play(?! video)/);
  const answer = page.waitForResponse(/becauseyouwatched/);
  await jumpTo(page, 0.97);
  const { rank } = await (await answer).json();
  const names = rank.map(({ movie, show }: Record<string, { name: string }>) => (movie ?? show).name);
  const suggestions = panel.getByRole('button').filter({ hasText: '•' });
  const shown = () => suggestions.evaluateAll((cards) => cards.map((card) => card.ariaLabel).slice(0, 6));
  await expect.poll(shown).toEqual(names.slice(0, 6));
  const suggestion = suggestions.first();
  const [name] = names;
  await suggestion.click();
  await rotateToPortrait(page);
  await expect(page.getByRole('heading', { name, exact: true })).toBeVisible();

  await device((phone, url) => phone.links.open(url), `${SITE}${FILM}`);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
  await device((phone) => phone.backKey.press());
  await expect(heading(page, name)).toBeVisible();
});

test('pauses a film while an article from a link covers it', async ({ page, server, device }) => {
  await open(page, server, FILM);
  await watch(page);
  await device((phone, url) => phone.links.open(url), `${SITE}news/a`);
  await expect.poll(() => device((phone) => phone.inAppBrowser.opened)).toHaveLength(1);
  await expect.poll(() => isPaused(page)).toBe(true);
  await device((phone) => phone.backKey.press());
  await page.getByRole('button', { name: 'Play', exact: true }).click();
  await expect.poll(() => isPaused(page)).toBe(false);
});

test.describe('if a stream is missing', () => {
  const missing = {
    success: true,
    playback: [{ format: 'VOD_HLS', playback_url: '/media/missing.m3u8?token=secret', keys: [] }],
    values: { token: 'secret', kid: 'key7' },
  };
  test.afterEach(({ consoleErrors }) => void consoleErrors.splice(0));

  test('reports it without its secrets, and counts no watch time', async ({ page, server, device }) => {
    await server.override({ path: PLAYER, body: missing });
    await server.override({ path: 'media/missing.m3u8', status: 404, delay: 1500 });
    await open(page, server, FILM);
    await page.getByRole('button', { name: /^Play/ }).first().click();
    await expect(page.getByText('This video is unavailable at the moment.')).toBeVisible();
    const { body } = await server.waitForRequestTo(REPORT);
    expect(body).toMatchObject({ name: 'Teesri Ghanti', mode_of_error: 'android' });
    const events = await device((phone) => JSON.stringify(phone.analytics));
    expect(events).toContain('video_playback_failed');
    expect(events + JSON.stringify(body)).not.toMatch(/secret|key7/);

    await device((phone) => {
      phone.app.toBackground();
      phone.app.toForeground();
    });
    await page.waitForTimeout(1100);
    await device((phone) => phone.backKey.press());
    const nothing = { eventValue: 0 };
    await expect.poll(() => getEventParams(device, 'watch_duration')).toMatchObject([nothing, nothing]);
  });

  test('asks the user to sign in if the server also refuses their other requests', async ({
    page,
    server,
  }) => {
    await server.override({ path: PLAYER, body: missing });
    await server.override({ path: REPORT, status: 500 });
    await open(page, server, FILM);
    const play = page.getByRole('button', { name: /^Play/ }).first();
    await expect(play).toBeVisible();
    await server.override({ path: USER_PLANS, auth: TOKEN, status: 500 });
    await play.click();
    await expect(page.getByText('Your session has expired, Please login.')).toBeVisible();
  });
});

test('keeps the watch progress if the app goes to the background or offline', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await open(page, server, FILM);
  await watch(page);
  await jumpTo(page, 0.5);
  await expect.poll(() => position(page)).toBeGreaterThan(30);
  await device((phone) => phone.app.toBackground());
  await expect.poll(() => getReportedProgress(server)).toMatchObject({ is_watching: false });
  expect((await getReportedProgress(server)).progress).toBeGreaterThan(24);
  await device((phone) => phone.app.toForeground());
  expect(await isPaused(page)).toBe(true);

  await server.clearRequests();
  await device((phone) => phone.network.set('none'));
  await device((phone) => phone.backKey.press());
  await expect(page.getByRole('button', { name: /^Resume/ }).first()).toBeAttached();
  expect(await server.requests(PROGRESS)).toEqual([]);
  await device((phone) => phone.network.set('wifi'));
  expect((await getReportedProgress(server)).progress).toBeGreaterThan(24);
  consoleErrors.length = 0;
});

test('plays what has loaded of a film offline, and continues by itself once back online', async ({
  page,
  server,
  device,
  consoleErrors,
}) => {
  await open(page, server, FILM);
  await watch(page);
  await expect.poll(() => getBufferedEnd(page)).toBeGreaterThan(50);
  await device((phone) => phone.network.set('none'));
  await jumpTo(page, 0.7);
  await expect.poll(() => position(page)).toBeGreaterThan(48);
  await expect(video(page)).toHaveCount(0);
  await device((phone) => phone.network.set('wifi'));
  await expect.poll(() => position(page)).toBeGreaterThan(54);
  consoleErrors.length = 0;
});

test('requests the missing segments of a film again when they are needed', async ({
  page,
  server,
  consoleErrors,
}) => {
  await open(page, server, FILM);
  await watch(page);
  await expect.poll(() => getBufferedEnd(page)).toBeGreaterThan(50);
  await server.clearRequests();
  await page.route(/manifest-stream/, (route) => route.abort());
  await jumpTo(page, 0.5);
  // By then, the player's own retry has failed, too.
  await page.waitForTimeout(4000);
  await page.unroute(/manifest-stream/);
  await jumpTo(page, 0.93);
  await expect.poll(() => position(page)).toBeGreaterThan(54);
  expect(await server.requests(PLAYER)).toEqual([]);
  consoleErrors.length = 0;
});

test("continues on a TV at the phone's position, and pauses the phone", async ({ page, server, device }) => {
  await open(page, server, FILM);
  await watch(page);
  await button(page, 'Cast to a TV').click();
  await expect(button(page, 'Living room TV')).toBeVisible();
  await device((phone) => phone.backKey.press());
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

  await jumpTo(page, 0.5);
  await expect.poll(() => device((phone) => phone.cast.played.at(-1)?.startTime)).toBeCloseTo(30, 0);

  await server.clearRequests();
  // A TV reports its position every second. The app ignores it until the jump has ended.
  const hearTv = async () => {
    await device((phone) => phone.cast.progress(50, 60));
    return position(page);
  };
  await expect.poll(hearTv).toBe(50);
  await device((phone) => phone.backKey.press());
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('portrait');
  await expect.poll(async () => (await getReportedProgress(server)).progress).toBe(45);
});

test('joins a film on the TV at its current position when the user returns to it', async ({
  page,
  server,
  device,
}) => {
  const { strimzo_id } = titleWithKey(FILM);
  const kept = { strimzo_id, progress: 10, duration: 60 };
  await server.control('PUT', `people/${USER}`, { progress: { [strimzo_id]: kept } });
  await open(page, server, FILM);
  await watch(page, /^Resume/);
  await device((phone) => phone.cast.connect('sample-tv'));
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  const startTimes = () => device((phone) => phone.cast.played.map(({ startTime }) => startTime));
  const [begun] = await startTimes();

  const leaveAndResume = async (tvIsAt: number) => {
    await device((phone) => phone.backKey.press());
    await rotateToPortrait(page);
    await device((phone, place) => phone.cast.progress(place, 60), tvIsAt);
    await page
      .getByRole('button', { name: /^Resume/ })
      .first()
      .click();
    await page.setViewportSize({ width: 812, height: 375 });
  };
  await leaveAndResume(40);
  await expect.poll(() => position(page)).toBe(40);
  await expect(page.getByText('Playing on Living room TV')).toBeVisible();
  expect(await isPaused(page)).toBe(true);
  expect(await startTimes()).toEqual([begun]);
  await jumpTo(page, 0.5);
  await expect.poll(async () => (await startTimes()).at(-1)).toBeCloseTo(30, 0);

  // Meanwhile, the TV has played the film to its end.
  const { length } = await startTimes();
  await leaveAndResume(60);
  await expect.poll(async () => (await startTimes()).length).toBe(length + 1);
  expect((await startTimes()).at(-1)).toBeLessThan(31);
});

for (const [how, notice] of [
  ['pressing Play', (page: Page) => page.getByRole('button', { name: /^Play/ }).first().click()],
  [
    'coming back to the app',
    (page: Page) =>
      page.evaluate(() => {
        window.device.app.toBackground();
        window.device.app.toForeground();
      }),
  ],
] as const)
  test(`notices on ${how} that the user's plan has ended, and offers to renew it`, async ({
    page,
    server,
  }) => {
    await server.override({ path: PLAYER, body: { success: false, status: 403, message: 'No plan' } });
    await open(page, server, FILM);
    await expect(page.getByRole('button', { name: /^Play/ }).first()).toBeVisible();
    await setUserPlan(server, { plan: 'strimzo_plus', daysLeft: 0, status: 'cancelled' });
    await notice(page);
    await page.getByRole('button', { name: /^Subscribe to Watch/ }).click();
    await expect(button(page, /^Plus Pack.*Subscribe Now/)).toBeVisible();
  });
