import { useEffect, useReducer } from 'react';
import { onAppStateChange } from './appState';

/**
 * Counts the user's returns to the app. Use it as the reason for `useLoad` to reload data, as phones keep the app in
 * memory for days.
 */
export function useAppReturnCount(): number {
  const [returns, countReturn] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onAppStateChange((state) => state === 'active' && countReturn()), []);
  return returns;
}
