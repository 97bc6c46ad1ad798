import { afterAll, afterEach, beforeAll, expect, inject, test } from 'vitest';
import { SampleServer } from '../e2e/app';
import { USER_ID } from '../e2e/signIn';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';
import { BUILT_IN_SERVER_URL } from './native/expo';
import { WINDOW } from './native/views';
import { signIn, signInAsSubscriber } from './signIn';

let runningServer: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

beforeAll(async () => {
  runningServer = await startSampleServer({ quiet: true });
});
afterEach(() => {
  app.end();
  expect(app.problems).toEqual([]);
});
afterAll(() => runningServer.close());

const TITLE_LINK = 'strimzo://show/service7/series/the-monsoon-ledger';
/** Proves that the title's page is open. The title's name may also be in a row on the initial tab. */
const EPISODE = 'E1. Half the Truth';

const createDevice = (overrides: Partial<Device> = {}) =>
  Object.assign(new Device(inject('platform'), runningServer.url), overrides);

const ARTICLE_LINK = 'https://www.strimzo.example/news/festival-notes';
const getBrowserCalls = (device: Device) =>
  device.calls.filter((call) => call.startsWith('ExpoWebBrowser.')).map((call) => call.split('.')[1]);

test('shows the launch screen until the tabs are ready', async () => {
  const device = createDevice();
  app = startApp(device);
  expect(device.calls).toContain('ExpoSplashScreen.preventAutoHideAsync');
  expect(device.calls).not.toContain('ExpoSplashScreen.hide');
  await app.waitForText('For You');
  await waitFor(() => expect(device.calls).toContain('ExpoSplashScreen.hide'));
});

test('keeps users signed in after a restart', async () => {
  const device = createDevice();
  signIn(device);
  app = startApp(device);
  await app.waitForText('For You');
  app.openPage('UserProfile');
  await app.waitForText('Asha');

  const headers = expect.objectContaining({ client_id: USER_ID, auth: 'token-7' });
  await waitFor(async () => {
    const { requests } = await (await fetch(`${runningServer.url}/control/requests`)).json();
    expect(requests).toContainEqual(expect.objectContaining({ headers }));
  });
});

test.for([
  ['link', 'launchLink'],
  ['push notification', 'pushNotificationLink'],
] as const)('a %s that launches the app opens its page, with the tabs behind it', async ([_case, source]) => {
  const device = createDevice({ [source]: TITLE_LINK });
  app = startApp(device);
  await app.waitForText('The Monsoon Ledger');
  await app.returnToFirstPage();
  await app.waitForText('For You');
});

async function signInWithPassword() {
  const [phoneNumber, password] = ['9876543210', 'Monsoon7!'];
  await new SampleServer(runningServer.url).control('PUT', `accounts/91${phoneNumber}`, {
    name: 'Asha',
    password,
  });
  app.openPage('SignInOrRegister');
  await app.waitForText('Continue');
  await app.type('Enter Email or Mobile Number', phoneNumber);
  app.tap('Continue');
  await app.waitForText('Sign In');
  await app.type('Enter password or OTP', password);
  app.tap('Sign In');
}

test.for([
  ['a link', 'launchLink'],
  ['a push notification', 'pushNotificationLink'],
  ['its icon', 'icon'],
] as const)(
  'closes the sign-in pages after the user signs in (app launched from %s)',
  async ([_case, source]) => {
    const device = createDevice(source === 'icon' ? {} : { [source]: TITLE_LINK });
    device.storage.set('HAS_ONBOARDED', 'true');
    app = startApp(device);
    await app.waitForText(source === 'icon' ? 'For You' : EPISODE);
    await signInWithPassword();
    if (source !== 'icon') {
      // After signing in from a title's page, the user returns to it.
      await app.waitForText(EPISODE);
      await app.returnToFirstPage();
    }
    await app.waitForText('For You');
    expect(app.getOpenPageNames()).toEqual(['MainStack']);
    await app.settle();
  },
);

test('opens the tab that the user taps', async () => {
  app = startApp(createDevice());
  await app.waitForText('Search');
  app.tap('Search');
  await app.waitForText('This is trending');
});

test('links and push notifications open their pages in the running app', async () => {
  app = startApp(createDevice());
  await app.waitForText('For You');
  app.openLink('https://www.strimzo.example/movie/film/teesri-ghanti');
  await app.waitForText('Teesri Ghanti');
  app.tapPushNotification(TITLE_LINK);
  await app.waitForText('The Monsoon Ledger');
});

test('keeps an article open if its push notification also arrives as a link', async () => {
  const device = createDevice();
  app = startApp(device);
  await app.waitForText('For You');
  app.openLink(ARTICLE_LINK);
  await waitFor(() => expect(getBrowserCalls(device).at(-1)).toBe('openBrowserAsync'));
  app.tapPushNotification(ARTICLE_LINK);
  await app.settle();
  expect(getBrowserCalls(device).at(-1)).toBe('openBrowserAsync');
});

test.runIf(inject('platform') === 'android')(
  'the back key closes other pages before it closes the app',
  async () => {
    const device = createDevice();
    app = startApp(device);
    await app.waitForText('For You');
    app.openPage('Settings');
    await app.waitForText('My Languages');
    app.pressBackKey();
    await app.waitForText('For You');
    expect(device.calls).not.toContain('DeviceEventManager.invokeDefaultBackPressHandler');
    app.pressBackKey();
    expect(device.calls).toContain('DeviceEventManager.invokeDefaultBackPressHandler');
  },
);

