import { expect, inject, test, vi } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { startApp } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';
import { signInSubscriber } from './signIn';

/** After this time, the player has hidden its controls, unless a screen reader is on. */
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

test.for([
  ['keeps its controls with a screen reader', true, CONTROLS],
  ['hides its controls without a screen reader', false, ['button Show controls']],
] as const)('the player %s, and responds to quick taps', async ([_case, isScreenReaderOn, stops]) => {
  const server = await startSampleServer({ quiet: true });
  const device = new Device(inject('platform'), server.url);
  device.isScreenReaderOn = isScreenReaderOn;
  await signInSubscriber(device);
  const app = startApp(device);
  await vi.waitFor(() => expect(app.getTexts()).toContain('For You'), 60_000);
  app.openPage('MovieDetail', PAGE_PARAMS.MovieDetail);
  await vi.waitFor(() => expect(app.getTexts()).toContain('Play'), 60_000);
  app.tap('Play');
  await vi.waitFor(() => expect(app.getVideoSources()).toHaveLength(1), 60_000);
  app.simulateVideoLoad(6000);
  await vi.waitFor(() => expect(app.getStops()).toEqual(CONTROLS), 60_000);

  // Users who know where a button is may tap it right after the tap that shows the controls.
  app.tap('Hide controls');
  const taps = ['Show controls', 'Forward 10 seconds', 'Forward 10 seconds'];
  for (const [index, name] of taps.entries())
    await vi.waitFor(() => app.tap(name, { pageX: 400, timestamp: 1000 + 100 * index }), 60_000);

  await new Promise((resolve) => setTimeout(resolve, AUTO_HIDE_WAIT));
  expect(app.getStops()).toEqual(stops);

  // Two skips of 10 seconds, and one step of the slider, which is 5 minutes here.
  const readPosition = app.adjustSlider('Position', 'increment');
  await vi.waitFor(
    () => expect(readPosition()).toMatchObject({ now: 320, text: '00:05:20 of 01:40:00' }),
    60_000,
  );
  expect(app.problems).toEqual([]);
  app.end();
  await server.close();
});
