import type { Listening } from './listening';
import { Money } from './money';

/** The phone around the app: what it remembers, and how it answers. A second start with the same one is a restart. */
export class Device {
  /** What AsyncStorage has written. */
  readonly storage = new Map<string, string>();
  /** What lies in the protected store. */
  readonly vault = new Map<string, string>();
  /** Every call to a module of the phone, such as "ExpoSplashScreen.hide". */
  readonly calls: string[] = [];
  languages = ['en-IN'];
  /** What the person says to every question of the system. */
  permission: 'granted' | 'denied' = 'granted';
  /** Whether the person presses the last button of every question of the app. Otherwise they leave it open. */
  saysYes = false;
  /** Whether TalkBack or VoiceOver reads the screen. */
  hasScreenReader = false;
  /** Whoever hears the app that runs. */
  listener!: Listening;
  /** What the app has told it to say. */
  readonly announced: string[] = [];
  /** The link that starts the app. */
  link: string | null = null;
  /** The link in the push message that starts the app. */
  push: string | null = null;
  readonly money: Money;

  constructor(
    readonly name: 'android' | 'ios',
    /** Where the sample server is. */
    readonly server: string,
  ) {
    this.money = new Money(server);
  }
}

export type PhoneName = Device['name'];
type Answers = Record<string, unknown>;

/** Classes have a prototype, arrow functions and methods have none. */
const isCall = (value: unknown): value is (...args: unknown[]) => unknown =>
  typeof value === 'function' && !value.prototype;

/**
 * A module of the phone's own side. A call that is not in `answers` does nothing and succeeds. Whoever lists the
 * module's functions finds only those that are.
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
      // React and promises ask whether this is one of theirs.
      if (typeof key === 'symbol' || key === 'then' || key === '$$typeof') return undefined;
      return key in answers && !isCall(answers[key]) ? answers[key] : (calls[key] ??= callOf(key));
    },
    // An SDK can put a call of its own over the phone's.
    set: (_, key, call) => Reflect.set(calls, key, call),
  });
}
