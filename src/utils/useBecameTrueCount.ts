import { useState } from 'react';

/**
 * Counts how often `isTrue` has become true since the component mounted, so that a hook can reload its data each time.
 * Don't count in an effect: if something else causes a reload at the same moment, the data would load twice.
 */
export function useBecameTrueCount(isTrue: boolean): number {
  const [{ count, wasTrue }, setState] = useState({ count: 0, wasTrue: isTrue });
  if (isTrue !== wasTrue) setState({ count: isTrue ? count + 1 : count, wasTrue: isTrue });
  return count;
}
