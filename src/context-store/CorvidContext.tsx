import { createContext, useContext, useEffect, useMemo, useState, type ReactNode } from 'react';
import { corvidApi } from '@/api/corvidApi';
import { restoreAppState } from './restoreAppState';

type Corvid = {
  /** The operations of the content API. */
  corvid: typeof corvidApi;
  /** Busy marks that list pages and their footers share. */
  loading: boolean;
  setLoading(isLoading: boolean): void;
  loadingMore: boolean;
  setLoadingMore(isLoading: boolean): void;
};

const CorvidContext = createContext<Corvid>({
  corvid: corvidApi,
  loading: false,
  setLoading: () => {},
  loadingMore: false,
  setLoadingMore: () => {},
});

export const useCorvid = () => useContext(CorvidContext);

export function CorvidProvider({ children }: { children: ReactNode }) {
  const [loading, setLoading] = useState(false);
  const [loadingMore, setLoadingMore] = useState(false);
  // The effects of the pages below have run by now. Asking for languages and genres, they have emptied what the person
  // had chosen, and the restore brings it back.
  useEffect(() => {
    void restoreAppState();
  }, []);
  const value = useMemo(
    () => ({ corvid: corvidApi, loading, setLoading, loadingMore, setLoadingMore }),
    [loading, loadingMore],
  );
  return <CorvidContext value={value}>{children}</CorvidContext>;
}
