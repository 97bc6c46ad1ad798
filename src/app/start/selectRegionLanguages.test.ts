import { afterAll, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { analyticsTracker } = await import('@/analytics/analyticsTracker');
const { selectRegionLanguages } = await import('./selectRegionLanguages');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { getOnboardingData } = await import('@/store/selectors');
const { store } = await import('@/store/store');
afterAll(() => server.close());
await restoreAppState();

const languages = ['English', 'Kannada'].map((language) => ({
  _id: language,
  strimzo_id: language,
  language,
}));

test('retries only the region while it is unknown, then selects its languages', async () => {
  const track = vi.spyOn(analyticsTracker, 'track');
  const [start, nextStart] = [new Set<string>(), new Set<string>()];
  let region = '';
  const chosen = () => getOnboardingData(store.getState()).languages.selectedLanguages;
  server.respondWith(({ url }) => {
    if (!url.startsWith('/geo')) return { body: { languages } };
    return region ? { body: { region } } : { status: 503 };
  });
  for (const reported of [start, start, nextStart])
    expect(await selectRegionLanguages('', reported)).toBe(false);
  expect(server.requests.filter(({ url }) => url.includes('/language'))).toHaveLength(1);
  expect(chosen()).toEqual([]);

  region = 'KA';
  expect(await selectRegionLanguages('', nextStart)).toBe(true);
  expect(chosen()).toMatchObject([{ language: 'English' }, { language: 'Kannada' }]);

  // Each outcome is reported once per start.
  const outcomes = track.mock.calls.map(([name, params]) => `${name} ${params?.eventAction}`);
  expect(outcomes).toEqual([
    'location_received_status failure',
    'location_received_status failure',
    'location_received_status Success',
  ]);
});
