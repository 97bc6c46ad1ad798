import { afterAll, afterEach, beforeAll, expect, inject, test, vi } from 'vitest';
import { SampleServer } from '../e2e/app';
import { USER } from '../e2e/signIn';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, type App } from './app';
import { Device } from './native/device';
import { SERVER } from './native/expo';
import { WINDOW } from './native/views';
import { signIn, subscribe } from './signIn';

let server: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
});
afterEach(() => {
  app.end();
  expect(app.complaints).toEqual([]);
});
afterAll(() => server.close());

/** Leads to "The Monsoon Ledger". */
const LINK = 'strimzo://show/service7/series/the-monsoon-ledger';
/** Only appears on the title's page. Its name may also be in a row of the first tab. */
const EPISODE = 'E1. Half the Truth';

const newDevice = (changes: Partial<Device> = {}) =>
  Object.assign(new Device(inject('phone'), server.url), changes);

const ARTICLE = 'https://www.strimzo.example/news/festival-notes';
/** The calls that open and close web pages over the app. */
const browserCalls = (device: Device) =>
  device.calls.filter((call) => call.startsWith('ExpoWebBrowser.')).map((call) => call.split('.')[1]);

/** Resolves when the front page shows the text. */
const waitForText = (text: string) => vi.waitFor(() => expect(app.texts()).toContain(text), 60_000);

test('keeps the launch screen until there is something to see', async () => {
  const device = newDevice();
  app = startApp(device);
  expect(device.calls).toContain('ExpoSplashScreen.preventAutoHideAsync');
  expect(device.calls).not.toContain('ExpoSplashScreen.hide');
  await waitForText('For You');
  await vi.waitFor(() => expect(device.calls).toContain('ExpoSplashScreen.hide'), 60_000);
});

test('keeps users signed in after a restart', async () => {
  const device = newDevice();
  signIn(device);
  app = startApp(device);
  await waitForText('For You');
  app.openPage('UserProfile');
  await waitForText('Asha');

  const headers = expect.objectContaining({ client_id: USER, auth: 'token-7' });
  await vi.waitFor(async () => {
    const { requests } = await (await fetch(`${server.url}/control/requests`)).json();
    expect(requests).toContainEqual(expect.objectContaining({ headers }));
  }, 60_000);
});

test.for(['link', 'push'] as const)('a %s that starts the app opens its page over the tabs', async (by) => {
  const device = newDevice({ [by]: LINK });
  app = startApp(device);
  await waitForText('The Monsoon Ledger');
  await app.closePages();
  await waitForText('For You');
});

async function signInByPassword() {
  const [number, password] = ['9876543210', 'Monsoon7!'];
  await new SampleServer(server.url).control('PUT', `accounts/91${number}`, { name: 'Asha', password });
  app.openPage('SignInOrRegister');
  await waitForText('Continue');
  await app.type('Enter Email or Mobile Number', number);
  app.tap('Continue');
  await waitForText('Sign In');
  await app.type('Enter password or OTP', password);
  app.tap('Sign In');
}

test.for(['link', 'push', 'icon'] as const)(
  'leaves nothing below the tabs for a returning user, when started by %s',
  async (by) => {
    const device = newDevice(by === 'icon' ? {} : { [by]: LINK });
    device.storage.set('HAS_ONBOARDED', 'true');
    app = startApp(device);
    await waitForText(by === 'icon' ? 'For You' : EPISODE);
    await signInByPassword();
    if (by !== 'icon') {
      // After signing in from a title's page, the user returns to it.
      await waitForText(EPISODE);
      await app.closePages();
    }
    await waitForText('For You');
    expect(app.openPages()).toEqual(['MainStack']);
    await app.settle();
  },
);

test('a tap reaches the view under the finger', async () => {
  app = startApp(newDevice());
  await waitForText('Search');
  app.tap('Search');
  await waitForText('This is trending');
});

test('links and push messages open their pages in the running app', async () => {
  app = startApp(newDevice());
  await waitForText('For You');
  app.openLink('https://www.strimzo.example/movie/film/teesri-ghanti');
  await waitForText('Teesri Ghanti');
  app.tapPush(LINK);
  await waitForText('The Monsoon Ledger');
});

test('keeps an article open when a tapped push arrives as a link first', async () => {
  const device = newDevice();
  app = startApp(device);
  await waitForText('For You');
  app.openLink(ARTICLE);
  await vi.waitFor(() => expect(browserCalls(device).at(-1)).toBe('openBrowserAsync'), 60_000);
  app.tapPush(ARTICLE);
  await app.settle();
  expect(browserCalls(device).at(-1)).toBe('openBrowserAsync');
});

test.runIf(inject('phone') === 'android')('the back key closes pages, and then the app', async () => {
  const device = newDevice();
  app = startApp(device);
  await waitForText('For You');
  app.openPage('Settings');
  await waitForText('My Languages');
  app.pressBackKey();
  await waitForText('For You');
  expect(device.calls).not.toContain('DeviceEventManager.invokeDefaultBackPressHandler');
  app.pressBackKey();
  expect(device.calls).toContain('DeviceEventManager.invokeDefaultBackPressHandler');
});

