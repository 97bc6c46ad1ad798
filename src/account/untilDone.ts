import { onAppStateChange } from '@/platform/appState';
import { connection, onConnectionChange } from '@/platform/network';
import { store } from '@/store/store';
import { currentClientId } from './currentUser';

const OUTAGE_PAUSE = 60_000;

/** Waits for the next minute, connection or visit, at which a server may answer again. A sign-out ends the wait. */
function nextChance(isStillHere: () => boolean): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      clearTimeout(timer);
      endings.forEach((end) => end());
      resolve();
    };
    const timer = setTimeout(goOn, OUTAGE_PAUSE);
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
    do await nextChance(isStillHere);
    while (isStillHere() && !(await isDone()));
  };
  if (await isDone()) return true;
  void askAgain();
  return false;
}
