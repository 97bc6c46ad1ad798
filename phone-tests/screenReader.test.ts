import { afterAll, afterEach, beforeAll, beforeEach, expect, inject, test, vi } from 'vitest';
import { findPlan } from '../sample-server/catalogue/plans.mjs';
import { isOfKind, titleCard, titles } from '../sample-server/catalogue/titles.mjs';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, type App } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';

// With a screen reader, nothing happens by itself, and every button works.

let server: Awaited<ReturnType<typeof startSampleServer>>;
let device: Device;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
});
afterAll(() => server.close());
beforeEach(() => {
  device = new Device(inject('phone'), server.url);
});
afterEach(() => {
  app.end();
  expect(app.complaints).toEqual([]);
});

async function open(page: 'MovieDetail' | 'Trailer' | 'PersonalDetails', params = PAGE_PARAMS[page]) {
  app = startApp(device);
  await vi.waitFor(() => expect(app.texts()).toContain('For You'), 60_000);
  await app.settle();
  app.openPage(page, params);
  await app.settle();
}

const shownPage = () => JSON.stringify(app.webPages());

const FILM = `https://www.strimzo.example/${titles.find(isOfKind('movie'))!.permalink}`;
const PLOT = 'A firecracker maker';

test('the plot of a title can be closed', async () => {
  device.hasScreenReader = true;
  await open('MovieDetail');
  app.tap(app.texts().find((text) => text.startsWith(PLOT))!);
  await vi.waitFor(() => expect(app.stops()).toContain('button Close'), 60_000);
  device.listener.press('Close');
  await vi.waitFor(() => expect(app.stops()).not.toContain('button Close'), 10_000);
});

test.for([
  ['waits while the phone reads its page', true, 'pauseVideo'],
  ['starts by itself otherwise', false, 'playVideo'],
] as const)('a trailer %s', async ([_what, hasScreenReader, wish]) => {
  device.hasScreenReader = hasScreenReader;
  // Opened by a link, so that no earlier page has asked the phone about its screen reader.
  device.link = FILM;
  app = startApp(device);
  await vi.waitFor(() => expect(shownPage()).toContain(`controls: ${Number(hasScreenReader)}`), 60_000);
  await app.settle();
  const wishes = device.listener.openYouTube();
  await vi.waitFor(() => expect(wishes().at(-1)).toContain(wish), 10_000);
});

const FREE_FILM = titleCard(titles.find(({ name }) => name === 'Tin Drum Cinema')!);

test.for([
  ['Trailer', () => app.tap('For You')],
  [
    'Play Now',
    () => app.openPage('IntermediateScreen', { seoKey: FREE_FILM.seo_url, clickedData: FREE_FILM }),
  ],
] as const)('"%s" starts the video even with a screen reader', async ([button, openCard]) => {
  device.hasScreenReader = true;
  app = startApp(device);
  await vi.waitFor(() => expect(app.texts()).toContain('For You'), 60_000);
  openCard();
  await vi.waitFor(() => expect(app.texts()).toContain(button), 60_000);
  await app.settle();
  const before = shownPage();
  app.tap(button);
  await vi.waitFor(() => expect(shownPage()).not.toBe(before), 60_000);
  await vi.waitFor(() => expect(shownPage()).toContain('controls: 1'), 60_000);
  await app.settle();
  const wishes = device.listener.openYouTube();
  await vi.waitFor(() => expect(wishes().at(-1)).toContain('playVideo'), 10_000);
});

test('adds controls to a trailer once a screen reader is on', async () => {
  await open('MovieDetail');
  expect(shownPage()).toContain('controls: 0');
  device.listener.begin();
  await vi.waitFor(() => expect(shownPage()).toContain('controls: 1'), 10_000);
});

test('with a screen reader, a trailer has no button that hides its controls', async () => {
  device.hasScreenReader = true;
  await open('Trailer');
  app.loadVideo(60);
  await vi.waitFor(() => expect(app.stops()).toContain('button Play'), 10_000);
  expect(app.stops().join()).not.toContain('controls');
});

/** Longer than the page waits without a screen reader. */
const AUTO_CONTINUE_TIMEOUT = 6000;

test.for([
  ['waits for who hears the page', true],
  ['goes on by itself for others', false],
] as const)('the purchase of a plan %s', async ([_what, hasScreenReader]) => {
  device.hasScreenReader = hasScreenReader;
  await open('PersonalDetails', { plansData: findPlan('strimzo_plus') });
  await app.type('10 Digits Mobile No', '9800000001');
  await new Promise((done) => setTimeout(done, AUTO_CONTINUE_TIMEOUT));
  await app.settle();
  expect(app.openPages().at(-1)).toBe(hasScreenReader ? 'PersonalDetails' : 'CreateAccount');
  if (!hasScreenReader) return;
  app.tap('Proceed');
  await vi.waitFor(() => expect(app.openPages().at(-1)).toBe('CreateAccount'), 60_000);
});