test.runIf(inject('phone') === 'android')('a reopened window follows each link once', async () => {
  const device = newDevice();
  app = startApp(device);
  await waitForText('For You');
  await app.closeWindow();
  const opened = () => browserCalls(device).filter((call) => call === 'openBrowserAsync').length;
  const openOnce = async (times: number) => {
    await vi.waitFor(() => expect(opened()).toBe(times), 60_000);
    await app.settle();
    expect(opened()).toBe(times);
  };

  // The script gets it as an event, and then again as the window's initial link.
  app.openLink(ARTICLE);
  device.link = ARTICLE;
  app.openWindow();
  await openOnce(1);
  await waitForText('For You');
  app.openLink(ARTICLE);
  await openOnce(2);
});

test.runIf(inject('phone') === 'android').for(['alone', 'and its link'])(
  'a push %s that reopens the window opens its page there',
  async (what) => {
    const device = newDevice();
    app = startApp(device);
    await waitForText('For You');
    await app.closeWindow();
    app.tapPush(LINK);
    if (what !== 'alone') device.link = LINK;
    app.openWindow();
    await waitForText(EPISODE);
    await app.closePages();
    await waitForText('For You');
  },
);

test.runIf(inject('phone') === 'android').for(['before', 'after'])(
  'loses no push if the start ends %s the next window opens',
  async (when) => {
    const sample = new SampleServer(server.url);
    const plans = await sample.override({
      path: 'content/v2.1/web/subscriptionplans/getplans',
      hold: true,
      times: 1,
    });
    await sample.clearRequests();
    app = startApp(newDevice());
    // The plans are the last thing that the tabs wait for.
    await sample.waitForRequestTo('content/v3/mobile/user/v2/first-seen');
    await app.closeWindow();
    const endStart = async () => {
      await plans.undo();
      await app.settle();
    };
    if (when === 'before') await endStart();
    app.tapPush(LINK);
    app.openWindow();
    if (when === 'after') await endStart();
    await waitForText(EPISODE);
    await app.settle();
    await waitForText(EPISODE);
    await app.closePages();
    await waitForText('For You');
  },
);

test.runIf(inject('phone') === 'android')(
  'keeps working when Android closes a window after opening the next one',
  async () => {
    app = startApp(newDevice());
    await waitForText('For You');
    app.openWindow();
    await app.settle();
    await app.closeWindow(1);
    await waitForText('For You');
    app.tapPush(LINK);
    await waitForText(EPISODE);
  },
);

test.runIf(inject('phone') === 'android')('lets a page handle the back key itself', async () => {
  const device = newDevice();
  app = startApp(device);
  await waitForText('Search');
  app.tap('Search');
  await waitForText('This is trending');
  // By default, the navigation would go back to the previous tab.
  app.pressBackKey();
  expect(device.calls).toContain('DeviceEventManager.invokeDefaultBackPressHandler');
});

test('passes the license settings of a protected film to the video view', async () => {
  const url = 'https://films.example/mazhai-kaalam';
  await new SampleServer(server.url).override({
    path: 'content/v4.1/mobile/videoplayer/videoplayer',
    body: { success: true, playback: [{ playback_url: url }], values: { token: 'ticket', kid: 'key7' } },
  });
  const device = newDevice({ link: 'https://www.strimzo.example/movie/film/mazhai-kaalam' });
  await subscribe(device);
  app = startApp(device);
  await waitForText('Play');
  app.tap('Play');

  const drm = {
    type: device.name === 'ios' ? 'fairplay' : 'widevine',
    licenseServer: `${SERVER}/drm/proxy`,
    certificateUrl: `${SERVER}/drm/certificate`,
    contentId: 'key7',
    headers: expect.arrayContaining([{ key: 'X-License-Token', value: 'ticket' }]),
  };
  await vi.waitFor(() => expect(app.videos()).toMatchObject([{ uri: url, drm }]), 60_000);
  await app.settle();
});

test('restarts the app when the phone is folded, but not when it is rotated', async () => {
  const device = newDevice();
  app = startApp(device);
  await waitForText('For You');
  const half = { width: WINDOW.width / 2 };
  const turned = { width: WINDOW.height, height: WINDOW.width };
  app.changeSizes({ window: half });
  app.changeSizes({ window: turned, screen: turned });
  expect(device.calls).not.toContain('reloadAppAsync');
  app.changeSizes({ window: half, screen: half });
  expect(device.calls).toContain('reloadAppAsync');
});

test('starts without any permissions, on a phone in an unsupported language', async () => {
  app = startApp(newDevice({ permission: 'denied', languages: ['fr-FR'] }));
  await waitForText('For You');
  await app.settle();
});
