import { logSdkError } from '@/utils/caughtErrors';

/** Calls an SDK. If the call throws or rejects, only logs the error. */
export const callSdk = (call: () => unknown): void => void withFallback(call, undefined);

/** Calls an SDK and returns the result. If the call throws or rejects, logs the error and returns `fallback`. */
export async function withFallback<Result, Fallback>(
  call: () => Result | Promise<Result>,
  fallback: Fallback,
): Promise<Result | Fallback> {
  try {
    return await call();
  } catch (error) {
    logSdkError(error);
    return fallback;
  }
}
