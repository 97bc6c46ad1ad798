import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PlatformName } from './platformName';

const phone = vi.hoisted(() => ({ platform: 'android' as PlatformName }));
vi.mock('./platformName', () => ({ platformName: () => phone.platform }));

/** The packages that the native modules import. */
const SDKS = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.native\.tsx?$/.test(file))
  .flatMap((file) => [
    ...readFileSync(join(import.meta.dirname, file), 'utf8').matchAll(/ from '(@?[a-z][^']*)'/g),
  ])
  .map(([, name]) => name)
  .filter((name) => !/^react(-native)?$/.test(name));

const fail = () => {
  throw new Error('broken');
};
const FAILURES = {
  throws: fail,
  rejects: () => Promise.reject(new Error('broken')),
  'rejects without a reason': () => Promise.reject(undefined),
  'is missing': fail,
};
type FailureMode = keyof typeof FAILURES;

/** These methods don't return a promise. Some of them return another SDK object. */
const SYNCHRONOUS_METHODS =
  /^(on|add|remove|set|configure|logOut|manipulate|crop|resize|fromModule|get\w*(Manager|Analytics|Messaging)$)/;

/** Creates a mock of an SDK. All its methods fail in the given way, including those of nested objects. */
function createBrokenMock(mode: FailureMode, name = ''): object {
  const call = () => {
    // This method returns a boolean instead of a promise, so it can only throw.
    if (name === 'isRecognitionAvailable') fail();
    return mode.startsWith('rejects') && SYNCHRONOUS_METHODS.test(name)
      ? createBrokenMock(mode)
      : (FAILURES[mode]() as object);
  };
  // Modules aren't callable.
  return new Proxy(name ? () => {} : {}, {
    has: () => true,
    get: (_target, property) => {
      if (property === 'then') return undefined;
      if (typeof property === 'symbol') return () => name;
      // An SDK only loads its native module on first use, and throws if that is missing.
      return mode === 'is missing' ? fail() : createBrokenMock(mode, property);
    },
    apply: call,
    construct: call,
  });
}

const ORDER = { key: 'key', name: 'Strimzo' };
const PHOTO_REQUEST = { from: 'camera', size: 300, title: 'Photo', color: '#000' } as const;
const AREA = { x: 0, y: 0, side: 10 };
const HANDLERS = {
  onStart: fail,
  onPartialResults: fail,
  onResults: fail,
  onVolume: fail,
  onError: fail,
  onEnd: fail,
};
const FAILED_RESULT = { status: 'failed', error: expect.any(String) };

