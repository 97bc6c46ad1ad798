import { afterAll, beforeAll, describe, expect, inject, test, vi } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '../src/constants/routeNames';
import { startApp, type App } from './app';
import { Device } from './native/device';
import { OPENED_WITH } from './pageParams';
import { subscribe } from './signIn';

let server: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

const nameOf = (stop = '') => stop.slice(stop.indexOf(' ') + 1);

/** Whatever has no name, repeats the one before it, or is swallowed by what lies around it. */
const hardToHear = (stops: string[]) =>
  stops.filter(
    (stop, place) =>
      !stop.includes(' ') || stop.startsWith('out of reach') || nameOf(stop) === nameOf(stops[place - 1]),
  );

/** Phones enlarge these for as long as the setting goes on, until a phone number has no room in its field. */
const fieldsWithoutLimit = () =>
  app
    .fields()
    .map(({ props }) => props)
    .filter((field) => field.allowFontScaling !== false && !field.maxFontSizeMultiplier)
    .map((field) => field.accessibilityLabel);

async function visit(name: RouteName, params?: object) {
  await app.closePages();
  app.openPage(name, params);
  await app.settle();

  expect(app.complaints.splice(0)).toEqual([]);
  const content = [...app.texts(), ...app.webPages()];
  expect(content).not.toEqual([]);
  expect(hardToHear(app.stops()), 'hard to hear').toEqual([]);
  expect(fieldsWithoutLimit(), 'fields without a limit for their letters').toEqual([]);
  if (name !== 'ServerError') expect(content).not.toContain('Something went wrong');
}

const APP_STORE: RouteName[] = ['InApp', 'InAppPurchase'];
// Whoever comes to the last one is signed out and sees nothing of it, and nobody comes to Apple's on Android.
const CLOSED: RouteName[] = [...(inject('phone') === 'android' ? APP_STORE : []), 'logoutUser'];
const PAGES = ROUTE_NAMES.filter((name) => !CLOSED.includes(name));

describe.for(['guest', 'subscriber'])('for a %s', (person) => {
  beforeAll(async () => {
    server = await startSampleServer({ quiet: true });
    const device = new Device(inject('phone'), server.url);
    if (person === 'subscriber') await subscribe(device);
    app = startApp(device);
    await vi.waitFor(() => expect(app.texts()).toContain('For You'), 60_000);
  });
  afterAll(() => {
    app.end();
    return server.close();
  });

  test.for(TAB_NAMES)('tab %s', (screen) => visit('MainStack', { screen }));
  test.for(PAGES)('%s', (name) => visit(name, OPENED_WITH[name]));
});
