import { useEffect, type ReactNode } from 'react';
import { restoreAppState } from './restoreAppState';

/** Brings back what the last run of the app has left on the device. */
export function RestoredAppState({ children }: { children: ReactNode }) {
  useEffect(() => {
    void restoreAppState();
  }, []);
  return children;
}
