import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PlatformName } from './platformName';

const phone = vi.hoisted(() => ({ name: 'android' as PlatformName }));
vi.mock('./platformName', () => ({ platformName: () => phone.name }));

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
  'throws at once': fail,
  'rejects later': () => Promise.reject(new Error('broken')),
  'rejects without a reason': () => Promise.reject(undefined),
  'is missing': fail,
};
type FailureMode = keyof typeof FAILURES;

/** These return synchronously on phones, with an object that has methods of its own. */
const SYNCHRONOUS_CALLS =
  /^(on|add|remove|set|configure|logOut|manipulate|crop|resize|fromModule|get\w*(Manager|Analytics|Messaging)$)/;

/** A mock whose properties and calls all fail in the same way, at any depth. */
function createBrokenMock(way: FailureMode, name = ''): object {
  const call = () => {
    if (name === 'isRecognitionAvailable') fail();
    return way.startsWith('rejects') && SYNCHRONOUS_CALLS.test(name)
      ? createBrokenMock(way)
      : (FAILURES[way]() as object);
  };
  // Modules aren't callable.
  return new Proxy(name ? () => {} : {}, {
    has: () => true,
    get: (_target, part) => {
      if (part === 'then') return undefined;
      if (typeof part === 'symbol') return () => name;
      // A module loads on first use. That fails if it's missing from the native project.
      return way === 'is missing' ? fail() : createBrokenMock(way, part);
    },
    apply: call,
    construct: call,
  });
}

const ORDER = { key: 'key', name: 'Strimzo' };
const PHOTO = { from: 'camera', size: 300, title: 'Photo', color: '#000' } as const;
const AREA = { x: 0, y: 0, side: 10 };
const HANDLERS = {
  onStart: fail,
  onPartialResults: fail,
  onResults: fail,
  onVolume: fail,
  onProblem: fail,
  onEnd: fail,
};
const failed = { status: 'failed', error: expect.any(String) };

