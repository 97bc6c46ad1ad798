import { afterAll, afterEach, beforeAll, expect, inject, test } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';
import { signInAsSubscriber } from './signIn';

/** In milliseconds: long enough for the player to hide its controls, unless a screen reader is on. */
const AUTO_HIDE_WAIT = 6000;

const CONTROLS = [
  'button Hide controls',
  'button Back',
  'text Rayalaseema Rocket',
  'button Cast to a TV',
  'button Back 10 seconds',
  'button Pause',
  'button Forward 10 seconds',
  'adjustable Position',
  'button Exit full screen',
];

let server: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
});
afterAll(() => server.close());
afterEach(() => {
  app.end();
  expect(app.problems).toEqual([]);
});

async function startFilm({ isScreenReaderOn }: { isScreenReaderOn: boolean }) {
  const device = new Device(inject('platform'), server.url);
  device.isScreenReaderOn = isScreenReaderOn;
  await signInAsSubscriber(device);
  app = startApp(device);
  await app.waitForText('For You');
  app.openPage('MovieDetail', PAGE_PARAMS.MovieDetail);
  await app.waitForText('Play');
  app.tap('Play');
  await waitFor(() => expect(app.getVideoSources()).toHaveLength(1));
  app.simulateVideoLoad(6000);
  await waitFor(() => expect(app.getFocusStops()).toEqual(CONTROLS));
}

test.for([
  ['keeps showing its controls if a screen reader is on', true, CONTROLS],
  ['hides its controls after a while if no screen reader is on', false, ['button Show controls']],
] as const)('the player %s', async ([_case, isScreenReaderOn, stops]) => {
  await startFilm({ isScreenReaderOn });
  app.tap('Hide controls');
  await waitFor(() => app.tap('Show controls'));
  await waitFor(() => expect(app.getFocusStops()).toEqual(CONTROLS));
  await new Promise((resolve) => setTimeout(resolve, AUTO_HIDE_WAIT));
  await waitFor(() => expect(app.getFocusStops()).toEqual(stops));
});

// Users who know where a button is may tap it right after the tap that shows the controls.
test.for([
  ['if a screen reader is on', true],
  ['if no screen reader is on', false],
] as const)('the player responds to quick taps %s', async ([_case, isScreenReaderOn]) => {
  await startFilm({ isScreenReaderOn });
  app.tap('Hide controls');
  const taps = ['Show controls', 'Forward 10 seconds', 'Forward 10 seconds'];
  for (const [index, name] of taps.entries())
    await waitFor(() => app.tap(name, { pageX: 400, timestamp: 1000 + 100 * index }));

  // Two skips of 10 seconds, and one step of the slider, which is 5 minutes here.
  const readPosition = app.adjustSlider('Position', 'increment');
  await waitFor(() => expect(readPosition()).toMatchObject({ now: 320, text: '00:05:20 of 01:40:00' }));
});
