import { afterAll, beforeAll, expect, inject, test, vi } from 'vitest';
import { startSampleServer } from '../sample-server/server.mjs';
import { titles } from '../sample-server/catalogue/titles.mjs';
import { startApp, type App } from './app';
import { Device } from './native/device';

const titleNamed = (name: string) => titles.find((title) => title.name === name)!;
const film = titleNamed('Rayalaseema Rocket');
/** Sample titles always have the same age, so their release year changes. */
const yearOf = (name: string) => titleNamed(name).release_year;

let server: Awaited<ReturnType<typeof startSampleServer>>;
let device: Device;
let app: App;

beforeAll(async () => {
  server = await startSampleServer({ quiet: true });
  device = new Device(inject('phone'), server.url);
  app = startApp(device);
  await vi.waitFor(() => expect(app.texts()).toContain('For You'), 60_000);
});
afterAll(() => {
  app.end();
  return server.close();
});

test.for<[place: string, page: string, params: object, stops: string[]]>([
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
      `button The Monsoon Ledger, 8.9, web-series · Crime · Drama, Lionsgate Play, · Tarang, +1, English, ${yearOf('The Monsoon Ledger')}`,
      'button Add to watchlist',
      'button Like',
      'button Dislike',
      'button Trailer',
      'button Subscribe to watch',
      'button More options',
      'button Why is this recommended?',
      `button Nine Lanterns, 6.6, movie · Mystery · Thriller, Northlight, English, ${yearOf('Nine Lanterns')}`,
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
])(
  'in %s, screen readers stop once at a title, and then at each of its buttons',
  async ([, page, params, stops]) => {
    await app.closePages();
    app.openPage(page, params);
    await vi.waitFor(() => expect(app.stops().join('\n')).toContain(stops.join('\n')), 60_000);
  },
);

test('announces ratings on the swipe deck', async () => {
  await app.closePages();
  app.openPage('OnBoardingScreen');
  await vi.waitFor(() => expect(app.stops()).toContain('button Like'), 60_000);
  await app.settle();
  const announcements = () => device.calls.filter((call) => call.endsWith('.announceForAccessibility'));
  const before = announcements().length;
  app.tap('Like');
  await vi.waitFor(() => expect(announcements()).toHaveLength(before + 1), 60_000);
});

test('ignores a quick second tap on a card after its page has opened', async () => {
  await app.closePages();
  app.openPage('MainStack', { screen: 'ForYou' });
  await app.settle();
  // On a busy machine, the card may not be there yet.
  await vi.waitFor(() => app.tap('Nine Lanterns', { pageX: 100, timestamp: 1000 }), 60_000);
  await vi.waitFor(() => expect(app.openPages().at(-1)).toBe('MovieDetail'), 60_000);
  await vi.waitFor(() => expect(app.texts()).toContain('Dislike'), 60_000);
  app.tap('Dislike', { pageX: 100, timestamp: 1200 });
  await app.settle();
  expect(app.texts()).not.toContain('Disliked');
  app.tap('Dislike', { pageX: 100, timestamp: 2000 });
  await vi.waitFor(() => expect(app.texts()).toContain('Disliked'), 60_000);
});