/** What each module returns when its SDK fails, which is the same as the web version returns for a failure. */
const CALLS: [call: string, make: () => Promise<unknown>, answer: unknown][] = [
  ['payment', async () => (await import('./buying/payment.native')).payment.checkout(ORDER), failed],
  [
    'the App Store',
    async () => (await import('./buying/appStorePurchase.native')).appStorePurchase.buy('plan'),
    failed,
  ],
  [
    'a purchase of before',
    async () => (await import('./buying/appStorePurchase.native')).appStorePurchase.paidBefore('plan'),
    undefined,
  ],
  [
    'hearing of a late purchase',
    async () => (await import('./buying/appStorePurchase.native')).appStorePurchase.onPaidLater(fail),
    undefined,
  ],
  [
    'the receipt',
    async () => (await import('./buying/appStorePurchase.native')).appStorePurchase.receipt('7', false),
    '',
  ],
  [
    'finishing a purchase',
    async () => (await import('./buying/appStorePurchase.native')).appStorePurchase.finish('7'),
    undefined,
  ],
  ['Google', async () => (await import('./signIn/googleSignIn.native')).googleSignIn.signIn(), failed],
  [
    'leaving Google',
    async () => (await import('./signIn/googleSignIn.native')).googleSignIn.signOut(),
    false,
  ],
  ['Facebook', async () => (await import('./signIn/facebookLogin.native')).facebookLogin.signIn(), failed],
  [
    'leaving Facebook',
    async () => (await import('./signIn/facebookLogin.native')).facebookLogin.signOut(),
    undefined,
  ],
  ['Apple', async () => (await import('./signIn/appleSignIn.native')).appleSignIn.signIn(), failed],
  [
    'whether there is Apple',
    async () => (await import('./signIn/appleSignIn.native')).appleSignIn.isAvailable(),
    false,
  ],
  ['the microphone', async () => (await import('./permissions.native')).requestMicrophone(), 'denied'],
  ['the camera', async () => (await import('./permissions.native')).requestCamera(), 'denied'],
  ['pushes', async () => (await import('./pushMessaging.native')).requestPermission(), false],
  ['the push token', async () => (await import('./pushMessaging.native')).token(), ''],
  ['sharing', async () => (await import('./share.native')).share({ message: 'Look' }), false],
  ['speech', async () => (await import('./speech.native')).speech.start('en-US'), false],
  ['hearing speech', async () => (await import('./speech.native')).speech.listen(HANDLERS), undefined],
  ['leaving speech', async () => (await import('./speech.native')).speech.destroy(), undefined],
  ['reading messages', async () => void (await import('./smsReader.native')).start(fail)(), undefined],
  ['whether to review', async () => (await import('./storeReview.native')).isAvailable(), false],
  ['a review', async () => (await import('./storeReview.native')).request(), undefined],
  ['loading an update', async () => (await import('./appUpdate.native')).downloadUpdate(), undefined],
  [
    'a download',
    async () => (await import('./fileDownload.native')).downloadAsBase64('https://a.example/b'),
    null,
  ],
  ['a picture of the app', async () => (await import('./assetAsDataUrl.native')).assetAsDataUrl(7), ''],
  ['a photo', async () => (await import('./photos/imagePicker.native')).imagePicker.pick(PHOTO), null],
  ['cropping', async () => (await import('./photos/cropImage.native')).cropImage('a', AREA, 300), null],
  ['measuring a photo', async () => (await import('./photos/cropImage.native')).pictureSize('a'), null],
  ['the link of the start', async () => (await import('./links.native')).launchLink(), null],
  ['opening a link', async () => (await import('./links.native')).openLink('https://a.example'), undefined],
  ['closing a web page', async () => (await import('./inAppBrowser.native')).inAppBrowser.close(), undefined],
  ['the connection', async () => (await import('./network.native')).readConnection(), 'unknown'],
  ['turning the screen', async () => (await import('./orientation.native')).lockLandscape(), undefined],
  ['the launch screen', async () => (await import('./launchScreen.native')).launchScreen.hide(), undefined],
  ['receivers', async () => (await import('./video/cast.native')).cast.onChange(fail)(), undefined],
  ['a receiver', async () => (await import('./video/cast.native')).cast.connect('tv'), false],
  ['leaving a receiver', async () => (await import('./video/cast.native')).cast.disconnect(), undefined],
  [
    'consent',
    async () => (await import('./measuring/trackingConsent.native')).request(),
    expect.stringMatching(/not-determined|unavailable/),
  ],
  ['AppsFlyer', async () => (await import('./measuring/appsFlyer.native')).logEvent('open', {}), undefined],
  [
    'Firebase',
    async () => (await import('./measuring/firebaseAnalytics.native')).logEvent('open'),
    undefined,
  ],
  ['MoEngage', async () => (await import('./measuring/moEngage.native')).trackEvent('open', []), undefined],
  ['Smartlook', async () => (await import('./measuring/smartlook.native')).start('key'), undefined],
];

beforeEach(() => vi.resetModules());

test.each(
  (Object.keys(FAILURES) as FailureMode[]).flatMap((way) =>
    (['android', 'ios'] as const).map((name) => [way, name] as const),
  ),
)("an SDK that %s doesn't throw errors into the app on %s", async (way, name) => {
  phone.name = name;
  for (const path of SDKS) vi.doMock(path, () => createBrokenMock(way));
  // React Native itself is always there.
  vi.doMock('react-native', () => createBrokenMock(way === 'is missing' ? 'throws at once' : way));
  const answers = await Promise.all(
    CALLS.map(async ([call, make]) => [call, await make().catch((error) => `thrown: ${error}`)]),
  );
  expect(Object.fromEntries(answers)).toEqual(
    Object.fromEntries(CALLS.map(([call, _make, answer]) => [call, answer])),
  );
});
