import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, test, vi } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { trackFeedTitleClick, trackSportsClick } from './feedEvents';
import { useFeedActions, type FeedActions } from './useFeedActions';

const navigate = vi.hoisted(() => vi.fn());
vi.mock('@/utils/appNavigation', () => ({
  useAppNavigation: () => ({ navigate, push: navigate, isFocused: () => !navigate.mock.calls.length }),
}));
vi.mock('@react-navigation/native', () => ({
  useRoute: () => ({ name: 'Providers' }),
  useNavigation: () => ({}),
  useFocusEffect: () => {},
}));
vi.mock('./feedEvents', { spy: true });

const onLike = vi.fn();
const onDislike = vi.fn();
const firstReactionPrompt = { show: vi.fn(), cancel: vi.fn() };
let actions: FeedActions;

function Feed({ isFirstReaction = false }) {
  actions = useFeedActions({
    pageName: 'Providers',
    isFirstReaction,
    onLike,
    onDislike,
    firstReactionPrompt,
    onReaction: () => {},
    toggleReasonPopup: () => {},
  });
  return null;
}

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
const root = createRoot(document.createElement('div'));
const renderFeed = (props?: { isFirstReaction: boolean }) => act(() => root.render(<Feed {...props} />));
beforeEach(() => {
  vi.clearAllMocks();
  renderFeed();
});

const watchOption = {
  provider: { id: 'p1', _id: 'p0', name: 'YouTube' },
  subscription_type: 'free',
};
const film: TitleRecord = {
  _id: 't1',
  name: 'Kadal',
  content_type: 'short_film',
  seo_url: 'kadal/s1',
  where_to_watch: [watchOption],
  videos_trailers: [{}],
};

test.each<[string, keyof FeedActions, TitleRecord, object]>([
  [
    'its card',
    'openFromCard',
    film,
    {
      id: 't1',
      seoKey: 'kadal/s1',
      contentType: 'short_film',
      name: 'Kadal',
      source: 'Providers',
      sourceWidget: 'PostOnboarding-ForYou',
      providerName: watchOption,
      providerId: 'p1',
      item: film,
      showOnlyMovieButton: true,
      showMovieAndTrailerButton: true,
    },
  ],
  [
    'its poster',
    'openFromPoster',
    film,
    {
      id: 't1',
      seoKey: 'kadal/s1',
      contentType: 'short_film',
      name: 'Kadal',
      source: 'Providers',
      sourceWidget: '',
      pageName: 'Providers',
      providerName: watchOption,
      providerId: 'p1',
      item: film,
      showMovieAndTrailerButton: true,
    },
  ],
  [
    'a card without details',
    'openFromCard',
    {},
    {
      id: undefined,
      seoKey: '',
      contentType: 'movie',
      name: '',
      source: 'Providers',
      sourceWidget: 'PostOnboarding-ForYou',
      providerName: null,
      providerId: null,
      item: {},
      showOnlyMovieButton: false,
      showMovieAndTrailerButton: false,
    },
  ],
])('opens a title only once after a double tap on %s', (_case, action, title, params) => {
  actions[action](title, 4);
  // The second of two quick taps.
  actions[action](title, 4);
  expect(navigate.mock.calls).toEqual([['MovieDetail', params]]);
  expect(trackFeedTitleClick).toHaveBeenCalledOnce();
  expect(trackSportsClick).not.toHaveBeenCalled();
});

test.each<[string, string, TitleRecord]>([
  ['SportsDetail', 'a tournament', {}],
  ['MatchDetailScreen', 'a match with a tournament ID', { tournament: { _id: 'cup' } }],
  ['MatchDetailScreen', 'a match with a tournament name', { tournament_name: 'Cup' }],
])('opens %s for %s', (page, _case, details) => {
  const item = { strimzo_id: 's1', content_type: 'sport', ...details };
  actions.openFromPoster(item, 0);
  expect(navigate.mock.calls).toEqual([[page, { strimzo_id: 's1', item }]]);
  expect(trackSportsClick).toHaveBeenCalledOnce();
});

test("keeps the prompt about the user's first reaction open when they unlike a title", () => {
  actions.like({ ...film, liked: true }, 0);
  expect(onLike).toHaveBeenCalledOnce();
  expect(firstReactionPrompt.cancel).not.toHaveBeenCalled();
});

const getWatchlistLength = () => contextStore.getState().watchlist.data.length;

test('removes a disliked title from the watchlist', () => {
  dispatchBoth('ADD_TO_WATCHLIST', film);
  actions.dislike(film, 2);
  expect(onDislike).toHaveBeenCalledExactlyOnceWith(film);
  expect(getWatchlistLength()).toBe(0);
});

test("shows a prompt before it applies the user's first dislike", () => {
  dispatchBoth('ADD_TO_WATCHLIST', film);
  renderFeed({ isFirstReaction: true });
  actions.dislike(film, 2);
  expect(firstReactionPrompt.show).toHaveBeenCalledWith({ title: film, index: 2, isDislike: true });
  expect(onDislike).not.toHaveBeenCalled();
  expect(getWatchlistLength()).toBe(1);
});
