import { useEffect, useReducer, useRef } from 'react';

/** How often this has become true since the component was first drawn. For `useLoad`, a reason to load anew. */
export function useTurns(isSo: boolean): number {
  const [turns, countTurn] = useReducer((count: number) => count + 1, 0);
  const isFirst = useRef(true);
  useEffect(() => {
    if (isSo && !isFirst.current) countTurn();
    isFirst.current = false;
  }, [isSo]);
  return turns;
}
