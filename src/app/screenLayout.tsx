import { Suspense, type ReactElement } from 'react';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';

/** Stands in for a screen that is still loading, and keeps the app standing when one fails before its own frame is there. */
export const screenLayout = ({ children }: { children: ReactElement }) => (
  <ErrorBoundary fallback={(startAnew) => <ErrorFallbackScreen startAnew={startAnew} />}>
    <Suspense fallback={<LoaderOverlay />}>{children}</Suspense>
  </ErrorBoundary>
);
