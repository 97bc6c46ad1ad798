import { afterAll, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { loadMoreOptions, loadOptions } = await import('./optionLists');
const { store } = await import('@/store/store');
const { getOnboardingData } = await import('@/store/selectors');
afterAll(() => server.close());

const page = (_id: string, nextPage = 0) => ({
  body: { onboard: [{ cast: { _id, name: _id } }], nextPage },
});
const displayedNames = () => getOnboardingData(store.getState()).onboardCasts.data.map(({ name }) => name);

test('ignores a late response with actors for the previous languages', async () => {
  server.respondWith({ ...page('old'), delay: 100 });
  const firstLoad = loadOptions('onboardCasts');
  await vi.waitFor(() => expect(server.requests).toHaveLength(1));
  server.respondWith(page('new', 2));
  await loadOptions('onboardCasts');
  await firstLoad;
  expect(displayedNames()).toEqual(['new']);
});

test('adds a page only once if it loads twice', async () => {
  server.respondWith(page('first', 2));
  await loadOptions('onboardCasts');
  server.respondWith({ ...page('second', 3), delay: 50 });
  await Promise.all([loadMoreOptions('onboardCasts', 2), loadMoreOptions('onboardCasts', 2)]);
  expect(displayedNames()).toEqual(['first', 'second']);
});

test('skips an empty page', async () => {
  server.respondWith(page('first', 2));
  await loadOptions('onboardCasts');
  server.respondWith(({ url }) =>
    url.includes('page=2') ? { body: { onboard: [], nextPage: 3 } } : page('third'),
  );
  await loadMoreOptions('onboardCasts', 2);
  expect(displayedNames()).toEqual(['first', 'third']);
});
