import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { SCREENS } from '@/constants/screens';
import { contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { StoreProvider } from '@/context-store/StoreProvider';
import { getOnboardingData, getSync } from '@/store/selectors';
import { dispatchGlobal, store } from '@/store/store';
import { onFlashMessage } from '@/utils/flashMessages';
import { resetList } from './filteredList';
import { getFilterAfterPill, getEmptyFilter } from './filterPayload';
import type { PillName } from './quickPills';
import { useFilteredList } from './useFilteredList';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

const screen = vi.hoisted(() => ({ isFocused: true, onFocus: new Set<() => void>() }));
vi.mock('@react-navigation/native', () => {
  const addListener = (_focus: string, listener: () => void) => {
    screen.onFocus.add(listener);
    return () => screen.onFocus.delete(listener);
  };
  const navigation = { isFocused: () => screen.isFocused, addListener };
  return { useIsFocused: () => screen.isFocused, useNavigation: () => navigation };
});

const PAGE = SCREENS.FOR_YOU;
let list: ReturnType<typeof useFilteredList>;
function List(_props: { isFocused: boolean }) {
  list = useFilteredList(PAGE);
  return null;
}

let root: ReturnType<typeof createRoot>;
/** Renders the page, in front or covered by another one. */
const renderPage = (isFocused = true) =>
  act(async () => {
    screen.isFocused = isFocused;
    root.render(
      <Provider store={store}>
        <StoreProvider>
          <List isFocused={isFocused} />
        </StoreProvider>
      </Provider>,
    );
    if (isFocused) screen.onFocus.forEach((listener) => listener());
  });

const request = vi.spyOn(corvidApi, 'fetchRecommendationsV3');
const answerWith = (name: string) =>
  ({
    data: {
      status: 200,
      headers: {},
      data: { result: [{ name }], currentPage: 1, nextPage: 2, lastPage: 3 },
    },
  }) as never;
const shown = () => [list.status, ...list.feed.data.map(({ name }) => name)];

const preferences = () => getOnboardingData(store.getState());
const press = (name: PillName, lit?: PillName) =>
  act(async () => dispatchGlobal('APPLY_REFINE_FILTER', getFilterAfterPill(preferences(), PAGE, name, lit)));
const sort = (sortType: string, sortIndex: number) =>
  act(async () => dispatchGlobal('SORT_DATA', { pageName: PAGE, sortType, sortIndex }));

const onMessage = vi.fn();
onFlashMessage(onMessage);

beforeEach(async () => {
  request.mockResolvedValue(answerWith('Kadal'));
  root = createRoot(document.createElement('div'));
  await renderPage();
  request.mockClear();
  onMessage.mockClear();
});
afterEach(async () => {
  await act(async () => dispatchGlobal('APPLY_REFINE_FILTER', getEmptyFilter(preferences(), PAGE)));
  await sort('relevance', 0);
  await act(async () => root.unmount());
  resetList(PAGE);
});

test('restores the unfiltered titles without a request, unless the sort has changed', async () => {
  request.mockResolvedValue(answerWith('Raat Pali'));
  await press('Free');
  expect(shown()).toEqual(['titles', 'Raat Pali']);
  await press('Free', 'Free');
  expect(shown()).toEqual(['titles', 'Kadal']);
  expect(request).toHaveBeenCalledTimes(1);

  await press('Free');
  await sort('rating', 1);
  request.mockResolvedValue(answerWith('Tin Drum Cinema'));
  await press('Free', 'Free');
  expect(shown()).toEqual(['titles', 'Tin Drum Cinema']);
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ sort: 'rating', price: '' }));
});

test('marks For You as up to date when its titles arrive', async () => {
  dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', true);
  await press('Shows');
  expect(getSync(store.getState()).foryouSyncRequired).toBe(false);
});

test('requests further pages with the same parameters as the first', async () => {
  await press('Shows');
  const first = request.mock.lastCall![0];
  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => list.feed.handleLoadMore());
  expect(request.mock.lastCall![0]).toEqual({ ...first, page: 2 });
  expect(shown()).toEqual(['titles', 'Kadal', 'Raat Pali']);
});

test('shows the next page if a filter leaves the first one empty', async () => {
  const empty = { data: { status: 200, headers: {}, data: { result: [], nextPage: 2 } } } as never;
  request.mockResolvedValueOnce(empty).mockResolvedValueOnce(answerWith('Raat Pali'));
  await press('Free');
  expect(shown()).toEqual(['titles', 'Raat Pali']);
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ page: 2 }));
});

test('adds a slow further page only once, whatever is pressed meanwhile', async () => {
  let answer = (_result: never) => {};
  request.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await act(async () => void list.feed.handleLoadMore());
  request.mockResolvedValue(answerWith('Free title'));
  await press('Free');
  await act(async () => list.feed.handleLoadMore());
  await press('Free', 'Free');
  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => list.feed.handleLoadMore());
  await act(async () => answer(answerWith('Raat Pali')));
  expect(shown()).toEqual(['titles', 'Kadal', 'Raat Pali']);
});

