import { expect, test, vi } from 'vitest';
import { isTrackingAllowed } from '@/platform/analytics/whenTrackingAllowed';
import type { TrackingConsent } from '@/platform/analytics/trackingConsent';
import { setupPushAndTracking } from './pushAndTracking';

const consent = vi.hoisted(() => ({ getTrackingConsent: vi.fn(), requestTrackingConsent: vi.fn() }));
vi.mock('@/platform/analytics/trackingConsent', () => consent);

test.each<[verb: string, TrackingConsent, isAllowed: boolean]>([
  ['allows', 'authorized', true],
  ['forbids', 'denied', false],
  ['forbids', 'not-determined', false],
])('%s tracking if the prompt returns "%s"', async (_verb, choice, isAllowed) => {
  vi.useFakeTimers();
  consent.getTrackingConsent.mockResolvedValue('not-determined');
  consent.requestTrackingConsent.mockResolvedValue(choice);
  const setup = setupPushAndTracking();
  await vi.runAllTimersAsync();
  await setup;
  expect(isTrackingAllowed()).toBe(isAllowed);
});
