import { expect, test } from 'vitest';
import {
  getAddToWatchlistEventName,
  toRecommendationEventLocation,
  getEventPageName,
} from './watchlistEvents';

const WEEK = 'Releasing this week';

test.each([
  ['For You', 'recommendationsforyou', { routeName: 'ForYou', section: 'x' }, 'recommendationsforyou'],
  ['Home', 'home', { routeName: 'HomeScreen' }, 'home'],
  [
    'a row on Home',
    'home/widget_for_you',
    { routeName: 'HomeScreen', section: 'widget_for_you' },
    'home_widget_for_you',
  ],
  [
    "a section of a title's page",
    'moviedetail/similar',
    { routeName: 'MovieDetail', section: 'similar' },
    'moviedetail_similar',
  ],
  [
    'the calendar',
    '/streaming_calendar/Releasing this week',
    { routeName: 'New', timeSection: WEEK },
    '_streaming_calendar/Releasing_this_week',
  ],
  [
    'the quick view of a title in the calendar',
    'intermediate/streaming_calendar/Releasing this week',
    { routeName: 'IntermediateScreen', section: 'calendar', timeSection: WEEK },
    'intermediate_streaming_calendar/Releasing_this_week',
  ],
  [
    'any other quick view',
    'IntermediateScreen',
    { routeName: 'IntermediateScreen', section: 'xyz' },
    'IntermediateScreen',
  ],
])('identifies %s as "%s" in watchlist events', (_place, pageName, buttonLocation, eventLocation) => {
  expect(getEventPageName(buttonLocation)).toBe(pageName);
  expect(toRecommendationEventLocation(pageName)).toBe(eventLocation);
});

test.each([
  ['web-series', 'show_addtowatchlist'],
  ['sport', 'movie_addtowatchlist'],
])('reports adding a title of type %s as %s', (content_type, name) =>
  expect(getAddToWatchlistEventName({ content_type })).toBe(name),
);

test('reports adding a title without a type as sport_addtowatchlist', () =>
  expect(getAddToWatchlistEventName({})).toBe('sport_addtowatchlist'));
