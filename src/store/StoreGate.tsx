import { useEffect, useState, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { persistor, store } from './store';

/** Offers the global store, and lets nothing below it start before the last run's slices are back. */
export function StoreGate({ children }: { children: ReactNode }) {
  // A browser's storage has answered before the first drawing. A phone's takes a moment longer.
  const [isRestored, setIsRestored] = useState(persistor.isRestored);
  useEffect(() => {
    void persistor.restored.then(() => setIsRestored(true));
  }, []);
  return <Provider store={store}>{isRestored && children}</Provider>;
}
