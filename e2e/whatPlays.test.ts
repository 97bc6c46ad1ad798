import type { Page } from '@playwright/test';
import { expect, SITE, startWithLink, test, type RunOnDevice, type SampleServer } from './app';
import { button, heading, scrollTo } from './screen';
import { signIn, TOKEN, USER } from './signIn';

// Random walks through what users may do while watching. After each step, the right video must play from the right
// position. To repeat a walk, pass its seed: SEED=123 STEPS=50 npm run journeys -- whatPlays

const SEED = Number(process.env.SEED) || Math.trunc(Math.random() * 1e6);
const STEPS = Number(process.env.STEPS) || 15;

const PLAYER = 'content/v4.1/mobile/videoplayer/videoplayer';
const PROGRESS = 'content/v3.1/mobile/mediaprogress/progress';

/** What the user last saw of the video. */
type VideoState = {
  isPaused: boolean;
  /** In seconds. The video may have played up to `drift` seconds further since then. */
  place: number;
  drift: number;
  /** What covers or blocks the video. */
  blockedBy: 'nothing' | 'home screen' | 'call' | 'article' | 'page' | 'no connection' | 'title page';
};
const plays = ({ isPaused, blockedBy }: VideoState) => !isPaused && blockedBy === 'nothing';
const at = (place: number) => ({ place, drift: 0 });

type Tools = { page: Page; server: SampleServer; device: RunOnDevice };
type Step = {
  when?: VideoState['blockedBy'];
  /** If set, the step only applies to a paused video, or only to a playing one. */
  isPaused?: boolean;
  take(tools: Tools, world: VideoState): Promise<Partial<VideoState>>;
};
type Steps = Record<string, Step>;

type TestedVideo = {
  open(tools: Tools): Promise<Partial<VideoState>>;
  press(tools: Tools, name: 'Play' | 'Pause'): Promise<void>;
  /** Undefined while there is no video. */
  look(page: Page): Promise<{ plays: boolean; place: number } | undefined>;
  steps: Steps;
};

const pauseAndPlay = ({ press }: TestedVideo): Steps => ({
  pause: {
    isPaused: false,
    take: async (tools) => {
      await press(tools, 'Pause');
      return { isPaused: true };
    },
  },
  play: {
    isPaused: true,
    take: async (tools) => {
      await press(tools, 'Play');
      return { isPaused: false };
    },
  },
});

const INTERRUPTIONS: Steps = {
  'leave the app': {
    take: async ({ device }) => {
      await device((phone) => phone.app.toBackground());
      return { isPaused: true, blockedBy: 'home screen' };
    },
  },
  'come back to the app': {
    when: 'home screen',
    take: async ({ device }) => {
      await device((phone) => phone.app.toForeground());
      return { blockedBy: 'nothing' };
    },
  },
  'get a call': {
    take: async ({ device }) => {
      await device((phone) => phone.app.toInactive());
      return { isPaused: true, blockedBy: 'call' };
    },
  },
  'hang up': {
    when: 'call',
    take: async ({ device }) => {
      await device((phone) => phone.app.toForeground());
      return { blockedBy: 'nothing' };
    },
  },
  'follow a link to an article': {
    take: async ({ device }) => {
      const count = await device((phone) => phone.inAppBrowser.opened.length);
      await device((phone, url) => phone.links.open(url), `${SITE}news/a?${count}`);
      await expect.poll(() => device((phone) => phone.inAppBrowser.opened.length)).toBe(count + 1);
      return { isPaused: true, blockedBy: 'article' };
    },
  },
  'close the article': {
    when: 'article',
    take: async ({ device }) => {
      await device((phone) => phone.backKey.press());
      return { blockedBy: 'nothing' };
    },
  },
};

const openProfile = async ({ page, device }: Tools) => {
  await device((phone, url) => phone.links.open(url), `${SITE}profile`);
  await expect(heading(page, PROFILE)).toBeVisible();
};
const PROFILE = /^(Sign in|Me)$/i;

const PAGE_ON_TOP: Steps = {
  'follow a link to another page': {
    take: async (tools) => {
      await openProfile(tools);
      return { blockedBy: 'page' };
    },
  },
  'go back': {
    when: 'page',
    take: async ({ page, device }) => {
      await device((phone) => phone.backKey.press());
      await expect(heading(page, PROFILE)).toHaveCount(0);
      return { blockedBy: 'nothing' };
    },
  },
};

const CONNECTION: Steps = {
  'lose the connection': {
    take: async ({ page, device }) => {
      await device((phone) => {
        phone.network.set('none');
        phone.streams.at(-1)!.breakOff();
      });
      await expect(
        page.getByText('Could not connect to the internet.').filter({ visible: true }).first(),
      ).toBeVisible();
      return { blockedBy: 'no connection' };
    },
  },
  'have it again': {
    when: 'no connection',
    take: async ({ device }) => {
      await device((phone) => phone.network.set('wifi'));
      return { blockedBy: 'nothing' };
    },
  },
};

