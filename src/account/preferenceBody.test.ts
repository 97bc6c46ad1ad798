import { expect, test } from 'vitest';
import { preferenceBody } from './preferenceBody';

test.each([
  //               on the watchlist, hidden
  ['movie', 'movie_pref', 'movie_pref'],
  ['short_film', 'movie_pref', 'show_pref'],
  ['documentary', 'movie_pref', 'show_pref'],
  ['featured', 'movie_pref', 'show_pref'],
  ['show', 'show_pref', 'show_pref'],
  ['web-series', 'sport_pref', 'show_pref'],
  ['sport', 'sport_pref', 'show_pref'],
])('a %s goes by %s and %s', (content_type, onWatchlist, hidden) => {
  const title = { _id: 'a', id: '7', content_type };
  const body = { device_id: expect.any(String), content_type };
  expect(preferenceBody('watchlist', title)).toEqual({ ...body, [onWatchlist]: '7' });
  expect(preferenceBody('hidden', title)).toEqual({ ...body, [hidden]: '7' });
});
