import { afterAll, beforeAll, describe, expect, inject, test, vi } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '../src/constants/routeNames';
import { startApp, type App } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';
import { subscribe } from './signIn';

let server: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

const nameOf = (stop = '') => stop.slice(stop.indexOf(' ') + 1);

/** Returns the stops that have no name, repeat the previous one, or are out of reach. */
const findUnclearStops = (stops: string[]) =>
  stops.filter(
    (stop, place) =>
      !stop.includes(' ') || stop.startsWith('out of reach') || nameOf(stop) === nameOf(stops[place - 1]),
  );

/** Returns the fields whose text grows with the phone's font size without limit, until a phone number doesn't fit. */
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
  expect(findUnclearStops(app.stops()), 'hard to hear').toEqual([]);
  expect(fieldsWithoutLimit(), 'fields without a limit for their letters').toEqual([]);
  if (name !== 'ServerError') expect(content).not.toContain('Something went wrong');
}

const APP_STORE: RouteName[] = ['InApp', 'InAppPurchase'];
// `logoutUser` is an empty page, and the App Store's pages aren't used on Android.
const UNUSED_PAGES: RouteName[] = [...(inject('phone') === 'android' ? APP_STORE : []), 'logoutUser'];
const PAGES = ROUTE_NAMES.filter((name) => !UNUSED_PAGES.includes(name));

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
  test.for(PAGES)('%s', (name) => visit(name, PAGE_PARAMS[name]));
});
