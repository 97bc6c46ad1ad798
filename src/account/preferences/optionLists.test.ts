import { afterAll, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { loadOptionsPage, loadOptions } = await import('./optionLists');
const { store } = await import('@/store/store');
const { getOnboardingData } = await import('@/store/selectors');
afterAll(() => server.close());

const createPageResponse = (_id: string, nextPage = 0) => ({
  body: { onboard: [{ cast: { _id, name: _id } }], nextPage },
});
const getLoadedNames = () => getOnboardingData(store.getState()).onboardCasts.data.map(({ name }) => name);

test('ignores a late response to an earlier request for options', async () => {
  server.respondWith({ ...createPageResponse('old'), delay: 100 });
  const firstLoad = loadOptions('onboardCasts');
  await vi.waitFor(() => expect(server.requests).toHaveLength(1));
  server.respondWith(createPageResponse('new', 2));
  await loadOptions('onboardCasts');
  await firstLoad;
  expect(getLoadedNames()).toEqual(['new']);
});

test('adds a page of options only once if it loads twice', async () => {
  server.respondWith(createPageResponse('first', 2));
  await loadOptions('onboardCasts');
  server.respondWith({ ...createPageResponse('second', 3), delay: 50 });
  await Promise.all([loadOptionsPage('onboardCasts', 2), loadOptionsPage('onboardCasts', 2)]);
  expect(getLoadedNames()).toEqual(['first', 'second']);
});

test('skips an empty page of options', async () => {
  server.respondWith(createPageResponse('first', 2));
  await loadOptions('onboardCasts');
  server.respondWith(({ url }) =>
    url.includes('page=2') ? { body: { onboard: [], nextPage: 3 } } : createPageResponse('third'),
  );
  await loadOptionsPage('onboardCasts', 2);
  expect(getLoadedNames()).toEqual(['first', 'third']);
});
