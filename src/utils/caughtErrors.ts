// The app catches errors so that it can continue when something fails, such as a server or the storage. But this also
// hides bugs. So pass every caught error to this module, which logs those that only a bug can cause.

/** The browser version is only for development and testing. Production builds for phones log nothing. */
const IS_DEV_BUILD = __DEV__ || process.env.EXPO_OS === 'web';

/** Errors of these types indicate a bug. If a `catch` expects one anyway, a comment says why. */
const isBug = (error: unknown): error is Error =>
  [TypeError, ReferenceError, RangeError].some((errorType) => error instanceof errorType);

const loggedErrors = new WeakSet<Error>();

/** Logs errors that only a bug can cause. A crash reporting service would be called here. */
export function logIfBug(error: unknown): void {
  if (!IS_DEV_BUILD || !isBug(error) || loggedErrors.has(error)) return;
  loggedErrors.add(error);
  console.error(error);
}

/** Like `logIfBug`, for third-party SDKs. In development, it also logs their other errors, such as a setup error. */
export function logSdkError(error: unknown): void {
  logIfBug(error);
  if (__DEV__ && !isBug(error)) console.warn(error);
}

/** For a `catch` with a fallback value: `storage.get(key).catch(fallbackTo(null))`. */
export const fallbackTo =
  <Fallback>(fallback: Fallback) =>
  (error: unknown): Fallback => {
    logIfBug(error);
    return fallback;
  };