/** What each module returns when its SDK fails. The browser version returns the same for a failure. */
const CALLS: [call: string, run: () => Promise<unknown>, expected: unknown][] = [
  [
    'a payment',
    async () => (await import('./payment/paymentGateway.native')).paymentGateway.checkout(ORDER),
    FAILED_RESULT,
  ],
  [
    'an App Store purchase',
    async () => (await import('./payment/appStorePurchase.native')).appStorePurchase.buy('plan'),
    FAILED_RESULT,
  ],
  [
    'an unfinished purchase',
    async () =>
      (await import('./payment/appStorePurchase.native')).appStorePurchase.findUnfinishedPurchaseId('plan'),
    undefined,
  ],
  [
    'listening for late purchases',
    async () => (await import('./payment/appStorePurchase.native')).appStorePurchase.onLatePayment(fail),
    undefined,
  ],
  [
    'a receipt',
    async () => (await import('./payment/appStorePurchase.native')).appStorePurchase.getReceipt('7'),
    '',
  ],
  [
    'finishing a purchase',
    async () => (await import('./payment/appStorePurchase.native')).appStorePurchase.finish('7'),
    undefined,
  ],
  [
    'Google sign-in',
    async () => (await import('./signIn/googleSignIn.native')).googleSignIn.signIn(),
    FAILED_RESULT,
  ],
  [
    'signing out of Google',
    async () => (await import('./signIn/googleSignIn.native')).googleSignIn.signOut(),
    false,
  ],
  [
    'Facebook sign-in',
    async () => (await import('./signIn/facebookSignIn.native')).facebookSignIn.signIn(),
    FAILED_RESULT,
  ],
  [
    'signing out of Facebook',
    async () => (await import('./signIn/facebookSignIn.native')).facebookSignIn.signOut(),
    undefined,
  ],
  [
    'Apple sign-in',
    async () => (await import('./signIn/appleSignIn.native')).appleSignIn.signIn(),
    FAILED_RESULT,
  ],
  [
    'Apple sign-in availability',
    async () => (await import('./signIn/appleSignIn.native')).appleSignIn.isAvailable(),
    false,
  ],
  [
    'the microphone permission',
    async () => (await import('./permissions.native')).requestMicrophonePermission(),
    'denied',
  ],
  [
    'the camera permission',
    async () => (await import('./permissions.native')).requestCameraPermission(),
    'denied',
  ],
  [
    'the push permission',
    async () => (await import('./pushMessaging.native')).requestPushPermission(),
    false,
  ],
  ['the push token', async () => (await import('./pushMessaging.native')).getPushToken(), ''],
  ['sharing', async () => (await import('./share.native')).share({ message: 'Look' }), false],
  ['starting speech recognition', async () => (await import('./speech.native')).speech.start('en-US'), false],
  [
    'setting the speech handlers',
    async () => (await import('./speech.native')).speech.setHandlers(HANDLERS),
    undefined,
  ],
  ['stopping speech recognition', async () => (await import('./speech.native')).speech.destroy(), undefined],
  ['reading text messages', async () => void (await import('./smsReader.native')).start(fail)(), undefined],
  ['store review availability', async () => (await import('./storeReview.native')).isAvailable(), false],
  ['a store review', async () => (await import('./storeReview.native')).request(), undefined],
  ['offering an update', async () => (await import('./appUpdate.native')).offerUpdate(), undefined],
  [
    'a download',
    async () => (await import('./fileDownload.native')).downloadAsBase64('https://a.example/b'),
    null,
  ],
  ['a bundled image', async () => (await import('./assetAsDataUrl.native')).readAssetAsDataUrl(7), ''],
  [
    'a photo',
    async () => (await import('./photos/photoPicker.native')).photoPicker.pick(PHOTO_REQUEST),
    null,
  ],
  ['cropping', async () => (await import('./photos/cropPhoto.native')).cropPhoto('a', AREA, 300), null],
  ['the size of a photo', async () => (await import('./photos/cropPhoto.native')).getPhotoSize('a'), null],
  ['the launch link', async () => (await import('./links.native')).getLaunchLink(), null],
  ['opening a link', async () => (await import('./links.native')).openLink('https://a.example'), undefined],
  ['closing a web page', async () => (await import('./inAppBrowser.native')).inAppBrowser.close(), undefined],
  ['the connection', async () => (await import('./network.native')).refreshConnection(), 'unknown'],
  ['rotating the screen', async () => (await import('./orientation.native')).lockLandscape(), undefined],
  ['the launch screen', async () => (await import('./launchScreen.native')).launchScreen.hide(), undefined],
  [
    'listening for cast receivers',
    async () => (await import('./video/cast.native')).cast.onChange(fail)(),
    undefined,
  ],
  [
    'connecting to a cast receiver',
    async () => (await import('./video/cast.native')).cast.connect('tv'),
    false,
  ],
  [
    'disconnecting from a cast receiver',
    async () => (await import('./video/cast.native')).cast.disconnect(),
    undefined,
  ],
  [
    'tracking consent',
    async () => (await import('./analytics/trackingConsent.native')).requestTrackingConsent(),
    expect.stringMatching(/not-determined|unavailable/),
  ],
  ['AppsFlyer', async () => (await import('./analytics/appsFlyer.native')).logEvent('open', {}), undefined],
  [
    'Firebase',
    async () => (await import('./analytics/firebaseAnalytics.native')).logEvent('open'),
    undefined,
  ],
  ['MoEngage', async () => (await import('./analytics/moEngage.native')).trackEvent('open', []), undefined],
  ['Smartlook', async () => (await import('./analytics/smartlook.native')).start('key'), undefined],
];

beforeEach(() => vi.resetModules());

test.each(
  (Object.keys(FAILURES) as FailureMode[]).flatMap((mode) =>
    (['android', 'ios'] as const).map((platform) => [mode, platform] as const),
  ),
)('returns fallback values when every SDK %s on %s', async (mode, platform) => {
  phone.platform = platform;
  for (const sdk of SDKS) vi.doMock(sdk, () => createBrokenMock(mode));
  // React Native itself is never missing.
  vi.doMock('react-native', () => createBrokenMock(mode === 'is missing' ? 'throws' : mode));
  const results = await Promise.all(
    CALLS.map(async ([call, run]) => [call, await run().catch((error) => `thrown: ${error}`)]),
  );
  expect(Object.fromEntries(results)).toEqual(
    Object.fromEntries(CALLS.map(([call, _run, expected]) => [call, expected])),
  );
});
