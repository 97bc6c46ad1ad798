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
import { resetLists } from './listLoading';
import { getFilterAfterPillTap, getEmptyFilter } from './filterPayload';
import { getActivePill, type PillName } from './quickPills';
import { useFilteredList } from './useFilteredList';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

const screen = vi.hoisted(() => ({ isFocused: true, focusListeners: new Set<() => void>() }));
vi.mock('@react-navigation/native', () => {
  const addListener = (_focus: string, listener: () => void) => {
    screen.focusListeners.add(listener);
    return () => screen.focusListeners.delete(listener);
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
/** Renders the page, either in front or covered by another page. */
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
    if (isFocused) screen.focusListeners.forEach((listener) => listener());
  });

const coverPage = () => renderPage(false);

const fetchRecommendations = vi.spyOn(corvidApi, 'fetchRecommendationsV3');
const createResponse = (name: string) =>
  ({
    data: {
      status: 200,
      headers: {},
      data: { result: [{ name }], currentPage: 1, nextPage: 2, lastPage: 3 },
    },
  }) as never;
/** Delays the response to the next request until the test passes it to the returned function. */
function delayNextResponse() {
  let resolveResponse = (_response: never) => {};
  fetchRecommendations.mockReturnValueOnce(new Promise((resolve) => (resolveResponse = resolve)));
  return (response: object) => act(async () => resolveResponse(response as never));
}
const getStatusAndTitles = () => [list.status, ...list.feed.data.map(({ name }) => name)];

const getRefineState = () => getOnboardingData(store.getState());
const tapPill = (tappedPill: PillName) =>
  act(async () => {
    const activePill = getActivePill(store.getState(), PAGE);
    const filter = getFilterAfterPillTap(getRefineState(), PAGE, { tappedPill, activePill });
    dispatchGlobal('APPLY_REFINE_FILTER', filter);
  });
const sort = (sortType: string, sortIndex: number) =>
  act(async () => dispatchGlobal('SORT_DATA', { pageName: PAGE, sortType, sortIndex }));

const onMessage = vi.fn();
onFlashMessage(onMessage);

beforeEach(async () => {
  fetchRecommendations.mockResolvedValue(createResponse('Kadal'));
  root = createRoot(document.createElement('div'));
  await renderPage();
  fetchRecommendations.mockClear();
  onMessage.mockClear();
});
afterEach(async () => {
  await act(async () => dispatchGlobal('APPLY_REFINE_FILTER', getEmptyFilter(getRefineState(), PAGE)));
  await sort('relevance', 0);
  await act(async () => root.unmount());
  resetLists(PAGE);
});

test('restores the unfiltered titles without a request when the user turns off a filter', async () => {
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Raat Pali']);
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  expect(fetchRecommendations).toHaveBeenCalledTimes(1);
});

test('reloads the unfiltered titles if the user changes the sort order before turning off a filter', async () => {
  await tapPill('Free');
  await sort('rating', 1);
  fetchRecommendations.mockResolvedValue(createResponse('Tin Drum Cinema'));
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Tin Drum Cinema']);
  expect(fetchRecommendations).toHaveBeenLastCalledWith(
    expect.objectContaining({ sort: 'rating', price: '' }),
  );
});

test('marks For You as up to date when its titles arrive', async () => {
  dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', true);
  await tapPill('Shows');
  expect(getSync(store.getState()).foryouSyncRequired).toBe(false);
});

test('requests further pages with the same parameters as the first', async () => {
  await tapPill('Shows');
  const firstQuery = fetchRecommendations.mock.lastCall![0];
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await act(async () => list.feed.handleLoadMore());
  expect(fetchRecommendations.mock.lastCall![0]).toEqual({ ...firstQuery, page: 2 });
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal', 'Raat Pali']);
});

test('shows the next page if a filter leaves the first one empty', async () => {
  const emptyPage = { data: { status: 200, headers: {}, data: { result: [], nextPage: 2 } } } as never;
  fetchRecommendations.mockResolvedValueOnce(emptyPage).mockResolvedValueOnce(createResponse('Raat Pali'));
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Raat Pali']);
  expect(fetchRecommendations).toHaveBeenLastCalledWith(expect.objectContaining({ page: 2 }));
});

test('adds the next page only once if the user turns a filter on and off while it loads', async () => {
  const respond = delayNextResponse();
  await act(async () => void list.feed.handleLoadMore());
  fetchRecommendations.mockResolvedValue(createResponse('Free title'));
  await tapPill('Free');
  await act(async () => list.feed.handleLoadMore());
  await tapPill('Free');
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await act(async () => list.feed.handleLoadMore());
  await respond(createResponse('Raat Pali'));
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal', 'Raat Pali']);
});

test("ignores a change to the user's taste if they undo it before returning to the page", async () => {
  await coverPage();
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]));
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', []));
  await renderPage();
  expect(list.isOutdated).toBe(false);
});

