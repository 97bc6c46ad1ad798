import { logSdkError } from '@/utils/caughtErrors';

/** Calls an outside SDK. The app isn't affected if it throws or rejects. */
export const ignoreErrors = (call: () => unknown): void => void withFallback(call, undefined);

/** Returns the answer of an outside SDK, or `other` if it throws or rejects. */
export async function withFallback<Answer, Other>(
  ask: () => Answer | Promise<Answer>,
  other: Other,
): Promise<Answer | Other> {
  try {
    return await ask();
  } catch (error) {
    logSdkError(error);
    return other;
  }
}