test('keeps titles of another taste until the page renews them', async () => {
  await renderPage(false);
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]));
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', []));
  await renderPage();
  expect(list.isOutdated).toBe(false);

  await renderPage(false);
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]));
  expect(list.isOutdated).toBe(false);
  await renderPage();
  expect([list.isOutdated, ...shown()]).toEqual([true, 'titles', 'Kadal']);
  expect(request).not.toHaveBeenCalled();
  await act(async () => list.renew({}));
  expect(request).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ genres: 'drama' }));
  expect(list.isOutdated).toBe(false);
});

test('ignores a late answer to an earlier choice', async () => {
  let answer = (_result: never) => {};
  request.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await press('Movies');
  expect(shown()).toEqual(['waiting']);
  await press('Shows', 'Movies');
  await act(async () => answer(answerWith('Too late')));
  expect(shown()).toEqual(['titles', 'Kadal']);
});

const failure = { error: {}, syserror: null };

test.each([
  ['a sort', () => sort('rating', 1)],
  ['a pull', () => act(async () => list.feed.handleOnRefresh())],
])('%s that fails keeps the titles, with an error if the page is in front', async (_what, change) => {
  request.mockResolvedValue(failure);
  await change();
  expect(shown()).toEqual(['titles', 'Kadal']);
  expect(preferences().refine.forYou).toMatchObject({ sortIndex: 0, sortType: 'relevance' });
  expect(onMessage).toHaveBeenCalledOnce();

  let answer = (_result: typeof failure) => {};
  request.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const changed = change();
  await renderPage(false);
  await act(async () => answer(failure));
  await changed;
  expect(onMessage).toHaveBeenCalledOnce();
  request.mockResolvedValue(answerWith('Kadal'));
  await renderPage();
  expect(list.status).toBe('titles');
});

test('retries a failed filter only when asked to', async () => {
  request.mockResolvedValue(failure);
  await press('Movies');
  expect(shown()).toEqual(['failed']);
  expect(request).toHaveBeenCalledTimes(1);
  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => list.tryAgain());
  expect(shown()).toEqual(['titles', 'Raat Pali']);
  expect(contextStore.getState().recommendations.data).toHaveLength(1);
});

test('retries a failed filter when the user selects it again', async () => {
  request.mockResolvedValue(failure);
  await press('Free');
  await press('Free', 'Free');
  expect(shown()).toEqual(['titles', 'Kadal']);
  request.mockResolvedValue(answerWith('Raat Pali'));
  await press('Free');
  expect(shown()).toEqual(['titles', 'Raat Pali']);
});

test.each([
  ['Movies', { filterByMovies: true }],
  ['My Subscription', { is_subscribed: true }],
] as const)('clears "%s" on refresh, but keeps it and its titles if that fails', async (pill, filter) => {
  request.mockResolvedValue(answerWith('Raat Pali'));
  await press(pill);
  request.mockResolvedValue(failure);
  await act(async () => list.feed.handleOnRefresh());
  expect(shown()).toEqual(['titles', 'Raat Pali']);
  expect(preferences().refine.forYou.filter).toMatchObject(filter);
  expect(onMessage).toHaveBeenCalledOnce();

  request.mockResolvedValue(answerWith('Tin Drum Cinema'));
  await act(async () => list.feed.handleOnRefresh());
  expect(shown()).toEqual(['titles', 'Tin Drum Cinema']);
  expect(preferences().refine.forYou.filter).not.toMatchObject(filter);
});

test('keeps the titles when the user returns to the previous sort, whatever arrives late', async () => {
  let answer = (_result: never) => {};
  request.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await sort('rating', 1);
  await sort('relevance', 0);
  expect(shown()).toEqual(['titles', 'Kadal']);
  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => answer(answerWith('Too late')));
  expect(shown()).toEqual(['titles', 'Kadal']);
  expect(request).toHaveBeenCalledTimes(1);
});

test('restores the old titles when a filter is cleared while a refresh fails', async () => {
  await press('Free');
  await sort('rating', 1);
  let answer = (_result: typeof failure) => {};
  request.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await act(async () => void list.feed.handleOnRefresh());
  await press('Free', 'Free');
  expect(list.status).toBe('waiting');
  await act(async () => answer(failure));
  expect(shown()).toEqual(['titles', 'Kadal']);
  expect(preferences().refine.forYou).toMatchObject({ sortType: 'relevance' });
  expect(onMessage).toHaveBeenCalledOnce();
});

test('keeps the filter when two refreshes at once both fail', async () => {
  await press('Movies');
  request.mockResolvedValue(failure);
  await act(async () => Promise.all([list.feed.handleOnRefresh(), list.feed.handleOnRefresh()]));
  expect(preferences().refine.forYou.filter).toMatchObject({ filterByMovies: true });
  expect(shown()).toEqual(['titles', 'Kadal']);
});

test.each([
  ['has opened a film finds the filter again', undefined, { filterByMovies: true }],
  ['has chosen another filter keeps that one', 'Shows', { filterByShows: true, filterByMovies: false }],
] as const)('a user who %s after a failed refresh', async (_what, chosen, filter) => {
  await press('Movies');
  let answer = (_result: typeof failure) => {};
  request.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await act(async () => void list.feed.handleOnRefresh());
  await renderPage(false);
  await act(async () => answer(failure));
  if (chosen) await press(chosen);
  await renderPage();
  expect(preferences().refine.forYou.filter).toMatchObject(filter);
  expect(shown()).toEqual(['titles', 'Kadal']);
  expect(onMessage).not.toHaveBeenCalled();
});
