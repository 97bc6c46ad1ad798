import { noteCaught } from './caught';

const PAUSES = [50, 300, 1000];

/** For what a phone refuses now and then: asks again a moment later, a few times, before it takes the refusal. */
export async function tryAgain<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  for (const pause of PAUSES) {
    try {
      return await ask();
    } catch (error) {
      noteCaught(error);
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return ask();
}
