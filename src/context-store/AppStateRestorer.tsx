import { useEffect, type ReactNode } from 'react';
import { restoreAppState } from './restoreAppState';

/** Restores the state that the last run of the app saved on the device. */
export function AppStateRestorer({ children }: { children: ReactNode }) {
  useEffect(() => {
    void restoreAppState();
  }, []);
  return children;
}