test.runIf(inject('platform') === 'android')(
  'opens a link only once per tap, even if the tap reopens the window',
  async () => {
    const device = createDevice();
    app = startApp(device);
    await app.waitForText('For You');
    await app.closeWindow();
    const countOpenedArticles = () =>
      getBrowserCalls(device).filter((call) => call === 'openBrowserAsync').length;
    const expectOpenedArticles = async (count: number) => {
      await waitFor(() => expect(countOpenedArticles()).toBe(count));
      await app.settle();
      expect(countOpenedArticles()).toBe(count);
    };

    // The app gets the link as an event, and then again as the window's initial link.
    app.openLink(ARTICLE_LINK);
    device.launchLink = ARTICLE_LINK;
    app.openWindow();
    await expectOpenedArticles(1);
    await app.waitForText('For You');
    app.openLink(ARTICLE_LINK);
    await expectOpenedArticles(2);
  },
);

test.runIf(inject('platform') === 'android').for([
  ['a push notification', false],
  ['a push notification that also arrives as a link', true],
] as const)('%s opens its page in a reopened window', async ([_case, isAlsoLink]) => {
  const device = createDevice();
  app = startApp(device);
  await app.waitForText('For You');
  await app.closeWindow();
  app.tapPushNotification(TITLE_LINK);
  if (isAlsoLink) device.launchLink = TITLE_LINK;
  app.openWindow();
  await app.waitForText(EPISODE);
  await app.returnToFirstPage();
  await app.waitForText('For You');
});

test.runIf(inject('platform') === 'android').for(['before', 'after'])(
  'a push notification opens its page if startup ends %s the window reopens',
  async (when) => {
    const server = new SampleServer(runningServer.url);
    const heldResponse = await server.override({
      path: 'content/v2.1/web/subscriptionplans/getplans',
      hold: true,
      times: 1,
    });
    await server.clearRequests();
    app = startApp(createDevice());
    // Once the app has sent this request, the tabs are only waiting for the plans.
    await server.waitForRequestTo('content/v3/mobile/user/v2/first-seen');
    await app.closeWindow();
    const finishStartup = async () => {
      await heldResponse.undo();
      await app.settle();
    };
    if (when === 'before') await finishStartup();
    app.tapPushNotification(TITLE_LINK);
    app.openWindow();
    if (when === 'after') await finishStartup();
    await app.waitForText(EPISODE);
    await app.settle();
    await app.waitForText(EPISODE);
    await app.returnToFirstPage();
    await app.waitForText('For You');
  },
);

test.runIf(inject('platform') === 'android')(
  'keeps working when Android closes a window after opening the next one',
  async () => {
    app = startApp(createDevice());
    await app.waitForText('For You');
    app.openWindow();
    await app.settle();
    const firstWindowId = 1;
    await app.closeWindow(firstWindowId);
    await app.waitForText('For You');
    app.tapPushNotification(TITLE_LINK);
    await app.waitForText(EPISODE);
  },
);

test.runIf(inject('platform') === 'android')('the back key closes the app from the Search tab', async () => {
  const device = createDevice();
  app = startApp(device);
  await app.waitForText('Search');
  app.tap('Search');
  await app.waitForText('This is trending');
  // By default, React Navigation would return to the previous tab.
  app.pressBackKey();
  expect(device.calls).toContain('DeviceEventManager.invokeDefaultBackPressHandler');
});

test('passes the licence settings of a protected film to the video view', async () => {
  const url = 'https://films.example/mazhai-kaalam';
  await new SampleServer(runningServer.url).override({
    path: 'content/v4.1/mobile/videoplayer/videoplayer',
    body: { success: true, playback: [{ playback_url: url }], values: { token: 'ticket', kid: 'key7' } },
  });
  const device = createDevice({ launchLink: 'https://www.strimzo.example/movie/film/mazhai-kaalam' });
  await signInAsSubscriber(device);
  app = startApp(device);
  await app.waitForText('Play');
  app.tap('Play');

  const drm = {
    type: device.platform === 'ios' ? 'fairplay' : 'widevine',
    licenseServer: `${BUILT_IN_SERVER_URL}/drm/proxy`,
    certificateUrl: `${BUILT_IN_SERVER_URL}/drm/certificate`,
    contentId: 'key7',
    headers: expect.arrayContaining([{ key: 'X-License-Token', value: 'ticket' }]),
  };
  await waitFor(() => expect(app.getVideoSources()).toMatchObject([{ uri: url, drm }]));
  await app.settle();
});

test('restarts the app when the phone is folded, but not when it is rotated or in split-screen mode', async () => {
  const device = createDevice();
  app = startApp(device);
  await app.waitForText('For You');
  const halfScreen = { width: WINDOW.width / 2 };
  const rotatedScreen = { width: WINDOW.height, height: WINDOW.width };
  app.resize({ window: halfScreen });
  app.resize({ window: rotatedScreen, screen: rotatedScreen });
  expect(device.calls).not.toContain('reloadAppAsync');
  app.resize({ window: halfScreen, screen: halfScreen });
  expect(device.calls).toContain('reloadAppAsync');
});

test('starts without permissions on a phone set to an unsupported language', async () => {
  app = startApp(createDevice({ permission: 'denied', languages: ['fr-FR'] }));
  await app.waitForText('For You');
  await app.settle();
});
