import { logIfBug } from './caughtErrors';

const RETRY_DELAYS = [50, 300, 1000];

/** Retries an operation that phones sometimes refuse, such as reading from storage, a few times after short pauses. */
export async function withRetry<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  for (const pause of RETRY_DELAYS) {
    try {
      return await ask();
    } catch (error) {
      logIfBug(error);
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return ask();
}
