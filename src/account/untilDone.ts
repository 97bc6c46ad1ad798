import { bringInTime } from '@/platform/askAgain';
import { currentClientId } from './currentUser';

/**
 * Runs `ask` for the current user and returns whether the first try succeeded. Otherwise retries until it succeeds, the
 * user changes or it isn't wanted anymore.
 */
export function untilDone(ask: () => Promise<boolean>, isWanted = () => true): Promise<boolean> {
  const person = currentClientId();
  return bringInTime(ask, () => currentClientId() === person && isWanted());
}
