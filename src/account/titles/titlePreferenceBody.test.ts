import { describe, expect, test } from 'vitest';
import { createTitlePreferenceBody } from './titlePreferenceBody';

describe.each([
  ['movie', 'movie_pref', 'movie_pref', 'movie_pref'],
  ['short_film', 'movie_pref', 'show_pref', 'movie_pref'],
  ['documentary', 'movie_pref', 'show_pref', 'sport_pref'],
  ['featured', 'movie_pref', 'show_pref', 'sport_pref'],
  ['show', 'show_pref', 'show_pref', 'show_pref'],
  ['web-series', 'sport_pref', 'show_pref', 'sport_pref'],
  ['sport', 'sport_pref', 'show_pref', 'sport_pref'],
])('the ID of a title of type "%s"', (content_type, watchlistField, hiddenField, sportsPageField) => {
  const title = { _id: 'a', id: '7', content_type };
  const body = { device_id: expect.any(String), content_type };

  test(`is sent as ${watchlistField} for the watchlist`, () =>
    expect(createTitlePreferenceBody('watchlist', title)).toEqual({ ...body, [watchlistField]: '7' }));

  test(`is sent as ${hiddenField} for hidden titles`, () =>
    expect(createTitlePreferenceBody('hidden', title)).toEqual({ ...body, [hiddenField]: '7' }));

  test(`is sent as ${sportsPageField} on pages with sports`, () =>
    expect(createTitlePreferenceBody('pageWithSports', title)).toEqual({ ...body, [sportsPageField]: '7' }));
});
