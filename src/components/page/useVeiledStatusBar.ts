import { useEffect } from 'react';
import { setStatusBarBackground } from '@/platform/statusBar';

/** The status bar has a violet ground while placeholders hold the place of a page. */
export const useVeiledStatusBar = (): void =>
  useEffect(() => {
    setStatusBarBackground('#29146766');
    return () => setStatusBarBackground('transparent');
  }, []);
