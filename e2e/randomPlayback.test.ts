import type { Page } from '@playwright/test';
import {
  expect,
  clearConsoleErrors,
  pressBackKey,
  SITE,
  startWithLink,
  test,
  type RunOnDevice,
  type SampleServer,
} from './app';
import { button, heading, scrollTo } from './screen';
import { signIn, USER_TOKEN, USER_ID } from './signIn';

// Performs random user actions during playback. After each step, the video must be playing or paused as expected, at
// the expected position. To repeat a run, pass its seed: SEED=123 STEPS=50 npm run e2e -- randomPlayback

const SEED = Number(process.env.SEED) || Math.trunc(Math.random() * 1e6);
const STEP_COUNT = Number(process.env.STEPS) || 15;

const PLAYBACK_PATH = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS_PATH = 'content/v3.1/mobile/mediaprogress/progress';

/** What the test expects of the video after the steps so far. */
type ExpectedState = {
  isPaused: boolean;
  /** in seconds */
  position: number;
  /** The video may be up to this many seconds past `position`. */
  maxDrift: number;
  /** What covers or blocks the video. */
  blockedBy: 'nothing' | 'another app' | 'call' | 'article' | 'page' | 'no connection' | 'title page';
};
const shouldPlay = ({ isPaused, blockedBy }: ExpectedState) => !isPaused && blockedBy === 'nothing';
const atPosition = (position: number) => ({ position, maxDrift: 0 });

type Fixtures = { page: Page; server: SampleServer; device: RunOnDevice };
type Step = {
  /** The step only applies while this blocks the video. Defaults to "nothing". */
  blockedBy?: ExpectedState['blockedBy'];
  /** If set, the step only applies to paused videos (true) or to playing ones (false). */
  isPaused?: boolean;
  /** Returns what changes in the expected state. */
  run(fixtures: Fixtures, state: ExpectedState): Promise<Partial<ExpectedState>>;
};
type Steps = Record<string, Step>;

type TestedVideo = {
  open(fixtures: Fixtures): Promise<Partial<ExpectedState>>;
  press(fixtures: Fixtures, name: 'Play' | 'Pause'): Promise<void>;
  /** Undefined while there is no video. */
  readState(page: Page): Promise<{ isPlaying: boolean; position: number } | undefined>;
  steps: Steps;
};

const createPauseAndPlaySteps = ({ press }: TestedVideo): Steps => ({
  pause: {
    isPaused: false,
    run: async (fixtures) => {
      await press(fixtures, 'Pause');
      return { isPaused: true };
    },
  },
  play: {
    isPaused: true,
    run: async (fixtures) => {
      await press(fixtures, 'Play');
      return { isPaused: false };
    },
  },
});

const INTERRUPTION_STEPS: Steps = {
  'leave the app': {
    run: async ({ device }) => {
      await device((phone) => phone.app.toBackground());
      return { isPaused: true, blockedBy: 'another app' };
    },
  },
  'come back to the app': {
    blockedBy: 'another app',
    run: async ({ device }) => {
      await device((phone) => phone.app.toForeground());
      return { blockedBy: 'nothing' };
    },
  },
  'receive a call': {
    run: async ({ device }) => {
      await device((phone) => phone.app.toInactive());
      return { isPaused: true, blockedBy: 'call' };
    },
  },
  'hang up': {
    blockedBy: 'call',
    run: async ({ device }) => {
      await device((phone) => phone.app.toForeground());
      return { blockedBy: 'nothing' };
    },
  },
  'follow a link to an article': {
    run: async ({ device }) => {
      const count = await device((phone) => phone.inAppBrowser.opened.length);
      await device((phone, url) => phone.links.open(url), `${SITE}news/a?${count}`);
      await expect.poll(() => device((phone) => phone.inAppBrowser.opened.length)).toBe(count + 1);
      return { isPaused: true, blockedBy: 'article' };
    },
  },
  'close the article': {
    blockedBy: 'article',
    run: async ({ device }) => {
      await pressBackKey(device);
      return { blockedBy: 'nothing' };
    },
  },
};

