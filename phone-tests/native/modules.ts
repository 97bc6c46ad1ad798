import { version as reactNativeVersion } from 'react-native/package.json';
import { nativeModule, type Device, type PhoneName } from './device';
import { simulateScreenReader } from './screenReader';
import { WINDOW, type Views } from './views';

type Answers = Record<string, unknown>;
type Callback<Answer = unknown> = (error: null, answer?: Answer) => void;

const constants = (values: object) => ({ getConstants: () => values });

function animations(): Answers {
  const running = new Map<number, (end: { finished: boolean; value?: number }) => void>();
  type Course = { frames?: number[]; toValue?: number; iterations?: number };
  return {
    queueAndExecuteBatchedOperations: null,
    getValue: (_node: number, answer: (value: number) => void) => answer(0),
    startAnimatingNode: (id: number, _node: number, course: Course, onEnd?: (end: object) => void) => {
      const { frames = [], toValue, iterations } = course;
      running.set(id, (end) => running.delete(id) && onEnd?.(end));
      if (iterations === -1) return;
      setTimeout(() => running.get(id)?.({ finished: true, value: toValue }), (frames.length * 1000) / 60);
    },
    stopAnimation: (id: number) => running.get(id)?.({ finished: false }),
  };
}

const asyncStorage = ({ storage }: Device): Answers => ({
  multiGet: (keys: string[], done: Callback) =>
    setImmediate(() =>
      done(
        null,
        keys.map((key) => [key, storage.get(key) ?? null]),
      ),
    ),
  multiSet: (pairs: [string, string][], done: Callback) => {
    pairs.forEach(([key, text]) => storage.set(key, text));
    setImmediate(() => done(null));
  },
  multiRemove: (keys: string[], done: Callback) => {
    keys.forEach((key) => storage.delete(key));
    setImmediate(() => done(null));
  },
  getAllKeys: (done: Callback) => setImmediate(() => done(null, [...storage.keys()])),
});

/** The app doesn't wait for anything from these. */
const UNANSWERED_MODULES = [
  ...['FileReaderModule', 'ImageLoader', 'RNSModule', 'WebSocketModule'],
  ...[
    'RNAppsFlyer',
    'SmartlookAnalytics',
    'SmartlookEventEmitter',
    'RNCImageCropPicker',
    'RNCWebViewModule',
    'RNGoogleSignin',
    'RNShare',
  ],
  ...['RazorpayEventEmitter', 'VideoDecoderInfoModule', 'VideoManager'],
  ...['FBAccessToken', 'FBAppEventsLogger', 'FBAppLink', 'FBAuthenticationToken', 'FBGameRequestDialog'],
  ...['FBGraphRequest', 'FBLoginManager', 'FBMessageDialog', 'FBProfile', 'FBSettings', 'FBShareDialog'],
  ...['RNGCCastContext', 'RNGCCastSession', 'RNGCRemoteMediaClient'],
  ...['RNGCSessionManager', 'RNAppModule', 'RNGoogleMobileAdsAppOpenModule', 'RNGoogleMobileAdsModule'],
  ...['RNGoogleMobileAdsConsentModule', 'RNGoogleMobileAdsInterstitialModule'],
  ...['RNGoogleMobileAdsNativeModule', 'RNGoogleMobileAdsRewardedInterstitialModule'],
  'RNGoogleMobileAdsRewardedModule',
];

/**
 * The native modules of React Native and the SDKs. The phone has no others, so a new SDK needs a line here. Those of
 * Expo's packages are in `expo.ts`.
 */
