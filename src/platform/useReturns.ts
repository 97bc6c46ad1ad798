import { useEffect, useReducer } from 'react';
import { onAppStateChange } from './appState';

/**
 * How often somebody has come back to the app. For `useLoad`, a reason to load anew: phones keep the app in memory for
 * days.
 */
export function useReturns(): number {
  const [returns, countReturn] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onAppStateChange((state) => state === 'active' && countReturn()), []);
  return returns;
}