test("keeps the titles for the user's old taste until the page reloads them", async () => {
  await coverPage();
  await act(async () => dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]));
  expect(list.isOutdated).toBe(false);
  await renderPage();
  expect([list.isOutdated, ...getStatusAndTitles()]).toEqual([true, 'titles', 'Kadal']);
  expect(fetchRecommendations).not.toHaveBeenCalled();
  await act(async () => list.reload({}));
  expect(fetchRecommendations).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ genres: 'drama' }));
  expect(list.isOutdated).toBe(false);
});

test('ignores a late response to an earlier filter', async () => {
  const respond = delayNextResponse();
  await tapPill('Movies');
  expect(getStatusAndTitles()).toEqual(['loading']);
  await tapPill('Shows');
  await respond(createResponse('Too late'));
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
});

const failure = { error: {}, syserror: null };

const reloads = [
  ['sort', () => sort('rating', 1)],
  ['refresh', () => act(async () => list.feed.handleOnRefresh())],
] as const;

test.each(reloads)('keeps the titles and their order after a failed %s', async (_case, reload) => {
  fetchRecommendations.mockResolvedValue(failure);
  await reload();
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  expect(getRefineState().refine.forYou).toMatchObject({ sortIndex: 0, sortType: 'relevance' });
  expect(onMessage).toHaveBeenCalledOnce();
});

test.each(reloads)('shows no error if a %s fails while another page is in front', async (_case, reload) => {
  const respond = delayNextResponse();
  const pendingReload = reload();
  await coverPage();
  await respond(failure);
  await pendingReload;
  expect(onMessage).not.toHaveBeenCalled();
  await renderPage();
  expect(list.status).toBe('titles');
});

test('retries a failed filter when the user taps "Try Again", but not automatically', async () => {
  fetchRecommendations.mockResolvedValue(failure);
  await tapPill('Movies');
  expect(getStatusAndTitles()).toEqual(['failed']);
  expect(fetchRecommendations).toHaveBeenCalledTimes(1);
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await act(async () => list.tryAgain());
  expect(getStatusAndTitles()).toEqual(['titles', 'Raat Pali']);
  expect(contextStore.getState().recommendations.data).toHaveLength(1);
});

test('retries a failed filter when the user selects it again', async () => {
  fetchRecommendations.mockResolvedValue(failure);
  await tapPill('Free');
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await tapPill('Free');
  expect(getStatusAndTitles()).toEqual(['titles', 'Raat Pali']);
});

test.each([
  ['Movies', { filterByMovies: true }],
  ['My Subscription', { is_subscribed: true }],
] as const)('clears the "%s" filter only after a successful refresh', async (pill, filter) => {
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await tapPill(pill);
  fetchRecommendations.mockResolvedValue(failure);
  await act(async () => list.feed.handleOnRefresh());
  expect(getStatusAndTitles()).toEqual(['titles', 'Raat Pali']);
  expect(getRefineState().refine.forYou.filter).toMatchObject(filter);
  expect(onMessage).toHaveBeenCalledOnce();

  fetchRecommendations.mockResolvedValue(createResponse('Tin Drum Cinema'));
  await act(async () => list.feed.handleOnRefresh());
  expect(getStatusAndTitles()).toEqual(['titles', 'Tin Drum Cinema']);
  expect(getRefineState().refine.forYou.filter).not.toMatchObject(filter);
});

test('ignores late titles after the user returns to the previous sort order', async () => {
  const respond = delayNextResponse();
  await sort('rating', 1);
  await sort('relevance', 0);
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  fetchRecommendations.mockResolvedValue(createResponse('Raat Pali'));
  await respond(createResponse('Too late'));
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  expect(fetchRecommendations).toHaveBeenCalledTimes(1);
});

test('restores the unfiltered titles when the user turns off a filter during a refresh that fails', async () => {
  await tapPill('Free');
  await sort('rating', 1);
  const respond = delayNextResponse();
  await act(async () => void list.feed.handleOnRefresh());
  await tapPill('Free');
  expect(list.status).toBe('loading');
  await respond(failure);
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  expect(getRefineState().refine.forYou).toMatchObject({ sortType: 'relevance' });
  expect(onMessage).toHaveBeenCalledOnce();
});

test('keeps the filter when two simultaneous refreshes fail', async () => {
  await tapPill('Movies');
  fetchRecommendations.mockResolvedValue(failure);
  await act(async () => Promise.all([list.feed.handleOnRefresh(), list.feed.handleOnRefresh()]));
  expect(getRefineState().refine.forYou.filter).toMatchObject({ filterByMovies: true });
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
});

test.each([
  ['the active filter', undefined, { filterByMovies: true }],
  ['a filter chosen after the failure', 'Shows', { filterByShows: true, filterByMovies: false }],
] as const)("a refresh that fails in the background doesn't change %s", async (_case, chosenPill, filter) => {
  await tapPill('Movies');
  const respond = delayNextResponse();
  await act(async () => void list.feed.handleOnRefresh());
  await coverPage();
  await respond(failure);
  if (chosenPill) await tapPill(chosenPill);
  await renderPage();
  expect(getRefineState().refine.forYou.filter).toMatchObject(filter);
  expect(getStatusAndTitles()).toEqual(['titles', 'Kadal']);
  expect(onMessage).not.toHaveBeenCalled();
});
