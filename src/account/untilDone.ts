import { onAppStateChange } from '@/platform/appState';
import { connection, onConnectionChange } from '@/platform/network';
import { store } from '@/store/store';
import { currentClientId } from './currentUser';

const FIRST_PAUSE = 3000;
const LONGEST_PAUSE = 60_000;

/** Waits longer from try to try, but not when the connection or the person comes back. A sign-out ends the wait. */
function nextChance(tries: number, isStillHere: () => boolean): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      clearTimeout(timer);
      endings.forEach((end) => end());
      resolve();
    };
    const timer = setTimeout(goOn, Math.min(FIRST_PAUSE * 2 ** tries, LONGEST_PAUSE));
    const endings = [
      onConnectionChange(({ type }) => type !== 'none' && goOn()),
      onAppStateChange((state) => state === 'active' && goOn()),
      store.subscribe(() => !isStillHere() && goOn()),
    ];
  });
}

/**
 * Asks for something of the person's and answers whether it has come. What fails is asked for again later, until it has
 * come or they have gone.
 */
export async function untilDone(ask: () => Promise<boolean>): Promise<boolean> {
  const person = currentClientId();
  const isStillHere = () => currentClientId() === person;
  const isDone = () => connection().type !== 'none' && ask().catch(() => false);
  const askAgain = async () => {
    let tries = 0;
    do await nextChance(tries++, isStillHere);
    while (isStillHere() && !(await isDone()));
  };
  if (await isDone()) return true;
  void askAgain();
  return false;
}
