import { beforeEach, expect, test, vi } from 'vitest';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import type { TitleRecord } from '@/constants/records';
import { reportWatchOptionClick } from './watchOptionEvents';

const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();
const screenView = vi.spyOn(analyticsTracker, 'screenView').mockResolvedValue();
const logREAnalytics = vi.spyOn(corvidApi, 'logREAnalytics').mockResolvedValue({} as ApiResult<unknown>);
beforeEach(() => vi.clearAllMocks());

const watchOption = { provider: { name: 'Tarang', status: true }, subscription_type: 'rent', price: '₹49' };
const film: TitleRecord = {
  ...{ _id: 'a1', strimzo_id: 's1', name: 'Kadal', content_type: 'movie', match_score: 87.5 },
  primary_language: { name: 'Tamil' },
  genres: [{ name: 'Drama' }],
  where_to_watch: [watchOption],
};
const location = { routeName: 'MovieDetail', source: 'MovieDetail', index: 0 };

const getTrackedEvents = () =>
  track.mock.calls.map(([name, { eventAction } = {}]) => `${name} ${eventAction}`);
const getRecommendationEvents = () => logREAnalytics.mock.calls.map(([{ event }]) => event);

test.each([
  [
    'ForYou',
    'the tap on a service, a successful recommendation and a dialog view',
    1,
    ['movie_watchnow_cta /movie/Kadal/Tarang', 'movie_watchnow Tarang/₹49/'],
  ],
  [
    'Recommended For You',
    'the tap on a service and a successful recommendation',
    0,
    ['movie_watchnow_cta /movie/Kadal/Tarang', 'movie_watchnow Tarang/₹49/'],
  ],
  ['Home', 'only the tap on a service', 0, ['movie_watchnow Tarang/₹49/']],
])('for a title opened from %s, reports %s', (redirectFromScreen, _case, screenViewCount, expectedEvents) => {
  reportWatchOptionClick(film, watchOption, { ...location, redirectFromScreen });
  expect(getTrackedEvents()).toEqual(expectedEvents);
  expect(getRecommendationEvents()).toEqual(expectedEvents.map((name) => name.split(' ')[0]));
  expect(screenView).toHaveBeenCalledTimes(screenViewCount);
});

test('reports a series as a show, with its details and the position of the service', () => {
  reportWatchOptionClick({ ...film, content_type: 'web-series' }, watchOption, { ...location, index: 2 });
  expect(getTrackedEvents()).toEqual(['show_watchnow Tarang/₹49/2']);
  expect(track.mock.lastCall![1]).toMatchObject({ eventLabel: 'Kadal/Tamil/Drama/s1', eventValue: '88' });
});
