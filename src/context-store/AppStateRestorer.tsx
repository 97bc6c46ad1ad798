import { useEffect, type ReactNode } from 'react';
import { restoreAppState } from './restoreAppState';

export function AppStateRestorer({ children }: { children: ReactNode }) {
  useEffect(() => {
    void restoreAppState();
  }, []);
  return children;
}
