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
  return { setTrackingAllowed, countCalls: countCallsPerSdk };
}

test('tracks iPhone users only with their consent, and Android users without asking', async () => {
  const refusedRun = await startAndTrack('ios');
  expect(refusedRun.countCalls()).toEqual([0, 0, 0, 0]);
  refusedRun.setTrackingAllowed(false);
  expect(refusedRun.countCalls()).toEqual([0, 0, 0, 0]);

  const allowedRun = await startAndTrack('ios');
  allowedRun.setTrackingAllowed(true);
  expect(allowedRun.countCalls()).toEqual([1, 1, 1, 1]);

  expect((await startAndTrack('android')).countCalls()).toEqual([1, 1, 1, 1]);
});
