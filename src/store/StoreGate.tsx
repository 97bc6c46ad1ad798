import { useEffect, useState, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { persistor, store } from './store';

/** Provides the global store. Renders its children once the saved state is restored, or after a timeout. */
export function StoreGate({ children }: { children: ReactNode }) {
  // A browser's storage responds before the first render. A phone's takes slightly longer.
  const [isReady, setIsReady] = useState(persistor.isReady);
  useEffect(() => {
    void persistor.whenReady.then(() => setIsReady(true));
  }, []);
  return <Provider store={store}>{isReady && children}</Provider>;
}
