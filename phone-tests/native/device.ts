import type { ScreenReaderUser } from './screenReader';
import { FakePayments } from './fakePayments';

/** A simulated phone: what it stores, and how it responds. Starting the app again with the same one is a restart. */
export class Device {
  /** The contents of AsyncStorage. */
  readonly storage = new Map<string, string>();
  /** The contents of the secure store. */
  readonly vault = new Map<string, string>();
  /** Every call to a native module, such as "ExpoSplashScreen.hide". */
  readonly calls: string[] = [];
  languages = ['en-IN'];
  /** The user's answer to every permission request. */
  permission: 'granted' | 'denied' = 'granted';
  /** Whether the user presses the last button of every alert. Otherwise, alerts stay open. */
  saysYes = false;
  /** Whether TalkBack or VoiceOver is on. */
  hasScreenReader = false;
  /** The screen reader user of the running app. */
  listener!: ScreenReaderUser;
  /** What the app has announced to the screen reader. */
  readonly announced: string[] = [];
  /** The link that starts the app. */
  link: string | null = null;
  /** The link in the push message that starts the app. */
  push: string | null = null;
  readonly money: FakePayments;

  constructor(
    readonly name: 'android' | 'ios',
    /** The address of the sample server. */
    readonly server: string,
  ) {
    this.money = new FakePayments(server);
  }
}

export type PhoneName = Device['name'];
type Answers = Record<string, unknown>;

/** Classes have a prototype, arrow functions and methods have none. */
const isCall = (value: unknown): value is (...args: unknown[]) => unknown =>
  typeof value === 'function' && !value.prototype;

/**
 * Returns a fake native module. Calls that aren't in `answers` do nothing and succeed, but code that lists the module's
 * functions only finds those in `answers`.
 */
export function nativeModule(device: Device, name: string, answers: Answers): Answers {
  const calls: Answers = {};
  const callOf =
    (key: string) =>
    (...args: unknown[]) => {
      device.calls.push(`${name}.${key}`);
      const answer = answers[key];
      return isCall(answer) ? answer(...args) : Promise.resolve();
    };
  return new Proxy(answers, {
    get(_, key) {
      // React and promises check whether this is one of theirs.
      if (typeof key === 'symbol' || key === 'then' || key === '$$typeof') return undefined;
      return key in answers && !isCall(answers[key]) ? answers[key] : (calls[key] ??= callOf(key));
    },
    // An SDK may replace a native call with its own.
    set: (_, key, call) => Reflect.set(calls, key, call),
  });
}