export function createModules(
  device: Device,
  views: Views,
  emit: (event: string, answer: object) => void,
  passTime: () => void,
) {
  device.listener = simulateScreenReader(device, views, emit);
  const [major, minor, patch] = reactNativeVersion.split('.').map(Number);
  const links = { getInitialURL: async () => device.link, canOpenURL: async () => true };
  const succeeds = async () => undefined;
  const announceForAccessibility = (text: string) => void device.announced.push(text);

  /** Modules that only exist on Android or on iOS. */
  const ownOnes: Record<PhoneName, Record<string, Answers>> = {
    android: {
      AccessibilityInfo: {
        announceForAccessibility,
        isTouchExplorationEnabled: (answer: (isOn: boolean) => void) => answer(device.hasScreenReader),
      },
      DialogManagerAndroid: {
        ...constants({ buttonClicked: 'buttonClicked', buttonPositive: -1 }),
        showAlert: (_question: object, _fail: unknown, press: (action: string, button: number) => void) =>
          void (device.saysYes && setImmediate(press, 'buttonClicked', -1)),
      },
      IntentAndroid: links,
      NativeAnimatedModule: animations(),
      // Most users close the phone number hint and type their number.
      OtpVerify: { requestHint: () => Promise.reject(new Error('Closed')) },
      PermissionsAndroid: {
        checkPermission: async () => false,
        requestPermission: async () => device.permission,
        shouldShowRequestPermissionRationale: async () => false,
      },
    },
    ios: {
      AccessibilityManager: {
        announceForAccessibility,
        announceForAccessibilityWithOptions: announceForAccessibility,
        getCurrentVoiceOverState: (answer: (isOn: boolean) => void) => answer(device.hasScreenReader),
      },
      AlertManager: {
        alertWithArgs: ({ buttons }: { buttons: object[] }, press: (button: number) => void) =>
          void (device.saysYes && setImmediate(press, buttons.length - 1)),
      },
      LinkingManager: links,
      NativeAnimatedTurboModule: animations(),
      PCAppsFlyer: {},
      SettingsManager: constants({ settings: {} }),
    },
  };
  const answers: Record<string, Answers> = {
    ...ownOnes[device.name],
    ...Object.fromEntries(UNANSWERED_MODULES.map((name) => [name, constants({})])),

    PlatformConstants: constants({
      reactNativeVersion: { major, minor, patch },
      ...(device.name === 'ios' ? { osVersion: '18.0', interfaceIdiom: 'phone' } : { Version: 34 }),
    }),
    DeviceInfo: constants({ Dimensions: { window: WINDOW, screen: WINDOW } }),
    // The development build looks for the server that it came from.
    SourceCode: constants({ scriptURL: 'http://localhost:8081/index.bundle' }),
    DevSettings: {},
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: (time: object) => void) => +setTimeout(run, 1, { timeRemaining: () => 50 }),
      cancelIdleCallback: clearTimeout,
    },
    NativeDOMCxx: views.uiManager,
    AppState: {
      ...constants({ initialAppState: 'active' }),
      getCurrentAppState: (answer: (state: object) => void) => answer({ app_state: 'active' }),
    },
    Appearance: { getColorScheme: () => 'dark' },
    BlobModule: constants({}),
    DeviceEventManager: {},
    I18nManager: constants({ isRTL: false }),
    KeyboardObserver: {},
    Networking: {},
    StatusBarManager: constants({ HEIGHT: 24 }),

    MoEReactBridge: {
      // The SDK reports the push that started the app as soon as it runs.
      initialize: () => device.push && emit('MoEPushClicked', pushClick(device.push)),
    },
    RNCAsyncStorage: asyncStorage(device),
    RNCNetInfo: {
      getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }),
    },
    RNCSafeAreaContext: constants({
      initialWindowMetrics: {
        insets: { top: 24, right: 0, bottom: 0, left: 0 },
        frame: { x: 0, y: 0, width: WINDOW.width, height: WINDOW.height },
      },
    }),
    RNFBAnalyticsModule: {
      logEvent: succeeds,
      setAnalyticsCollectionEnabled: succeeds,
      setUserProperty: succeeds,
    },
    RNFBAppModule: {
      NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: {} }],
      eventsAddListener: succeeds,
      eventsNotifyReady: succeeds,
    },
    RNFBMessagingModule: {
      getToken: async () => 'push-token',
      getAPNSToken: async () => 'push-token',
      requestPermission: async () => (device.permission === 'granted' ? 1 : 0),
    },
    RNGCDiscoveryManager: { getDevices: async () => [] },
    RNGestureHandlerModule: { install: () => true },
    RNRazorpayCheckout: device.money.gateway(emit, passTime),
  };
  const events = { addListener: () => {}, removeListeners: () => {} };
  const modules = Object.entries(answers).map(([name, known]) => [
    name,
    nativeModule(device, name, { ...events, ...known }),
  ]);
  return {
    ...(Object.fromEntries(modules) as Record<string, Answers>),
    // All flags have their default values.
    NativeReactNativeFeatureFlagsCxx: {},
  };
}

/** A tapped push message, as reported by the SDK. */
export const pushClick = (link: string) => ({
  payload: JSON.stringify({
    accountMeta: { appId: 'app' },
    data: { platform: 'android', payload: { app_extra: { moe_deeplink: link } } },
  }),
});
