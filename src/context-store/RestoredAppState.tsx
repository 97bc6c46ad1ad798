import { useEffect, type ReactNode } from 'react';
import { restoreAppState } from './restoreAppState';

/** Brings back what the last run of the app has left on the device. */
export function RestoredAppState({ children }: { children: ReactNode }) {
  // The effects of the pages below have run by now. Asking for languages and genres, they have emptied what the person
  // had chosen, and the restore brings it back.
  useEffect(() => {
    void restoreAppState();
  }, []);
  return children;
}
