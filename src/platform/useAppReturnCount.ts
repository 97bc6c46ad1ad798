import { useEffect, useReducer } from 'react';
import { onAppStateChange } from './appState';

/**
 * Counts how often the user returns to the app. On iPhones, closing a system prompt counts, too. Pass it to `useLoad`
 * as the `reloadKey`, because phones keep the app in memory for days.
 */
export function useAppReturnCount(): number {
  const [returnCount, countReturn] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onAppStateChange((state) => state === 'active' && countReturn()), []);
  return returnCount;
}
