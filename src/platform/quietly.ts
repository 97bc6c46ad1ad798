import { noteOutside } from '@/utils/caught';

/** Calls an outside SDK. The app isn't affected if it throws or rejects. */
export const quietly = (call: () => unknown): void => void orElse(call, undefined);

/** Returns the answer of an outside SDK, or `other` if it throws or rejects. */
export async function orElse<Answer, Other>(
  ask: () => Answer | Promise<Answer>,
  other: Other,
): Promise<Answer | Other> {
  try {
    return await ask();
  } catch (error) {
    noteOutside(error);
    return other;
  }
}
