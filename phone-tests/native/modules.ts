import { version as reactNativeVersion } from 'react-native/package.json';
import { createNativeModule, type Device, type PlatformName } from './device';
import { simulateScreenReader } from './screenReader';
import { WINDOW, type ViewSystem } from './views';

type Members = Record<string, unknown>;
type StorageCallback = (error: null, result?: unknown) => void;

const withConstants = (values: object) => ({ getConstants: () => values });

function createAnimationModule(): Members {
  const runningAnimations = new Map<number, (result: { finished: boolean; value?: number }) => void>();
  type AnimationConfig = { frames?: number[]; toValue?: number; iterations?: number };
  return {
    // Without this function, React Native calls the ones below directly.
    queueAndExecuteBatchedOperations: null,
    getValue: (_node: number, callback: (value: number) => void) => callback(0),
    startAnimatingNode: (
      id: number,
      _node: number,
      config: AnimationConfig,
      onEnd?: (end: object) => void,
    ) => {
      const { frames = [], toValue, iterations } = config;
      runningAnimations.set(id, (result) => runningAnimations.delete(id) && onEnd?.(result));
      if (iterations === -1) return;
      setTimeout(
        () => runningAnimations.get(id)?.({ finished: true, value: toValue }),
        (frames.length * 1000) / 60,
      );
    },
    stopAnimation: (id: number) => runningAnimations.get(id)?.({ finished: false }),
  };
}

const createAsyncStorage = ({ storage }: Device): Members => ({
  multiGet: (keys: string[], done: StorageCallback) =>
    setImmediate(() =>
      done(
        null,
        keys.map((key) => [key, storage.get(key) ?? null]),
      ),
    ),
  multiSet: (pairs: [string, string][], done: StorageCallback) => {
    pairs.forEach(([key, text]) => storage.set(key, text));
    setImmediate(() => done(null));
  },
  multiRemove: (keys: string[], done: StorageCallback) => {
    keys.forEach((key) => storage.delete(key));
    setImmediate(() => done(null));
  },
  getAllKeys: (done: StorageCallback) => setImmediate(() => done(null, [...storage.keys()])),
});

const MODULES_WITHOUT_CONSTANTS = [
  'FileReaderModule',
  'ImageLoader',
  'RNSModule',
  'WebSocketModule',
  'RNAppsFlyer',
  'SmartlookAnalytics',
  'SmartlookEventEmitter',
  'RNCImageCropPicker',
  'RNCWebViewModule',
  'RNGoogleSignin',
  'RNShare',
  'RazorpayEventEmitter',
  'VideoDecoderInfoModule',
  'VideoManager',
  'FBAccessToken',
  'FBAppEventsLogger',
  'FBAppLink',
  'FBAuthenticationToken',
  'FBGameRequestDialog',
  'FBGraphRequest',
  'FBLoginManager',
  'FBMessageDialog',
  'FBProfile',
  'FBSettings',
  'FBShareDialog',
  'RNGCCastContext',
  'RNGCCastSession',
  'RNGCRemoteMediaClient',
  'RNGCSessionManager',
  'RNAppModule',
  'RNGoogleMobileAdsAppOpenModule',
  'RNGoogleMobileAdsModule',
  'RNGoogleMobileAdsConsentModule',
  'RNGoogleMobileAdsInterstitialModule',
  'RNGoogleMobileAdsNativeModule',
  'RNGoogleMobileAdsRewardedInterstitialModule',
  'RNGoogleMobileAdsRewardedModule',
];

/**
 * The native modules of React Native and the SDKs. If you add an SDK, add its modules here, or to `expo.ts` if it's an
 * Expo package.
 */
