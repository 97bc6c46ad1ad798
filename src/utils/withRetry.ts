import { logIfBug } from './caughtErrors';

const RETRY_DELAYS = [50, 300, 1000];

/**
 * Runs an operation that phones sometimes refuse, such as reading from storage. Retries a few times after short delays.
 * For requests, use `src/platform/retry.ts`, which doesn't overload the servers.
 */
export async function withRetry<Result>(operation: () => Promise<Result>): Promise<Result> {
  for (const delay of RETRY_DELAYS) {
    try {
      return await operation();
    } catch (error) {
      logIfBug(error);
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
  return operation();
}
