import { useEffect, useReducer } from 'react';
import { onAppStateChange } from './appState';

/**
 * Counts how often the user returns to the app. On iPhones, closing a system prompt counts, too. Phones keep the app in
 * memory for days, so its data becomes outdated. To reload it, pass this count to `useLoad` as the `reloadKey`.
 */
export function useAppReturnCount(): number {
  const [returnCount, countReturn] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onAppStateChange((state) => state === 'active' && countReturn()), []);
  return returnCount;
}
