import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { beforeEach, expect, test, vi } from 'vitest';
import { corvidApi } from '@/api/corvidApi';
import { narrow } from '@/components/filter/filteredList';
import { filterAfterPill } from '@/components/filter/filterPayload';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { StoreProvider } from '@/context-store/StoreProvider';
import { getOnboardingData, getSync } from '@/store/selectors';
import { store } from '@/store/store';
import { useForYouFeed } from './useForYouFeed';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

let feed: ReturnType<typeof useForYouFeed>;
function Feed() {
  feed = useForYouFeed();
  return null;
}

const request = vi.spyOn(corvidApi, 'fetchRecommendationsV3');
const answerWith = (name: string) =>
  ({
    data: {
      status: 200,
      headers: {},
      data: { result: [{ name }], currentPage: 1, nextPage: 2, lastPage: 3 },
    },
  }) as never;
const shownNames = () => feed.data.map(({ name }) => name);

beforeEach(async () => {
  request.mockResolvedValue(answerWith('Kadal'));
  await act(async () =>
    createRoot(document.createElement('div')).render(
      <Provider store={store}>
        <StoreProvider>
          <Feed />
        </StoreProvider>
      </Provider>,
    ),
  );
});

test('a preference that changes while the feed loads asks for another feed', async () => {
  const isDue = () => getSync(store.getState()).foryouSyncRequired;
  await act(async () => {
    const loaded = feed.load();
    expect(isDue()).toBe(false);
    dispatchBoth('UPDATE_SELECTED_GENRES', []);
    await loaded;
  });
  expect(isDue()).toBe(true);
});

test('a changed preference renews the filtered feed, and the plain one once the filter is gone', async () => {
  const pill = (wasOn: boolean) =>
    narrow(filterAfterPill(getOnboardingData(store.getState()), 'ForYou', 'Free', wasOn), {
      needsList: true,
    });
  await act(async () => feed.load());
  await act(async () => void pill(false));

  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => {
    dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'drama' }]);
    await feed.load();
  });
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ price: 'free', genres: 'drama' }));
  expect(shownNames()).toEqual(['Raat Pali']);
  await act(async () => feed.handleLoadMore());
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ price: 'free', page: 2 }));

  request.mockResolvedValue(answerWith('Tin Drum Cinema'));
  await act(async () => void pill(true));
  expect(shownNames()).toEqual(['Tin Drum Cinema']);
});

test('"My Providers" holds for further pages, and when a list of services appears meanwhile', async () => {
  await act(async () => {
    dispatchBoth('UPDATE_SELECTED_PROVIDERS', [{ _id: 'z', provider: 'ZEE5' }]);
    narrow(filterAfterPill(getOnboardingData(store.getState()), 'ForYou', 'My Providers', false));
    actionDispatch('INITIATE_FETCH_RECOMMENDATIONS');
  });
  expect(shownNames()).toEqual(['Kadal']);

  request.mockResolvedValue(answerWith('Raat Pali'));
  await act(async () => feed.handleLoadMore());
  expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ page: 2, providersRefine: 'z' }));
  expect(shownNames()).toEqual(['Kadal', 'Raat Pali']);
});