export function createNativeModules(
  device: Device,
  views: ViewSystem,
  emit: (event: string, data: object) => void,
  advanceClock: () => void,
) {
  device.screenReader = simulateScreenReader(device, views, emit);
  const [major, minor, patch] = reactNativeVersion.split('.').map(Number);
  const linkModule = { getInitialURL: async () => device.launchLink, canOpenURL: async () => true };
  const succeed = async () => undefined;
  const announceForAccessibility = (text: string) => void device.announcements.push(text);

  const platformModules: Record<PlatformName, Record<string, Members>> = {
    android: {
      AccessibilityInfo: {
        announceForAccessibility,
        isTouchExplorationEnabled: (callback: (isOn: boolean) => void) => callback(device.isScreenReaderOn),
      },
      DialogManagerAndroid: {
        ...withConstants({ buttonClicked: 'buttonClicked', buttonPositive: -1 }),
        showAlert: (_question: object, _fail: unknown, onPress: (action: string, button: number) => void) =>
          void (device.acceptsAlerts && setImmediate(onPress, 'buttonClicked', -1)),
      },
      IntentAndroid: linkModule,
      NativeAnimatedModule: createAnimationModule(),
      // Simulates a user who closes the phone number hint.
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
        getCurrentVoiceOverState: (callback: (isOn: boolean) => void) => callback(device.isScreenReaderOn),
      },
      AlertManager: {
        alertWithArgs: ({ buttons }: { buttons: object[] }, onPress: (button: number) => void) =>
          void (device.acceptsAlerts && setImmediate(onPress, buttons.length - 1)),
      },
      LinkingManager: linkModule,
      NativeAnimatedTurboModule: createAnimationModule(),
      PCAppsFlyer: {},
      SettingsManager: withConstants({ settings: {} }),
    },
  };
  const moduleMembers: Record<string, Members> = {
    ...platformModules[device.platform],
    ...Object.fromEntries(MODULES_WITHOUT_CONSTANTS.map((name) => [name, withConstants({})])),

    PlatformConstants: withConstants({
      reactNativeVersion: { major, minor, patch },
      ...(device.platform === 'ios' ? { osVersion: '18.0', interfaceIdiom: 'phone' } : { Version: 34 }),
    }),
    DeviceInfo: withConstants({ Dimensions: { window: WINDOW, screen: WINDOW } }),
    // Development builds read the address of their development server from this URL.
    SourceCode: withConstants({ scriptURL: 'http://localhost:8081/index.bundle' }),
    DevSettings: {},
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: (time: object) => void) => +setTimeout(run, 1, { timeRemaining: () => 50 }),
      cancelIdleCallback: clearTimeout,
    },
    NativeDOMCxx: views.uiManager,
    AppState: {
      ...withConstants({ initialAppState: 'active' }),
      getCurrentAppState: (callback: (state: object) => void) => callback({ app_state: 'active' }),
    },
    Appearance: { getColorScheme: () => 'dark' },
    BlobModule: withConstants({}),
    DeviceEventManager: {},
    I18nManager: withConstants({ isRTL: false }),
    KeyboardObserver: {},
    Networking: {},
    StatusBarManager: withConstants({ HEIGHT: 24 }),

    MoEReactBridge: {
      // If a push notification has launched the app, MoEngage reports it during initialisation.
      initialize: () =>
        device.pushNotificationLink &&
        emit('MoEPushClicked', createPushNotificationEvent(device.pushNotificationLink)),
    },
    RNCAsyncStorage: createAsyncStorage(device),
    RNCNetInfo: {
      getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }),
    },
    RNCSafeAreaContext: withConstants({
      initialWindowMetrics: {
        insets: { top: 24, right: 0, bottom: 0, left: 0 },
        frame: { x: 0, y: 0, width: WINDOW.width, height: WINDOW.height },
      },
    }),
    RNFBAnalyticsModule: {
      logEvent: succeed,
      setAnalyticsCollectionEnabled: succeed,
      setUserProperty: succeed,
    },
    RNFBAppModule: {
      NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: {} }],
      eventsAddListener: succeed,
      eventsNotifyReady: succeed,
    },
    RNFBMessagingModule: {
      getToken: async () => 'push-token',
      getAPNSToken: async () => 'push-token',
      requestPermission: async () => (device.permission === 'granted' ? 1 : 0),
    },
    RNGCDiscoveryManager: { getDevices: async () => [] },
    RNGestureHandlerModule: { install: () => true },
    RNRazorpayCheckout: device.payments.createGateway(emit, advanceClock),
  };
  const emitterMethods = { addListener: () => {}, removeListeners: () => {} };
  const modules = Object.entries(moduleMembers).map(([name, members]) => [
    name,
    createNativeModule(device, name, { ...emitterMethods, ...members }),
  ]);
  return {
    ...(Object.fromEntries(modules) as Record<string, Members>),
    // Without any members, all feature flags have their default values.
    NativeReactNativeFeatureFlagsCxx: {},
  };
}

/** Returns the event that MoEngage sends when the user taps a push notification. */
export const createPushNotificationEvent = (link: string) => ({
  payload: JSON.stringify({
    accountMeta: { appId: 'app' },
    data: { platform: 'android', payload: { app_extra: { moe_deeplink: link } } },
  }),
});
