import { nativeModule, type Device } from './device';

/** The server address in the settings of the tested app. Each test maps it to its own server. */
export const SERVER = 'http://sample.server';

type Listener = (...args: unknown[]) => void;

class EventEmitter {
  private listeners = new Map<string, Set<Listener>>();
  addListener(event: string, listener: Listener) {
    this.listeners.set(event, (this.listeners.get(event) ?? new Set()).add(listener));
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: Listener) {
    this.listeners.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    this.listeners.delete(event);
  }
  emit(event: string, ...args: unknown[]) {
    this.listeners.get(event)?.forEach((listener) => listener(...args));
  }
}
class SharedObject extends EventEmitter {
  release() {}
}

/** The native side of the app's `fetch`. */
function createFetchModule({ server }: Device, underway: Set<{ url: string }>) {
  class NativeResponse extends SharedObject {
    answer = new Response();
    get status() {
      return this.answer.status;
    }
    get statusText() {
      return this.answer.statusText;
    }
    get url() {
      return this.answer.url;
    }
    get _rawHeaders() {
      return [...this.answer.headers];
    }
    text = () => this.answer.text();
    arrayBuffer = () => this.answer.arrayBuffer();
  }
  class NativeRequest extends SharedObject {
    private canceller = new AbortController();
    constructor(private response: NativeResponse) {
      super();
    }
    async start(url: string, { method, headers }: RequestInit, body: Uint8Array | null) {
      const request = { url: url.replace(SERVER, server) };
      underway.add(request);
      try {
        const { signal } = this.canceller;
        const wish = { method, headers, body: body && Buffer.from(body), signal };
        this.response.answer = await fetch(request.url, wish);
      } finally {
        underway.delete(request);
      }
    }
    cancel = () => this.canceller.abort();
  }
  return { NativeRequest, NativeResponse };
}

/** Modules that the app looks for but this phone lacks, because they are for development or for iPhones only. */
const EXPECTED_MISSING = [
  ...['ExpoGo', 'ExpoModulesCoreJSLogger', 'ExpoObserve', 'ExpoUpdates', 'NativeModulesProxy'],
  ...['ExpoAppleAuthentication', 'ExpoIap'],
];

/** The native side of Expo's packages. */
export function createExpo(device: Device, underway: Set<{ url: string }>, complain: (text: string) => void) {
  const { vault, name, languages } = device;
  const permission = async () => ({
    status: device.permission,
    granted: device.permission === 'granted',
    canAskAgain: true,
    expires: 'never',
  });
  const answers: Record<string, Record<string, unknown>> = {
    ...(name === 'ios' && { ExpoAppleAuthentication: {}, ExpoIap: device.money.appStore }),
    ExpoApplication: { androidId: 'a1b2c3d4', nativeApplicationVersion: '1.0.0' },
    ExpoAsset: { downloadAsync: async (url: string) => url },
    ExpoBlur: {},
    ExpoCamera: { requestCameraPermissionsAsync: permission },
    ExpoCrypto: { randomUUID: () => crypto.randomUUID() },
    ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
    ExpoDevice: { brand: 'Strimzo', deviceType: 1, osVersion: name === 'ios' ? '18.0' : '14' },
    ExpoFetchModule: createFetchModule(device, underway),
    ExpoImage: {},
    ExpoImageManipulator: {
      manipulate: () => ({ renderAsync: async () => ({ width: 400, height: 300 }) }),
    },
    ExpoInAppUpdates: { checkForUpdate: async () => ({ updateAvailable: false }) },
    ExpoKeepAwake: {},
    ExpoLinearGradient: {},
    ExpoLocalization: {
      getLocales: () => languages.map((languageTag) => ({ languageTag, regionCode: 'IN' })),
    },
    ExpoScreenOrientation: {},
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => vault.get(key) ?? null,
      getValueWithKeySync: (key: string) => vault.get(key) ?? null,
      setValueWithKeyAsync: async (text: string, key: string) => void vault.set(key, text),
      setValueWithKeySync: (text: string, key: string) => void vault.set(key, text),
      deleteValueWithKeyAsync: async (key: string) => void vault.delete(key),
    },
    ExpoSpeechRecognition: { requestPermissionsAsync: permission, isRecognitionAvailable: () => true },
    ExpoSplashScreen: {},
    ExpoStoreReview: {},
    ExpoTrackingTransparency: {
      getPermissionsAsync: async () => ({ status: 'undetermined', granted: false }),
      requestPermissionsAsync: permission,
    },
    ExpoWebBrowser: {
      getCustomTabsSupportingBrowsersAsync: async () => ({ browserPackages: ['browser'] }),
      openBrowserAsync: async () => ({ type: 'opened' }),
    },
    ExponentConstants: {},
    FileSystem: {
      FileSystemDirectory: SharedObject,
      FileSystemDownloadTask: SharedObject,
      FileSystemFile: class extends SharedObject {
        base64 = async () => '';
      },
      FileSystemUploadTask: SharedObject,
    },
  };
  const modules = Object.entries(answers).map(([module, known]) => {
    const events = new EventEmitter();
    const { addListener, removeListener } = events;
    const listening = { addListener: addListener.bind(events), removeListener: removeListener.bind(events) };
    return [module, nativeModule(device, module, { ...listening, ...known })];
  });
  return {
    EventEmitter,
    NativeModule: EventEmitter,
    SharedObject,
    SharedRef: SharedObject,
    modules: new Proxy<Record<string, unknown>>(Object.fromEntries(modules), {
      get(known, module: string) {
        // The app works without a missing SDK, so nobody would notice.
        if (!(module in known) && !EXPECTED_MISSING.includes(module))
          complain(`phone-tests/native/expo.ts has no ${module}`);
        return known[module];
      },
    }),
    reloadAppAsync: async () => void device.calls.push('reloadAppAsync'),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  };
}
