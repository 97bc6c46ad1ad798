import { useState } from 'react';

/**
 * Counts how often `isSo` has become true since the component mounted. Serves as a reason for `useLoad` to reload. The
 * count changes during rendering, so that a second reason at the same moment doesn't load twice.
 */
export function useBecameTrueCount(isSo: boolean): number {
  const [{ turns, wasSo }, set] = useState({ turns: 0, wasSo: isSo });
  if (isSo !== wasSo) set({ turns: isSo ? turns + 1 : turns, wasSo: isSo });
  return turns;
}
