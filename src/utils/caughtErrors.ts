// The app carries on when something fails, such as a server or the storage. A bug would look just the same, so pass
// every caught error to this module, and developers see where it comes from.

/** The browser version is only for development and testing. Production builds for phones log nothing. */
const IS_FOR_DEVELOPERS = __DEV__ || process.env.EXPO_OS === 'web';

/** External failures have errors of their own. A `catch` that expects one of these types says why. */
const isBug = (error: unknown): error is Error =>
  [TypeError, ReferenceError, RangeError].some((kind) => error instanceof kind);

const logged = new WeakSet<Error>();

/** Logs errors that only a bug can cause. A crash reporting service would be called here. */
export function logIfBug(error: unknown): void {
  if (!IS_FOR_DEVELOPERS || !isBug(error) || logged.has(error)) return;
  logged.add(error);
  console.error(error);
}

/** The same for third-party SDKs. In development, it also logs their other errors, such as a wrong setup. */
export function logSdkError(error: unknown): void {
  logIfBug(error);
  if (__DEV__ && !isBug(error)) console.warn(error);
}

/** For a `catch` with a fallback value: `storage.get(key).catch(otherwise(null))`. */
export const fallbackTo =
  <Other>(other: Other) =>
  (error: unknown): Other => {
    logIfBug(error);
    return other;
  };
