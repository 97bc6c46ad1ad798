import { expect, test, vi } from 'vitest';

const phone = vi.hoisted(() => ({ platform: 'ios' }));
vi.mock('../platformName', () => ({ platformName: () => phone.platform }));

async function startAndTrack(platform: string) {
  phone.platform = platform;
  vi.resetModules();
  const [{ setTrackingAllowed }, firebase, moEngage, appsFlyer, smartlook] = await Promise.all([
    import('./whenTrackingAllowed'),
    import('./firebaseAnalytics'),
    import('./moEngage'),
    import('./appsFlyer'),
    import('./smartlook'),
  ]);
  firebase.logEvent('open');
  moEngage.trackEvent('open', []);
  appsFlyer.logEvent('open', {});
  smartlook.start('key');
  const countCallsPerSdk = () => Object.values(window.device.analytics).map((calls) => calls.length);
  return { setTrackingAllowed, countCallsPerSdk };
}

test.each([
  ["doesn't track iPhone users who refuse", false, [0, 0, 0, 0]],
  ['tracks iPhone users once they allow it', true, [1, 1, 1, 1]],
])('%s', async (_case, isAllowed, callsPerSdk) => {
  const { setTrackingAllowed, countCallsPerSdk } = await startAndTrack('ios');
  expect(countCallsPerSdk()).toEqual([0, 0, 0, 0]);
  setTrackingAllowed(isAllowed);
  expect(countCallsPerSdk()).toEqual(callsPerSdk);
});

test('tracks Android users without asking', async () => {
  const { countCallsPerSdk } = await startAndTrack('android');
  expect(countCallsPerSdk()).toEqual([1, 1, 1, 1]);
});
