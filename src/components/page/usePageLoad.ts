import { useEffect, useEffectEvent } from 'react';

/**
 * Loads what a page shows: when it opens, and again when `reason` changes. It does not wait for a connection: without
 * one the page says at once what is wrong, and its `ErrorView` tries again whenever there is a chance.
 */
export function usePageLoad(load: () => unknown, reason?: string): void {
  const run = useEffectEvent(load);
  useEffect(() => void run(), [reason]);
}
