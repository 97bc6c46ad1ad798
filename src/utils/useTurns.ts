import { useState } from 'react';

/**
 * How often this has become true since the component was first drawn. For `useLoad`, a reason to load anew. It is counted
 * while the component is drawn, so whoever has a second reason at the same moment loads once for both.
 */
export function useTurns(isSo: boolean): number {
  const [{ turns, wasSo }, set] = useState({ turns: 0, wasSo: isSo });
  if (isSo !== wasSo) set({ turns: isSo ? turns + 1 : turns, wasSo: isSo });
  return turns;
}
