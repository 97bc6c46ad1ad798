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

test("selects the region's languages as soon as the region is known", async () => {
  const track = vi.spyOn(analyticsTracker, 'track');
  const [firstLaunchOutcomes, secondLaunchOutcomes] = [new Set<string>(), new Set<string>()];
  let region = '';
  const getSelectedLanguages = () => getOnboardingData(store.getState()).languages.selectedLanguages;
  server.respondWith(({ url }) => {
    if (!url.startsWith('/geo')) return { body: { languages } };
    return region ? { body: { region } } : { status: 503 };
  });
  for (const reportedOutcomes of [firstLaunchOutcomes, firstLaunchOutcomes, secondLaunchOutcomes])
    expect(await selectRegionLanguages('', reportedOutcomes)).toBe(false);
  expect(server.requests.filter(({ url }) => url.includes('/language'))).toHaveLength(1);
  expect(getSelectedLanguages()).toEqual([]);

  region = 'KA';
  expect(await selectRegionLanguages('', secondLaunchOutcomes)).toBe(true);
  expect(getSelectedLanguages()).toMatchObject([{ language: 'English' }, { language: 'Kannada' }]);

  // Each outcome is reported once per launch.
  const outcomes = track.mock.calls.map(([name, params]) => `${name} ${params?.eventAction}`);
  expect(outcomes).toEqual([
    'location_received_status failure',
    'location_received_status failure',
    'location_received_status Success',
  ]);
});
