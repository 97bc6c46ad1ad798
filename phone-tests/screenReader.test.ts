import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test, vi } from 'vitest';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { isOfType, toShortTitleRecord, titles } from '../sample-server/catalogue/titles.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, type App } from './app';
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
  await vi.waitFor(() => expect(app.getTexts()).toContain('For You'), 60_000);
  await app.settle();
  app.openPage(page, params);
  await app.settle();
}

const getWebPagesJson = () => JSON.stringify(app.getWebPageSources());

const FILM_URL = `https://www.strimzo.example/${titles.find(isOfType('movie'))!.permalink}`;
const PLOT_START = 'A firecracker maker';

test('closes the full plot of a title with the screen reader', async () => {
  device.isScreenReaderOn = true;
  await startAppOnPage('MovieDetail');
  app.tap(app.getTexts().find((text) => text.startsWith(PLOT_START))!);
  await vi.waitFor(() => expect(app.getStops()).toContain('button Close'), 60_000);
  device.screenReader.press('Close');
  await vi.waitFor(() => expect(app.getStops()).not.toContain('button Close'), 10_000);
});

test.for([
  ["doesn't start automatically with a screen reader", true, 'pauseVideo'],
  ['starts automatically without a screen reader', false, 'playVideo'],
] as const)('a trailer %s', async ([_case, isScreenReaderOn, command]) => {
  device.isScreenReaderOn = isScreenReaderOn;
  // A link opens the page first, so that no earlier page has checked whether a screen reader is on.
  device.launchLink = FILM_URL;
  app = startApp(device);
  await vi.waitFor(
    () => expect(getWebPagesJson()).toContain(`controls: ${Number(isScreenReaderOn)}`),
    60_000,
  );
  await app.settle();
  const getCommands = app.simulateYouTubeReady();
  await vi.waitFor(() => expect(getCommands().at(-1)).toContain(command), 10_000);
});

const FREE_FILM = toShortTitleRecord(titles.find(({ name }) => name === 'Tin Drum Cinema')!);

test.for([
  ['Trailer', () => app.tap('For You')],
  [
    'Play Now',
    () => app.openPage('IntermediateScreen', { seoKey: FREE_FILM.seo_url, clickedData: FREE_FILM }),
  ],
] as const)('"%s" starts the video with a screen reader', async ([button, openPage]) => {
  device.isScreenReaderOn = true;
  app = startApp(device);
  await vi.waitFor(() => expect(app.getTexts()).toContain('For You'), 60_000);
  openPage();
  await vi.waitFor(() => expect(app.getTexts()).toContain(button), 60_000);
  await app.settle();
  const previousWebPages = getWebPagesJson();
  app.tap(button);
  await vi.waitFor(() => expect(getWebPagesJson()).not.toBe(previousWebPages), 60_000);
  await vi.waitFor(() => expect(getWebPagesJson()).toContain('controls: 1'), 60_000);
  await app.settle();
  const getCommands = app.simulateYouTubeReady();
  await vi.waitFor(() => expect(getCommands().at(-1)).toContain('playVideo'), 10_000);
});

test('adds controls to a trailer when the screen reader is turned on', async () => {
  await startAppOnPage('MovieDetail');
  expect(getWebPagesJson()).toContain('controls: 0');
  device.screenReader.turnOn();
  await vi.waitFor(() => expect(getWebPagesJson()).toContain('controls: 1'), 10_000);
});

test("doesn't offer to hide a trailer's controls with a screen reader", async () => {
  device.isScreenReaderOn = true;
  await startAppOnPage('Trailer');
  app.simulateVideoLoad(60);
  await vi.waitFor(() => expect(app.getStops()).toContain('button Play'), 10_000);
  expect(app.getStops().join()).not.toContain('controls');
});

/** After this time, the page has continued automatically, unless a screen reader is on. */
const AUTO_CONTINUE_WAIT = 6000;

test.for([
  ['waits for "Proceed" with a screen reader', true],
  ['continues automatically without a screen reader', false],
] as const)('after the phone number, a purchase %s', async ([_case, isScreenReaderOn]) => {
  device.isScreenReaderOn = isScreenReaderOn;
  await startAppOnPage('PersonalDetails', { plansData: findPlan('strimzo_plus') });
  await app.type('10 Digits Mobile No', '9800000001');
  await new Promise((resolve) => setTimeout(resolve, AUTO_CONTINUE_WAIT));
  await app.settle();
  expect(app.getOpenPageNames().at(-1)).toBe(isScreenReaderOn ? 'PersonalDetails' : 'CreateAccount');
  if (!isScreenReaderOn) return;
  app.tap('Proceed');
  await vi.waitFor(() => expect(app.getOpenPageNames().at(-1)).toBe('CreateAccount'), 60_000);
});
