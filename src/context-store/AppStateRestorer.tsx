import { useEffect, type ReactNode } from 'react';
import { restoreAppState } from './restoreAppState';

/** Restores what the last run of the app stored on the device. */
export function AppStateRestorer({ children }: { children: ReactNode }) {
  useEffect(() => {
    void restoreAppState();
  }, []);
  return children;
}