const getElementState = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video');
    return video ? { plays: !video.paused, place: video.currentTime } : undefined;
  });

/** Presses a control of the player, and shows the controls first if they are hidden. */
async function pressControl({ page }: Tools, name: string) {
  const control = page.getByTestId('controls').getByRole('button', { name, exact: true });
  await expect(async () => {
    // Check and click in one go: on a busy machine, `click` is so slow that the control has gone, or is pressed twice.
    const isPressed = await control.evaluate((element: HTMLElement) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const isInSight = element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      if (isInSight) element.click();
      return isInSight;
    });
    if (!isPressed) await button(page, 'Show controls').click({ timeout: 1000 });
    expect(isPressed).toBe(true);
  }).toPass();
}

let address = 0;
/** Makes the partner return a new stream URL, and invalidates the previous one. */
async function renewStreamAddress(server: SampleServer) {
  await server.override({ path: 'media/film/master.m3u8', query: { until: `${address}` }, status: 403 });
  address += 1;
  const playback = [
    { format: 'VOD_HLS', playback_url: `/media/film/master.m3u8?until=${address}`, keys: [] },
  ];
  await server.override({ path: PLAYER, body: { success: true, playback } });
}

async function startFilm({ page, device }: Tools, name: RegExp) {
  await page.getByRole('button', { name }).first().click();
  await expect.poll(() => device((phone) => phone.orientation.locked())).toBe('landscape');
  await page.setViewportSize({ width: 812, height: 375 });
}

/** "Resume" starts a few seconds before the last position. */
const stateAfterLeaving = ({ place }: VideoState): Partial<VideoState> => ({
  blockedBy: 'title page',
  place: Math.max(0, place - 5),
});

