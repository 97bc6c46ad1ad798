import { afterAll, beforeAll, describe, expect, inject, test } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { PAGE_ROUTE_NAMES, TAB_NAMES, type RouteName } from '../src/constants/routeNames';
import { startApp, type App } from './app';
import { Device } from './native/device';
import { PAGE_PARAMS } from './pageParams';
import { signInAsSubscriber } from './signIn';

let server: Awaited<ReturnType<typeof startSampleServer>>;
let app: App;

const getStopName = (stop = '') => stop.slice(stop.indexOf(' ') + 1);

/** Returns the screen reader stops that have no name, repeat the previous name, or are out of reach. */
const findUnclearStops = (stops: string[]) =>
  stops.filter(
    (stop, index) =>
      !stop.includes(' ') ||
      stop.startsWith('out of reach') ||
      getStopName(stop) === getStopName(stops[index - 1]),
  );

/** Without a limit, a phone number in a large font wouldn't fit into its field. */
const findTextFieldsWithoutFontLimit = () =>
  app
    .getTextFields()
    .map(({ props }) => props)
    .filter((field) => field.allowFontScaling !== false && !field.maxFontSizeMultiplier)
    .map((field) => field.accessibilityLabel);

async function checkPage(name: RouteName, params?: object) {
  await app.returnToFirstPage();
  app.openPage(name, params);
  await app.settle();

  expect(app.problems.splice(0)).toEqual([]);
  const content = [...app.getTexts(), ...app.getWebPageSources()];
  expect(content).not.toEqual([]);
  expect(findUnclearStops(app.getFocusStops()), 'unclear screen reader stops').toEqual([]);
  expect(findTextFieldsWithoutFontLimit(), 'text fields without a maximum font size').toEqual([]);
  if (name !== 'ServerError') expect(content).not.toContain('Something went wrong');
}

const APP_STORE_PAGES: RouteName[] = ['InApp', 'InAppPurchase'];
// `logoutUser` is an empty page, and Android doesn't use the App Store's pages.
const UNTESTED_PAGES: RouteName[] = [
  ...(inject('platform') === 'android' ? APP_STORE_PAGES : []),
  'logoutUser',
];
const PAGES = PAGE_ROUTE_NAMES.filter((name) => !UNTESTED_PAGES.includes(name));

describe.for(['guest', 'subscriber'])('for a %s', (user) => {
  beforeAll(async () => {
    server = await startSampleServer({ quiet: true });
    const device = new Device(inject('platform'), server.url);
    if (user === 'subscriber') await signInAsSubscriber(device);
    app = startApp(device);
    await app.waitForText('For You');
  });
  afterAll(() => {
    app.end();
    return server.close();
  });

  test.for(TAB_NAMES)('the %s tab opens without errors, and is accessible', (screen) =>
    checkPage('MainStack', { screen }),
  );
  test.for(PAGES)('%s opens without errors, and is accessible', (name) => checkPage(name, PAGE_PARAMS[name]));
});
