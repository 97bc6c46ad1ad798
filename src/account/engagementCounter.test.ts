import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import * as appsFlyer from '@/platform/analytics/appsFlyer';
import * as firebase from '@/platform/analytics/firebaseAnalytics';

vi.mock('@/platform/analytics/appsFlyer', { spy: true });
vi.mock('@/platform/analytics/firebaseAnalytics', { spy: true });
const server = await startTestServer();
const { EngagementCounter } = await import('./engagementCounter');
afterAll(server.close);
beforeEach(() => {
  vi.clearAllMocks();
  server.requests.length = 0;
});

const isUpdate = ({ url }: { url: string }) => url.endsWith('/v2.1/web/analytics/events/update');
const getRequestBodies = () => server.requests.map(({ text }) => JSON.parse(text));
const respondWithUpdatedCount = (count: unknown) =>
  server.respondWith((request) => ({
    body: { engagement_events_counts: isUpdate(request) ? count : 8 },
  }));
const getLoggedEvents = (spy: typeof firebase.logEvent | typeof appsFlyer.logEvent) =>
  vi.mocked(spy).mock.calls.map(([event]) => event);

test.each([
  [1, 'no event'],
  [2, 'review_click_more_than_1'],
  [3, 'no event'],
  [4, 'review_click_more_than_3'],
  [6, 'review_click_more_than_5'],
  [7, 'no event'],
])('a count of %j logs %s', async (count, eventName) => {
  respondWithUpdatedCount(count);
  await EngagementCounter('review', 's1');
  const expectedEvents = eventName === 'no event' ? [] : [eventName];
  expect(getLoggedEvents(firebase.logEvent)).toEqual(expectedEvents);
  expect(getLoggedEvents(appsFlyer.logEvent)).toEqual(expectedEvents);
});

test("doesn't log a milestone if the server sends the count as a string", async () => {
  respondWithUpdatedCount('2');
  await EngagementCounter('review', 's1');
  expect(getLoggedEvents(firebase.logEvent)).toEqual([]);
  expect(getLoggedEvents(appsFlyer.logEvent)).toEqual([]);
});

test("increments the server's count", async () => {
  server.respondWith({ body: { engagement_events_counts: 0 } });
  await EngagementCounter('title', 's1');
  const commonFields = { event_type: 'userflow_engagement_events', content_type: 'title', strimZo_id: 's1' };
  expect(getRequestBodies()).toEqual([commonFields, { ...commonFields, engagement_events_counts: '1' }]);
});

test('sends the client ID when fetching the count, but not when updating it', async () => {
  server.respondWith({ body: { engagement_events_counts: 0 } });
  await EngagementCounter('title', 's1');
  const [firstHeaders, secondHeaders] = server.requests.map(({ headers }) => headers);
  expect(firstHeaders).toMatchObject({ client_id: '', device_id: expect.any(String) });
  expect(secondHeaders).toMatchObject({ device_id: firstHeaders.device_id });
  expect(secondHeaders).not.toHaveProperty('client_id');
});

test.each([
  ['has no body', { body: '' }],
  ['has no number', { body: { engagement_events_counts: null } }],
  ['is a server error', { status: 500 }],
  ['never arrives', { drop: true }],
])("doesn't update the count if the first response %s", async (_case, response) => {
  server.respondWith(response);
  await EngagementCounter('article');
  expect(getRequestBodies()).toEqual([{ event_type: 'userflow_engagement_events', content_type: 'article' }]);
});
