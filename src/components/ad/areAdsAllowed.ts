import { logIfBug } from '@/utils/caughtErrors';

/** Whether the server's ad switches, a JSON object, turn on ads for the page. */
export function areAdsAllowed(switches: string | null | undefined, page: string | undefined): boolean {
  if (!switches || !page) return false;
  try {
    return JSON.parse(switches)?.[page] === true;
  } catch (error) {
    logIfBug(error);
    return false;
  }
}
