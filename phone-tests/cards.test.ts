import { afterAll, beforeAll, expect, inject, test } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { startApp, waitFor, type App } from './app';
import { Device } from './native/device';

const findTitle = (name: string) => titles.find((title) => title.name === name)!;
const film = findTitle('Rayalaseema Rocket');
/** Release dates of sample titles are relative to today, so their year changes. */
const getReleaseYear = (name: string) => findTitle(name).release_year;

let server: Awaited<ReturnType<typeof startSampleServer>>;
let device: Device;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
  device = new Device(inject('platform'), server.url);
  app = startApp(device);
  await app.waitForText('For You');
});
afterAll(() => {
  app.end();
  return server.close();
});

test.for<[layout: string, page: string, params: object, stops: string[]]>([
  [
    'a row',
    'MainStack',
    { screen: 'HomeScreen' },
    [
      'button The Monsoon Ledger, web-series, Lionsgate Play, +2, 8.9',
      'button Nine Lanterns, movie, Northlight, 6.6',
    ],
  ],
  [
    'a feed',
    'MainStack',
    { screen: 'ForYou' },
    [
      `button The Monsoon Ledger, 8.9, web-series · Crime · Drama, Lionsgate Play, · Tarang, +1, English, ${getReleaseYear('The Monsoon Ledger')}`,
      'button Add to watchlist',
      'button Like',
      'button Dislike',
      'button Trailer',
      'button Subscribe to watch',
      'button More options',
      'button Why is this recommended?',
      `button Nine Lanterns, 6.6, movie · Mystery · Thriller, Northlight, English, ${getReleaseYear('Nine Lanterns')}`,
    ],
  ],
  [
    'a grid',
    'SimilarMovies',
    { pageName: 'SimilarMovies', contentType: 'movie', strimzo_id: film.strimzo_id },
    [
      'button Maa Balwant, movie, Chalchitra Plus, 5.8',
      'button Add to watchlist',
      'button Bijli Rani, movie, YouTube, 7.6, FREE',
      'button Add to watchlist',
    ],
  ],
])("screen readers read a title's name and details as one element in %s", async ([, page, params, stops]) => {
  await app.returnToFirstPage();
  app.openPage(page, params);
  await waitFor(() => expect(app.getFocusStops().join('\n')).toContain(stops.join('\n')));
});

test('announces a like on the swipe deck', async () => {
  await app.returnToFirstPage();
  app.openPage('OnBoardingScreen');
  await waitFor(() => expect(app.getFocusStops()).toContain('button Like'));
  await app.settle();
  const countAnnouncements = () =>
    device.calls.filter((call) => call.endsWith('.announceForAccessibility')).length;
  const previousCount = countAnnouncements();
  app.tap('Like');
  await waitFor(() => expect(countAnnouncements()).toBe(previousCount + 1));
});

test("a double tap on a card doesn't press anything on the page that it opens", async () => {
  await app.returnToFirstPage();
  app.openPage('MainStack', { screen: 'ForYou' });
  await app.settle();
  // On a busy machine, the card may not be there yet.
  await waitFor(() => app.tap('Nine Lanterns', { pageX: 100, timestamp: 1000 }));
  await waitFor(() => expect(app.getOpenPageNames().at(-1)).toBe('MovieDetail'));
  await app.waitForText('Dislike');
  app.tap('Dislike', { pageX: 100, timestamp: 1200 });
  await app.settle();
  expect(app.getTexts()).not.toContain('Disliked');
  app.tap('Dislike', { pageX: 100, timestamp: 2000 });
  await app.waitForText('Disliked');
});