const PROFILE_HEADING = /^(Sign in|Me)$/i;
const openProfile = async ({ page, device }: Fixtures) => {
  await device((phone, url) => phone.links.open(url), `${SITE}profile`);
  await expect(heading(page, PROFILE_HEADING)).toBeVisible();
};

const OTHER_PAGE_STEPS: Steps = {
  'follow a link to another page': {
    run: async (fixtures) => {
      await openProfile(fixtures);
      return { blockedBy: 'page' };
    },
  },
  'go back': {
    blockedBy: 'page',
    run: async ({ page, device }) => {
      await pressBackKey(device);
      await expect(heading(page, PROFILE_HEADING)).toHaveCount(0);
      return { blockedBy: 'nothing' };
    },
  },
};

const CONNECTION_STEPS: Steps = {
  'lose the connection': {
    run: async ({ page, device }) => {
      await device((phone) => {
        phone.network.set('none');
        phone.streams.at(-1)!.interrupt();
      });
      await expect(
        page.getByText('Could not connect to the internet.').filter({ visible: true }).first(),
      ).toBeVisible();
      return { blockedBy: 'no connection' };
    },
  },
  reconnect: {
    blockedBy: 'no connection',
    run: async ({ device }) => {
      await device((phone) => phone.network.set('wifi'));
      return { blockedBy: 'nothing' };
    },
  },
};

const readVideoElement = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video');
    return video ? { isPlaying: !video.paused, position: video.currentTime } : undefined;
  });

/** Presses one of the player's controls. If they are hidden, shows them first. */
async function pressControl({ page }: Fixtures, name: string) {
  const control = page.getByTestId('controls').getByRole('button', { name, exact: true });
  await expect(async () => {
    // Check and click in one call. On a busy machine, Playwright's `click` is so slow that the control may disappear
    // first, or get pressed twice.
    const wasPressed = await control.evaluate((element: HTMLElement) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const isVisible = element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      if (isVisible) element.click();
      return isVisible;
    });
    if (!wasPressed) await button(page, 'Show controls').click({ timeout: 1000 });
    expect(wasPressed).toBe(true);
  }).toPass();
}

let streamVersion = 0;
/** Makes the server return a new URL for the stream, and lets the previous one expire. */
async function renewStreamUrl(server: SampleServer) {
  await server.override({
    path: 'media/film/master.m3u8',
    query: { until: `${streamVersion}` },
    status: 403,
  });
  streamVersion += 1;
  const playback = [
    { format: 'VOD_HLS', playback_url: `/media/film/master.m3u8?until=${streamVersion}`, keys: [] },
  ];
  await server.override({ path: PLAYBACK_PATH, body: { success: true, playback } });
}

async function startEpisode({ page, device }: Fixtures, buttonName: RegExp) {
  await page.getByRole('button', { name: buttonName }).first().click();
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
}

/** "Resume" starts a few seconds before the last position. */
const getStateAfterLeavingPlayer = ({ position }: ExpectedState): Partial<ExpectedState> => ({
  blockedBy: 'title page',
  position: Math.max(0, position - 5),
});

