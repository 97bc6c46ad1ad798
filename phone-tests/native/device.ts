import type { ScreenReader } from './screenReader';
import { FakePayments } from './fakePayments';

/** A simulated phone. To simulate a restart, start the app again with the same device. */
export class Device {
  /** The contents of AsyncStorage. */
  readonly storage = new Map<string, string>();
  readonly secureStorage = new Map<string, string>();
  /** The calls to native modules, such as "ExpoSplashScreen.hide". */
  readonly calls: string[] = [];
  languages = ['en-IN'];
  /** The user's response to all permission requests. */
  permission: 'granted' | 'denied' = 'granted';
  /** Whether the user taps the last button of each alert. If not, alerts stay open. */
  acceptsAlerts = false;
  isScreenReaderOn = false;
  screenReader!: ScreenReader;
  readonly announcements: string[] = [];
  launchLink: string | null = null;
  /** The link in the push notification that launches the app. */
  pushNotificationLink: string | null = null;
  readonly payments: FakePayments;

  constructor(
    readonly platform: 'android' | 'ios',
    readonly serverUrl: string,
  ) {
    this.payments = new FakePayments(serverUrl);
  }
}

export type PlatformName = Device['platform'];
type Members = Record<string, unknown>;

/** Returns false for classes, which have a prototype. Arrow functions and methods have none. */
const isArrowFunctionOrMethod = (value: unknown): value is (...args: unknown[]) => unknown =>
  typeof value === 'function' && !value.prototype;

/**
 * Returns a fake native module. Functions that aren't in `members` succeed without doing anything, but code that lists
 * the module's functions doesn't find them.
 */
export function createNativeModule(device: Device, name: string, members: Members): Members {
  const functions: Members = {};
  const createSpy =
    (key: string) =>
    (...args: unknown[]) => {
      device.calls.push(`${name}.${key}`);
      const member = members[key];
      return isArrowFunctionOrMethod(member) ? member(...args) : Promise.resolve();
    };
  return new Proxy(members, {
    get(_, key) {
      // React and promises read these to check whether this is an element or a promise.
      if (typeof key === 'symbol' || key === 'then' || key === '$$typeof') return undefined;
      return key in members && !isArrowFunctionOrMethod(members[key])
        ? members[key]
        : (functions[key] ??= createSpy(key));
    },
    // SDKs may replace native functions.
    set: (_, key, replacement) => Reflect.set(functions, key, replacement),
  });
}
