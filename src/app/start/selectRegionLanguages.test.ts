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

/** Without a region, the lookup fails. */
const respondWithRegion = (region?: string) =>
  server.respondWith(({ url }) => {
    if (!url.startsWith('/geo')) return { body: { languages } };
    return region ? { body: { region } } : { status: 503 };
  });

const getSelectedLanguages = () => getOnboardingData(store.getState()).languages.selectedLanguages;

test('fetches the languages only once while the region is unknown', async () => {
  respondWithRegion();
  for (let attempt = 0; attempt < 3; attempt++)
    expect(await selectRegionLanguages('', new Set())).toBe(false);
  expect(server.requests.filter(({ url }) => url.includes('/language'))).toHaveLength(1);
  expect(getSelectedLanguages()).toEqual([]);
});

test("selects the region's languages", async () => {
  respondWithRegion('KA');
  expect(await selectRegionLanguages('', new Set())).toBe(true);
  expect(getSelectedLanguages()).toMatchObject([{ language: 'English' }, { language: 'Kannada' }]);
});

test('reports each outcome of the region lookup once per launch', async () => {
  const track = vi.spyOn(analyticsTracker, 'track');
  const [firstLaunchOutcomes, secondLaunchOutcomes] = [new Set<string>(), new Set<string>()];
  respondWithRegion();
  for (const reportedOutcomes of [firstLaunchOutcomes, firstLaunchOutcomes, secondLaunchOutcomes])
    await selectRegionLanguages('', reportedOutcomes);
  respondWithRegion('KA');
  await selectRegionLanguages('', secondLaunchOutcomes);

  const outcomes = track.mock.calls.map(([name, params]) => `${name} ${params?.eventAction}`);
  expect(outcomes).toEqual([
    'location_received_status failure',
    'location_received_status failure',
    'location_received_status Success',
  ]);
});
