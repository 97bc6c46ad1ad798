import { createNativeModule, type Device } from './device';

/** The server URL in the app's build. `createFetchModule` replaces it with the URL of the test's own server. */
export const BUILT_IN_SERVER_URL = 'http://sample.server';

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

/** The native part of the app's `fetch`. */
function createFetchModule({ serverUrl }: Device, pendingRequests: Set<{ url: string }>) {
  class NativeResponse extends SharedObject {
    response = new Response();
    get status() {
      return this.response.status;
    }
    get statusText() {
      return this.response.statusText;
    }
    get url() {
      return this.response.url;
    }
    get _rawHeaders() {
      return [...this.response.headers];
    }
    text = () => this.response.text();
    arrayBuffer = () => this.response.arrayBuffer();
  }
  class NativeRequest extends SharedObject {
    private abortController = new AbortController();
    constructor(private nativeResponse: NativeResponse) {
      super();
    }
    async start(url: string, { method, headers }: RequestInit, body: Uint8Array | null) {
      const request = { url: url.replace(BUILT_IN_SERVER_URL, serverUrl) };
      pendingRequests.add(request);
      try {
        const { signal } = this.abortController;
        const options = { method, headers, body: body && Buffer.from(body), signal };
        this.nativeResponse.response = await fetch(request.url, options);
      } finally {
        pendingRequests.delete(request);
      }
    }
    cancel = () => this.abortController.abort();
  }
  return { NativeRequest, NativeResponse };
}

/** Modules that the app looks for, although they don't exist in every build or on every phone. */
const OPTIONAL_MODULES = [
  'ExpoGo',
  'ExpoModulesCoreJSLogger',
  'ExpoObserve',
  'ExpoUpdates',
  'NativeModulesProxy',
  'ExpoAppleAuthentication',
  'ExpoIap',
];

export function createExpoGlobal(
  device: Device,
  pendingRequests: Set<{ url: string }>,
  reportProblem: (text: string) => void,
) {
  const { secureStorage, platform, languages } = device;
  const requestPermission = async () => ({
    status: device.permission,
    granted: device.permission === 'granted',
    canAskAgain: true,
    expires: 'never',
  });
  const moduleMembers: Record<string, Record<string, unknown>> = {
    ...(platform === 'ios' && { ExpoAppleAuthentication: {}, ExpoIap: device.payments.appStore }),
    ExpoApplication: { androidId: 'a1b2c3d4', nativeApplicationVersion: '1.0.0' },
    ExpoAsset: { downloadAsync: async (url: string) => url },
    ExpoBlur: {},
    ExpoCamera: { requestCameraPermissionsAsync: requestPermission },
    ExpoCrypto: { randomUUID: () => crypto.randomUUID() },
    ExpoCryptoAES: { EncryptionKey: class {}, SealedData: class {} },
    ExpoDevice: { brand: 'Strimzo', deviceType: 1, osVersion: platform === 'ios' ? '18.0' : '14' },
    ExpoFetchModule: createFetchModule(device, pendingRequests),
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
      getValueWithKeyAsync: async (key: string) => secureStorage.get(key) ?? null,
      getValueWithKeySync: (key: string) => secureStorage.get(key) ?? null,
      setValueWithKeyAsync: async (text: string, key: string) => void secureStorage.set(key, text),
      setValueWithKeySync: (text: string, key: string) => void secureStorage.set(key, text),
      deleteValueWithKeyAsync: async (key: string) => void secureStorage.delete(key),
    },
    ExpoSpeechRecognition: { requestPermissionsAsync: requestPermission, isRecognitionAvailable: () => true },
    ExpoSplashScreen: {},
    ExpoStoreReview: {},
    ExpoTrackingTransparency: {
      getPermissionsAsync: async () => ({ status: 'undetermined', granted: false }),
      requestPermissionsAsync: requestPermission,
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
  const modules = Object.entries(moduleMembers).map(([module, members]) => {
    const emitter = new EventEmitter();
    const { addListener, removeListener } = emitter;
    const emitterMethods = {
      addListener: addListener.bind(emitter),
      removeListener: removeListener.bind(emitter),
    };
    return [module, createNativeModule(device, module, { ...emitterMethods, ...members })];
  });
  return {
    EventEmitter,
    NativeModule: EventEmitter,
    SharedObject,
    SharedRef: SharedObject,
    modules: new Proxy<Record<string, unknown>>(Object.fromEntries(modules), {
      get(target, module: string) {
        // Without this report, tests would still pass, because the app keeps working if an SDK is missing.
        if (!(module in target) && !OPTIONAL_MODULES.includes(module))
          reportProblem(`Add the native module ${module} to phone-tests/native/expo.ts`);
        return target[module];
      },
    }),
    reloadAppAsync: async () => void device.calls.push('reloadAppAsync'),
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  };
}
