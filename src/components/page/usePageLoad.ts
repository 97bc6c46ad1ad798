import { useEffect, useEffectEvent } from 'react';

/**
 * Loads a page's content when it opens, and again when `reloadKey` changes. Doesn't wait for a connection: an offline
 * page shows its `ErrorView` immediately, which retries when the connection returns.
 */
export function usePageLoad(load: () => unknown, reloadKey?: string): void {
  const loadContent = useEffectEvent(load);
  useEffect(() => void loadContent(), [reloadKey]);
}
