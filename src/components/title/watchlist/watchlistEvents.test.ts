import { expect, test } from 'vitest';
import {
  getAddToWatchlistEventName,
  toRecommendationEventLocation,
  getEventPageName,
} from './watchlistEvents';

const WEEK = 'Releasing this week';

test.each([
  ['For You', { routeName: 'ForYou', section: 'x' }, 'recommendationsforyou', 'recommendationsforyou'],
  ['Home', { routeName: 'HomeScreen' }, 'home', 'home'],
  [
    'a row on Home',
    { routeName: 'HomeScreen', section: 'widget_for_you' },
    'home/widget_for_you',
    'home_widget_for_you',
  ],
  [
    "a section of a title's page",
    { routeName: 'MovieDetail', section: 'similar' },
    'moviedetail/similar',
    'moviedetail_similar',
  ],
  [
    'the calendar',
    { routeName: 'New', timeSection: WEEK },
    '/streaming_calendar/Releasing this week',
    '_streaming_calendar/Releasing_this_week',
  ],
  [
    'the quick view of a title in the calendar',
    { routeName: 'IntermediateScreen', section: 'calendar', timeSection: WEEK },
    'intermediate/streaming_calendar/Releasing this week',
    'intermediate_streaming_calendar/Releasing_this_week',
  ],
  [
    'any other quick view',
    { routeName: 'IntermediateScreen', section: 'xyz' },
    'IntermediateScreen',
    'IntermediateScreen',
  ],
])('identifies %s in watchlist events', (_place, buttonLocation, pageName, eventLocation) => {
  expect(getEventPageName(buttonLocation)).toBe(pageName);
  expect(toRecommendationEventLocation(pageName)).toBe(eventLocation);
});

test.each([
  ['web-series', 'show_addtowatchlist'],
  ['sport', 'movie_addtowatchlist'],
])('reports adding a title of type %s as %s', (content_type, name) =>
  expect(getAddToWatchlistEventName({ content_type })).toBe(name),
);

test('reports adding a title without a type as a sport', () =>
  expect(getAddToWatchlistEventName({})).toBe('sport_addtowatchlist'));
