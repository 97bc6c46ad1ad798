import { expect, test } from 'vitest';
import {
  getAddToWatchlistEventName,
  toRecommendationEventLocation,
  getEventPageName,
} from './watchlistEvents';

const WEEK = 'Releasing this week';

test.each([
  [{ routeName: 'ForYou', section: 'x' }, 'recommendationsforyou', 'recommendationsforyou'],
  [{ routeName: 'HomeScreen' }, 'home', 'home'],
  [{ routeName: 'HomeScreen', section: 'widget_for_you' }, 'home/widget_for_you', 'home_widget_for_you'],
  [{ routeName: 'MovieDetail', section: 'similar' }, 'moviedetail/similar', 'moviedetail_similar'],
  [
    { routeName: 'New', timeSection: WEEK },
    '/streaming_calendar/Releasing this week',
    '_streaming_calendar/Releasing_this_week',
  ],
  [
    { routeName: 'IntermediateScreen', section: 'calendar', timeSection: WEEK },
    'intermediate/streaming_calendar/Releasing this week',
    'intermediate_streaming_calendar/Releasing_this_week',
  ],
  [{ routeName: 'IntermediateScreen', section: 'xyz' }, 'IntermediateScreen', 'IntermediateScreen'],
])(
  'reports a button at %o as page "%s", and to the recommendation engine as "%s"',
  (buttonLocation, pageName, eventLocation) => {
    expect(getEventPageName(buttonLocation)).toBe(pageName);
    expect(toRecommendationEventLocation(pageName)).toBe(eventLocation);
  },
);

test.each([
  ['web-series', 'show_addtowatchlist'],
  ['sport', 'movie_addtowatchlist'],
])('reports adding a title of type %s as %s', (content_type, name) =>
  expect(getAddToWatchlistEventName({ content_type })).toBe(name),
);

test('reports adding a title without a type as a sport', () =>
  expect(getAddToWatchlistEventName({})).toBe('sport_addtowatchlist'));