const film: TestedVideo = {
  open: async (tools) => {
    const { page, server } = tools;
    await renewStreamAddress(server);
    await signIn(page, server, { plan: 'strimzo_plus' });
    await startWithLink(page, 'show/series/karwar-rahasya');
    await startFilm(tools, /^Play(?! video)/);
    return {};
  },
  press: pressControl,
  look: getElementState,
  steps: {
    ...CONNECTION,
    'jump to another moment': {
      take: async (tools, { place }) => {
        const isLate = place > 30;
        await pressControl(tools, isLate ? 'Back 10 seconds' : 'Forward 10 seconds');
        return { place: place + (isLate ? -10 : 10) };
      },
    },
    'go on when the address has run out': {
      isPaused: true,
      take: async (tools) => {
        await renewStreamAddress(tools.server);
        await pressControl(tools, 'Play');
        await tools.device((phone) => phone.streams.at(-1)!.breakOff());
        return { isPaused: false };
      },
    },
    'take the next episode': {
      take: async (tools) => {
        await pressControl(tools, 'Next Episode');
        return { ...at(0), isPaused: false };
      },
    },
    'hear that the next episode cannot be had': {
      take: async (tools, world) => {
        const message = 'Only five devices are allowed';
        await tools.server.override({ path: PLAYER, body: { success: false, message }, times: 1 });
        await pressControl(tools, 'Next Episode');
        await expect(tools.page.getByText(message).last()).toBeVisible();
        await tools.page.setViewportSize({ width: 375, height: 812 });
        return stateAfterLeaving(world);
      },
    },
    'look for another language when a link to an article comes': {
      take: async (tools, world) => {
        await pressControl(tools, 'Language');
        await expect(tools.page.getByRole('radiogroup', { name: 'Audio' })).toBeVisible();
        return INTERRUPTIONS['follow a link to an article'].take(tools, world);
      },
    },
    'see an episode to its end': {
      isPaused: false,
      take: async ({ page }) => {
        await page.evaluate(() => (document.querySelector('video')!.currentTime = 1e9));
        await expect(page.getByText('You may want to watch…')).toBeVisible();
        return at(0);
      },
    },
    'follow a link to another page, and go back': {
      take: async (tools, world) => {
        await openProfile(tools);
        await tools.page.setViewportSize({ width: 375, height: 812 });
        await tools.device((phone) => phone.backKey.press());
        return stateAfterLeaving(world);
      },
    },
    'leave the film': {
      take: async ({ page, device }, world) => {
        await device((phone) => phone.backKey.press());
        await page.setViewportSize({ width: 375, height: 812 });
        return stateAfterLeaving(world);
      },
    },
    'watch on with a TV': {
      when: 'title page',
      take: async ({ page, server }) => {
        const { body } = await server.waitForRequestTo(PROGRESS, 'PUT');
        await page.request.put(`${server.url}/${PROGRESS}`, {
          headers: { client_id: USER, auth: TOKEN },
          data: { ...(body as object), progress: 33, duration: 60 },
        });
        return at(33);
      },
    },
    resume: {
      when: 'title page',
      take: async (tools) => {
        await startFilm(tools, /^Resume/);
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
  look: getElementState,
  steps: { ...PAGE_ON_TOP, ...CONNECTION },
};

async function openYouTube({ page, device }: Tools, address = '/') {
  await page.goto(address);
  await device((phone) => (phone.youTube.duration = 1000));
  await device((phone, url) => phone.links.open(url), `${SITE}movie/film/teesri-ghanti`);
  await expect(heading(page, 'Teesri Ghanti')).toBeVisible();
}

const youTube: TestedVideo = {
  open: async (tools) => {
    await openYouTube(tools);
    return {};
  },
  press: ({ page }, name) => button(page, `${name} video`).click(),
  look: (page) =>
    page.evaluate(() => {
      const isPlaying = !!document.querySelector('[aria-label="Pause video"]');
      const video = window.device.youTube.players.at(-1);
      return video && { plays: isPlaying, place: video.currentTime() };
    }),
  steps: {
    ...PAGE_ON_TOP,
    'jump to another moment': {
      take: async ({ device }, { place }) => {
        const next = place > 100 ? 10 : place + 200;
        await device((phone, to) => phone.youTube.players.at(-1)!.seek(to), next);
        return at(next);
      },
    },
  },
};

/** On mobile data, nothing plays by itself. */
const youTubeOnMobileData: TestedVideo = {
  ...youTube,
  open: async (tools) => {
    await openYouTube(tools, '/?network=cellular');
    return { isPaused: true };
  },
};

const seconds = () => Date.now() / 1000;

/** Returns a pseudorandom generator of numbers below 1. The same seed gives the same numbers. */
function createRandom(seed: number) {
  let last = seed % 233280;
  return () => (last = (last * 9301 + 49297) % 233280) / 233280;
}

const VIDEOS = {
  film,
  trailer,
  'trailer of YouTube': youTube,
  'trailer of YouTube on mobile data': youTubeOnMobileData,
};

for (const [name, video] of Object.entries(VIDEOS))
  test(`plays a ${name} as the user expects, from where they left off`, async ({
    page,
    server,
    device,
    consoleErrors,
  }) => {
    // Play slowly, so that no video reaches its end by itself on a busy machine.
    await page.addInitScript(() => {
      const { play } = HTMLMediaElement.prototype;
      HTMLMediaElement.prototype.play = function () {
        this.playbackRate = 0.1;
        return play.call(this);
      };
    });
    const tools = { page, server, device };
    const steps = Object.entries({ ...pauseAndPlay(video), ...INTERRUPTIONS, ...video.steps });
    const roll = createRandom(SEED);
    const story = [`SEED=${SEED}`];
    console.warn(`a ${name}: ${story}`);
    let world: VideoState = { isPaused: false, ...at(0), blockedBy: 'nothing' };

    const take = async (words: string, step: Step['take']) => {
      story.push(words);
      const told = story.join(', ');
      const start = seconds();
      const wasPlaying = plays(world);
      const next = { ...world, ...(await step(tools, world)) };
      const end = seconds();
      const expected = plays(next);
      await expect
        .poll(async () => (await video.look(page))?.plays ?? false, `${told}: plays`)
        .toBe(expected);
      if (next.blockedBy === 'title page' || next.blockedBy === 'no connection') {
        world = { ...next, drift: next.drift + (wasPlaying ? end - start : 0) };
        return;
      }
      const placeNow = async () => {
        const { place = -1 } = (await video.look(page)) ?? {};
        const latest = next.place + next.drift + (expected ? seconds() : wasPlaying ? end : start) - start;
        return place > next.place - 1.5 && place < latest + 1.5 ? 'as expected' : place;
      };
      // The video may pass other positions on its way there.
      await expect.poll(placeNow, `${told}: at ${next.place}`).toBe('as expected');
      await page.waitForTimeout(300);
      const now = await video.look(page);
      expect(now?.plays, `${told}: still plays`).toBe(expected);
      world = { ...next, ...at(now!.place) };
    };

    await take('open it', video.open);
    for (let count = 0; count < STEPS; count += 1) {
      const possible = steps.filter(
        ([, { when = 'nothing', isPaused = world.isPaused }]) =>
          when === world.blockedBy && isPaused === world.isPaused,
      );
      const [words, step] = possible[Math.trunc(roll() * possible.length)];
      await take(words, step.take);
    }
    // Requests fail while offline, and with an expired URL.
    consoleErrors.length = 0;
  });
