import { noteCaught } from './caught';

const PAUSES = [50, 300, 1000];

/** Retries an operation that phones sometimes refuse, such as reading from storage, a few times after short pauses. */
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
