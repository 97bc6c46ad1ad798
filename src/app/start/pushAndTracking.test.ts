import { expect, test, vi } from 'vitest';
import { isTrackingAllowed } from '@/platform/analytics/whenTrackingAllowed';
import type { TrackingStatus } from '@/platform/analytics/trackingConsent';
import { setupPushAndTracking } from './pushAndTracking';

const consent = vi.hoisted(() => ({ status: vi.fn(), request: vi.fn() }));
vi.mock('@/platform/analytics/trackingConsent', () => consent);

test.each<[TrackingStatus, isAllowed: boolean]>([
  ['authorized', true],
  ['denied', false],
  ['not-determined', false],
])('after the choice "%s" in the tracking prompt, tracking is allowed: %s', async (choice, isAllowed) => {
  vi.useFakeTimers();
  consent.status.mockResolvedValue('not-determined');
  consent.request.mockResolvedValue(choice);
  const setup = setupPushAndTracking();
  await vi.runAllTimersAsync();
  await setup;
  expect(isTrackingAllowed()).toBe(isAllowed);
});