const episode: TestedVideo = {
  open: async (fixtures) => {
    const { page, server } = fixtures;
    await renewStreamUrl(server);
    await signIn(page, server, { plan: 'strimzo_plus' });
    await startWithLink(page, 'show/series/karwar-rahasya');
    await startEpisode(fixtures, /^Play(?! video)/);
    return {};
  },
  press: pressControl,
  readState: readVideoElement,
  steps: {
    ...CONNECTION_STEPS,
    seek: {
      run: async (fixtures, { position }) => {
        const isInSecondHalf = position > 30;
        await pressControl(fixtures, isInSecondHalf ? 'Back 10 seconds' : 'Forward 10 seconds');
        return { position: position + (isInSecondHalf ? -10 : 10) };
      },
    },
    "continue after the stream's URL has expired": {
      isPaused: true,
      run: async (fixtures) => {
        await renewStreamUrl(fixtures.server);
        await pressControl(fixtures, 'Play');
        await fixtures.device((phone) => phone.streams.at(-1)!.interrupt());
        return { isPaused: false };
      },
    },
    'play the next episode': {
      run: async (fixtures) => {
        await pressControl(fixtures, 'Next Episode');
        return { ...atPosition(0), isPaused: false };
      },
    },
    'get an error instead of the next episode': {
      run: async (fixtures, state) => {
        const message = 'Only five devices are allowed';
        await fixtures.server.override({ path: PLAYBACK_PATH, body: { success: false, message }, times: 1 });
        await pressControl(fixtures, 'Next Episode');
        await expect(fixtures.page.getByText(message).last()).toBeVisible();
        await fixtures.page.setViewportSize({ width: 375, height: 812 });
        return getStateAfterLeavingPlayer(state);
      },
    },
    'follow a link to an article from the language menu': {
      run: async (fixtures, state) => {
        await pressControl(fixtures, 'Language');
        await expect(fixtures.page.getByRole('radiogroup', { name: 'Audio' })).toBeVisible();
        return INTERRUPTION_STEPS['follow a link to an article'].run(fixtures, state);
      },
    },
    'watch an episode to the end': {
      isPaused: false,
      run: async ({ page }) => {
        await page.evaluate(() => (document.querySelector('video')!.currentTime = 1e9));
        await expect(page.getByText('You may want to watch…')).toBeVisible();
        return atPosition(0);
      },
    },
    'follow a link to another page, and go back': {
      run: async (fixtures, state) => {
        await openProfile(fixtures);
        await fixtures.page.setViewportSize({ width: 375, height: 812 });
        await pressBackKey(fixtures.device);
        return getStateAfterLeavingPlayer(state);
      },
    },
    'leave the player': {
      run: async ({ page, device }, state) => {
        await pressBackKey(device);
        await page.setViewportSize({ width: 375, height: 812 });
        return getStateAfterLeavingPlayer(state);
      },
    },
    'continue on a TV': {
      blockedBy: 'title page',
      run: async ({ page, server }) => {
        const { body } = await server.waitForRequestTo(PROGRESS_PATH, 'PUT');
        await page.request.put(`${server.url}/${PROGRESS_PATH}`, {
          headers: { client_id: USER_ID, auth: USER_TOKEN },
          data: { ...(body as object), progress: 33, duration: 60 },
        });
        return atPosition(33);
      },
    },
    resume: {
      blockedBy: 'title page',
      run: async (fixtures) => {
        await startEpisode(fixtures, /^Resume/);
        return { blockedBy: 'nothing', isPaused: false };
      },
    },
  },
};

const trailer: TestedVideo = {
  open: async ({ page }) => {
    await startWithLink(page, 'movie/salt-and-signal/a00dfeceeb36f5f1f4ac8c54');
    await scrollTo(page, page.getByText('More trailers and videos'));
    await button(page, 'Salt and Signal | Song Promo').click();
    return { isPaused: true };
  },
  press: pressControl,
  readState: readVideoElement,
  steps: { ...OTHER_PAGE_STEPS, ...CONNECTION_STEPS },
};

async function openYouTubeTrailer({ page, device }: Fixtures, path = '/') {
  await page.goto(path);
  await device((phone) => (phone.youTube.duration = 1000));
  await device((phone, url) => phone.links.open(url), `${SITE}movie/film/teesri-ghanti`);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
}

const youTubeTrailer: TestedVideo = {
  open: async (fixtures) => {
    await openYouTubeTrailer(fixtures);
    return {};
  },
  press: ({ page }, name) => button(page, `${name} video`).click(),
  readState: (page) =>
    page.evaluate(() => {
      const isPlaying = !!document.querySelector('[aria-label="Pause video"]');
      const video = window.device.youTube.players.at(-1);
      return video && { isPlaying, position: video.currentTime() };
    }),
  steps: {
    ...OTHER_PAGE_STEPS,
    seek: {
      run: async ({ device }, { position }) => {
        const nextPosition = position > 100 ? 10 : position + 200;
        await device((phone, seconds) => phone.youTube.players.at(-1)!.seek(seconds), nextPosition);
        return atPosition(nextPosition);
      },
    },
  },
};

