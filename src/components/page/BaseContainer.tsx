import { memo } from 'react';
import { ErrorBoundary } from './error/ErrorBoundary';
import { ErrorFallbackScreen } from './error/ErrorFallbackScreen';
import { ScreenFrame, type ScreenFrameProps } from './ScreenFrame';

/** The outer frame of a screen: safe area, offline banner and error boundary. */
export const BaseContainer = memo(function BaseContainer(frame: ScreenFrameProps) {
  return (
    <ErrorBoundary fallback={(retry) => <ErrorFallbackScreen onRetry={retry} />}>
      <ScreenFrame {...frame} />
    </ErrorBoundary>
  );
});
