import { expect, test } from 'vitest';
import { preferenceBody } from './preferenceBody';

test.each([
  //               on the watchlist, hidden, beside sports
  ['movie', 'movie_pref', 'movie_pref', 'movie_pref'],
  ['short_film', 'movie_pref', 'show_pref', 'movie_pref'],
  ['documentary', 'movie_pref', 'show_pref', 'sport_pref'],
  ['featured', 'movie_pref', 'show_pref', 'sport_pref'],
  ['show', 'show_pref', 'show_pref', 'show_pref'],
  ['web-series', 'sport_pref', 'show_pref', 'sport_pref'],
  ['sport', 'sport_pref', 'show_pref', 'sport_pref'],
])('sends the ID of a %s as %s, %s and %s', (content_type, onWatchlist, hidden, besideSports) => {
  const title = { _id: 'a', id: '7', content_type };
  const body = { device_id: expect.any(String), content_type };
  expect(preferenceBody('watchlist', title)).toEqual({ ...body, [onWatchlist]: '7' });
  expect(preferenceBody('hidden', title)).toEqual({ ...body, [hidden]: '7' });
  expect(preferenceBody('withSports', title)).toEqual({ ...body, [besideSports]: '7' });
});
