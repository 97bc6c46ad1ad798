import { useState } from 'react';

/**
 * Counts how often `isRequested` has become true since mounting, so that a hook can reload its data each time.
 * Don't count in an effect: if something else causes a reload at the same moment, the data would load twice.
 */
export function useReloadRequestCount(isRequested: boolean): number {
  const [{ count, wasRequested }, setState] = useState({ count: 0, wasRequested: isRequested });
  if (isRequested !== wasRequested)
    setState({ count: isRequested ? count + 1 : count, wasRequested: isRequested });
  return count;
}
