import { bringInTime } from '@/platform/askAgain';
import { currentClientId } from './currentUser';

/**
 * Asks for something of the person's and answers whether it has come. What fails is asked for again, until it has come
 * or they have gone, or it is no longer wanted.
 */
export function untilDone(ask: () => Promise<boolean>, isWanted = () => true): Promise<boolean> {
  const person = currentClientId();
  return bringInTime(ask, () => currentClientId() === person && isWanted());
}
