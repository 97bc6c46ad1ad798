import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test } from 'vitest';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { isOfType, toShortTitleRecord, titles } from '../sample-server/catalogue/titles.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';

// With a screen reader, nothing on a page may change automatically, and every button must work.

let server: Awaited<ReturnType<typeof startSampleServer>>;
let device: Device;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
});
afterAll(() => server.close());
beforeEach(() => {
  device = new Device(inject('platform'), server.url);
});
afterEach(() => {
  app.end();
  expect(app.problems).toEqual([]);
});

async function startAppOnPage(
  page: 'MovieDetail' | 'Trailer' | 'PersonalDetails',
  params = PAGE_PARAMS[page],
) {
  app = startApp(device);
  await app.waitForText('For You');
  await app.settle();
  app.openPage(page, params);
  await app.settle();
}

const getWebPagesJson = () => JSON.stringify(app.getWebPageSources());

const FILM_URL = `https://www.strimzo.example/${titles.find(isOfType('movie'))!.permalink}`;
const PLOT_START = 'A firecracker maker';

test('lets screen reader users close the full plot of a title', async () => {
  device.isScreenReaderOn = true;
  await startAppOnPage('MovieDetail');
  app.tap(app.getTexts().find((text) => text.startsWith(PLOT_START))!);
  await waitFor(() => expect(app.getFocusStops()).toContain('button Close'));
  device.screenReader.press('Close');
  await waitFor(() => expect(app.getFocusStops()).not.toContain('button Close'));
});

test.for([
  ["doesn't start automatically if a screen reader is on", true, 'pauseVideo'],
  ['starts automatically if no screen reader is on', false, 'playVideo'],
] as const)('a trailer %s', async ([_case, isScreenReaderOn, command]) => {
  device.isScreenReaderOn = isScreenReaderOn;
  // Launch the app on the film's page, so that no earlier page has already checked whether a screen reader is on.
  device.launchLink = FILM_URL;
  app = startApp(device);
  await waitFor(() => expect(getWebPagesJson()).toContain(`controls: ${Number(isScreenReaderOn)}`));
  await app.settle();
  const getCommands = app.simulateYouTubeReady();
  await waitFor(() => expect(getCommands().at(-1)).toContain(command));
});

const FREE_FILM = toShortTitleRecord(titles.find(({ name }) => name === 'Tin Drum Cinema')!);

test.for([
  ['Trailer', () => app.tap('For You')],
  [
    'Play Now',
    () => app.openPage('IntermediateScreen', { seoKey: FREE_FILM.seo_url, clickedData: FREE_FILM }),
  ],
] as const)('"%s" starts the video even if a screen reader is on', async ([button, openPage]) => {
  device.isScreenReaderOn = true;
  app = startApp(device);
  await app.waitForText('For You');
  openPage();
  await app.waitForText(button);
  await app.settle();
  const previousWebPages = getWebPagesJson();
  app.tap(button);
  await waitFor(() => expect(getWebPagesJson()).not.toBe(previousWebPages));
  await waitFor(() => expect(getWebPagesJson()).toContain('controls: 1'));
  await app.settle();
  const getCommands = app.simulateYouTubeReady();
  await waitFor(() => expect(getCommands().at(-1)).toContain('playVideo'));
});

test('adds controls to a trailer when the screen reader is turned on', async () => {
  await startAppOnPage('MovieDetail');
  expect(getWebPagesJson()).toContain('controls: 0');
  device.screenReader.turnOn();
  await waitFor(() => expect(getWebPagesJson()).toContain('controls: 1'));
});

test('a trailer has no "Hide controls" button if a screen reader is on', async () => {
  device.isScreenReaderOn = true;
  await startAppOnPage('Trailer');
  app.simulateVideoLoad(60);
  await waitFor(() => expect(app.getFocusStops()).toContain('button Play'));
  expect(app.getFocusStops().join()).not.toContain('controls');
});

/** Enters the phone number for a purchase, and waits long enough for the page to continue automatically. */
async function enterPhoneNumberAndWait() {
  await startAppOnPage('PersonalDetails', { plansData: findPlan('strimzo_plus') });
  await app.type('10 Digits Mobile No', '9800000001');
  await new Promise((resolve) => setTimeout(resolve, 6000));
  await app.settle();
}

test('a purchase continues automatically once the user has entered their phone number', async () => {
  await enterPhoneNumberAndWait();
  expect(app.getOpenPageNames().at(-1)).toBe('CreateAccount');
});

test('if a screen reader is on, a purchase only continues when the user taps "Proceed"', async () => {
  device.isScreenReaderOn = true;
  await enterPhoneNumberAndWait();
  expect(app.getOpenPageNames().at(-1)).toBe('PersonalDetails');
  app.tap('Proceed');
  await waitFor(() => expect(app.getOpenPageNames().at(-1)).toBe('CreateAccount'));
});
