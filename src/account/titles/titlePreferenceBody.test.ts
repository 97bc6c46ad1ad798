import { expect, test } from 'vitest';
import { createTitlePreferenceBody } from './titlePreferenceBody';

test.each([
  ['movie', 'movie_pref', 'movie_pref', 'movie_pref'],
  ['short_film', 'movie_pref', 'show_pref', 'movie_pref'],
  ['documentary', 'movie_pref', 'show_pref', 'sport_pref'],
  ['featured', 'movie_pref', 'show_pref', 'sport_pref'],
  ['show', 'show_pref', 'show_pref', 'show_pref'],
  ['web-series', 'sport_pref', 'show_pref', 'sport_pref'],
  ['sport', 'sport_pref', 'show_pref', 'sport_pref'],
])(
  'sends the ID of a %s as %s for the watchlist, %s for hidden titles, and %s on pages with sports',
  (content_type, watchlistField, hiddenField, withSportsField) => {
    const title = { _id: 'a', id: '7', content_type };
    const body = { device_id: expect.any(String), content_type };
    expect(createTitlePreferenceBody('watchlist', title)).toEqual({ ...body, [watchlistField]: '7' });
    expect(createTitlePreferenceBody('hidden', title)).toEqual({ ...body, [hiddenField]: '7' });
    expect(createTitlePreferenceBody('pageWithSports', title)).toEqual({ ...body, [withSportsField]: '7' });
  },
);
