import type { ReactElement } from 'react';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';

/** Keeps the app standing when a screen fails before its own frame is there. */
export const screenLayout = ({ children }: { children: ReactElement }) => (
  <ErrorBoundary fallback={(startAnew) => <ErrorFallbackScreen startAnew={startAnew} />}>
    {children}
  </ErrorBoundary>
);
