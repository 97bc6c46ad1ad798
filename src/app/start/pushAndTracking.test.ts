import { expect, test, vi } from 'vitest';
import { isTrackingAllowed } from '@/platform/measuring/whenTrackingAllowed';
import type { TrackingStatus } from '@/platform/measuring/trackingConsent';
import { setupPushAndTracking } from './pushAndTracking';

const consent = vi.hoisted(() => ({ status: vi.fn(), request: vi.fn() }));
vi.mock('@/platform/measuring/trackingConsent', () => consent);

test.each<[TrackingStatus, isMeasured: boolean]>([
  ['authorized', true],
  ['denied', false],
  ['not-determined', false],
])('respects the answer "%s" to the tracking prompt', async (answer, isMeasured) => {
  vi.useFakeTimers();
  consent.status.mockResolvedValue('not-determined');
  consent.request.mockResolvedValue(answer);
  const asked = setupPushAndTracking();
  await vi.runAllTimersAsync();
  await asked;
  expect(isTrackingAllowed()).toBe(isMeasured);
});
