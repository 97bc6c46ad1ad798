import { expect, test, vi } from 'vitest';

const phone = vi.hoisted(() => ({ name: 'ios' }));
vi.mock('../platformName', () => ({ platformName: () => phone.name }));

async function start(platform: string) {
  phone.name = platform;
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
  const heard = () => Object.values(window.device.analytics).map((calls) => calls.length);
  return { setMayMeasure: setTrackingAllowed, heard };
}

test('on an iPhone, no service tracks the user without their consent', async () => {
  const refused = await start('ios');
  expect(refused.heard()).toEqual([0, 0, 0, 0]);
  refused.setMayMeasure(false);
  expect(refused.heard()).toEqual([0, 0, 0, 0]);

  const agreed = await start('ios');
  agreed.setMayMeasure(true);
  expect(agreed.heard()).toEqual([1, 1, 1, 1]);

  expect((await start('android')).heard()).toEqual([1, 1, 1, 1]);
});
