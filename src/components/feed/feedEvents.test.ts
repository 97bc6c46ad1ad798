import { beforeEach, expect, test, vi } from 'vitest';
import { countTitleClick } from '@/account/engagementCounter';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { storage } from '@/platform/storage';
import { reportBackKeyExit, trackFeedTitleClick } from './feedEvents';

vi.mock('@/account/engagementCounter', () => ({ countTitleClick: vi.fn() }));
const track = vi.spyOn(analyticsTracker, 'track').mockReturnValue();
const logREAnalytics = vi.spyOn(corvidApi, 'logREAnalytics').mockResolvedValue({} as ApiResult<unknown>);
beforeEach(() => vi.clearAllMocks());

const film: TitleRecord = {
  _id: 'a1',
  strimzo_id: 's1',
  name: 'Kadal',
  content_type: 'short_film',
  release_year: 2021,
  primary_language: { name: 'Tamil' },
  genres: [{ name: 'Drama' }, { name: 'Crime' }],
  where_to_watch: [
    { provider: { name: 'Tarang', status: true }, subscription_type: 'subscription' },
    { provider: { name: 'Lumora', status: true }, subscription_type: 'free' },
  ],
};

const getTrackedEvents = () =>
  track.mock.calls.map(([name, { eventAction, eventLabel, eventValue } = {}]) =>
    [name, eventAction, eventLabel, eventValue].join(' | '),
  );

test('reports a tap on a For You title with its position in the feed', async () => {
  await storage.set('selectedpage', '2');
  await storage.set('pageValue', 'Movies');
  trackFeedTitleClick(film, 3, { pageName: 'ForYou', routeName: 'ForYou', currentPage: 4 });
  await vi.waitFor(() => expect(logREAnalytics).toHaveBeenCalledTimes(2));
  expect(getTrackedEvents()).toEqual([
    'user_exit_foryou_page | success | /6 | Movies/4',
    'title_click | /for_you | /Kadal/Tamil/2021/a1 | ',
    'show_click | /short_film/Kadal/Tarang,Lumora | /Tamil/Drama,Crime/paid | ',
  ]);
  const [[exit], [click]] = logREAnalytics.mock.calls;
  expect(exit).toMatchObject({
    event: 'user_exit_foryou_page',
    details: { exit_status: 'success', num_pages: 6, position: 4, formatted_id: 'Tamil_a1' },
  });
  expect(click).toMatchObject({ event: 'show_click', details: { title_id: 'a1', event_location: 'foryou' } });
  expect(countTitleClick).toHaveBeenCalledExactlyOnceWith(film);
  expect(contextStore.getState().selectedCardInForYou).toBe(4);
});

test('reports the position of the last tapped card when the user leaves a list with the back key', async () => {
  await storage.set('selectedpage', '2');
  await storage.set('pageValue', 'Movies');
  actionDispatch('SELECTED_CARD', 4);

  await reportBackKeyExit({ pageName: 'ForYou', routeName: 'ForYou', currentPage: 4 });
  expect(getTrackedEvents().at(-1)).toBe('user_exit_foryou_page | failure | /6 | /Movies');
  expect(logREAnalytics.mock.lastCall![0].details).toMatchObject({ exit_status: 'failure', position: 4 });
});

test('reports a tap on a watchlist title to analytics, but not to the recommendation engine', async () => {
  trackFeedTitleClick(film, 0, { pageName: 'WatchList', routeName: 'UserProfile' });
  await vi.waitFor(() =>
    expect(getTrackedEvents()).toEqual([
      'show_click | /short_film/Kadal/Tarang,Lumora | /Tamil/Drama,Crime/paid | ',
      'title_click | /watchlist | /Kadal/Tamil/2021/a1 | ',
    ]),
  );
  expect(countTitleClick).not.toHaveBeenCalled();
  expect(logREAnalytics).not.toHaveBeenCalled();
});