/** On mobile data, trailers don't autoplay. */
const youTubeTrailerOnMobileData: TestedVideo = {
  ...youTubeTrailer,
  open: async (fixtures) => {
    await openYouTubeTrailer(fixtures, '/?network=cellular');
    return { isPaused: true };
  },
};

const getTimeInSeconds = () => Date.now() / 1000;

/** Returns a function like `Math.random`, but the same seed always gives the same numbers. */
function createSeededRandom(seed: number) {
  let state = seed % 233280;
  return () => (state = (state * 9301 + 49297) % 233280) / 233280;
}

const VIDEOS = {
  'an episode': episode,
  'a trailer': trailer,
  'a YouTube trailer': youTubeTrailer,
  'a YouTube trailer on mobile data': youTubeTrailerOnMobileData,
};

for (const [name, video] of Object.entries(VIDEOS))
  test(`plays or pauses ${name} as expected after each random action`, async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    // Play slowly, so that no video ends during a step on a busy machine.
    await page.addInitScript(() => {
      const { play } = HTMLMediaElement.prototype;
      HTMLMediaElement.prototype.play = function () {
        this.playbackRate = 0.1;
        return play.call(this);
      };
    });
    const fixtures = { page, server, device };
    const steps = Object.entries({
      ...createPauseAndPlaySteps(video),
      ...INTERRUPTION_STEPS,
      ...video.steps,
    });
    const random = createSeededRandom(SEED);
    const log = [`SEED=${SEED}`];
    console.warn(`${name}: ${log}`);
    let state: ExpectedState = { isPaused: false, ...atPosition(0), blockedBy: 'nothing' };

    const runStep = async (description: string, run: Step['run']) => {
      log.push(description);
      const message = log.join(', ');
      const start = getTimeInSeconds();
      const wasPlaying = shouldPlay(state);
      const nextState = { ...state, ...(await run(fixtures, state)) };
      const end = getTimeInSeconds();
      const isExpectedToPlay = shouldPlay(nextState);
      await expect
        .poll(async () => (await video.readState(page))?.isPlaying ?? false, `${message}: is playing`)
        .toBe(isExpectedToPlay);
      if (nextState.blockedBy === 'title page' || nextState.blockedBy === 'no connection') {
        state = { ...nextState, maxDrift: nextState.maxDrift + (wasPlaying ? end - start : 0) };
        return;
      }
      const checkPosition = async () => {
        const { position = -1 } = (await video.readState(page)) ?? {};
        const playedUntil = isExpectedToPlay ? getTimeInSeconds() : wasPlaying ? end : start;
        const maxPosition = nextState.position + nextState.maxDrift + playedUntil - start;
        return position > nextState.position - 1.5 && position < maxPosition + 1.5 ? 'as expected' : position;
      };
      // At first, the video may still be at another position.
      await expect.poll(checkPosition, `${message}: at ${nextState.position}`).toBe('as expected');
      await page.waitForTimeout(300);
      const actual = await video.readState(page);
      expect(actual?.isPlaying, `${message}: is still playing`).toBe(isExpectedToPlay);
      state = { ...nextState, ...atPosition(actual!.position) };
    };

    await runStep('open the video', video.open);
    for (let count = 0; count < STEP_COUNT; count += 1) {
      const possibleSteps = steps.filter(
        ([, { blockedBy = 'nothing', isPaused = state.isPaused }]) =>
          blockedBy === state.blockedBy && isPaused === state.isPaused,
      );
      const [description, step] = possibleSteps[Math.trunc(random() * possibleSteps.length)];
      await runStep(description, step.run);
    }
    // Requests fail while offline, and with an expired URL.
    clearConsoleErrors(consoleErrors);
  });
