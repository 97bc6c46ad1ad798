import { noteOutside } from '@/utils/caught';

/** Runs a call to an outside SDK at once. That it fails, now or later, is nothing to the app. */
export const quietly = (call: () => unknown): void => void orElse(call, undefined);

/** Asks an outside SDK, and goes on with the other answer when it fails, now or later. */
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
