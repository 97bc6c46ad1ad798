import { Component, memo, type ReactNode } from 'react';
import { ErrorFallbackScreen } from './ErrorFallbackScreen';
import { ScreenFrame, type ScreenFrameProps } from './ScreenFrame';

class ErrorBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  resetError = () => this.setState({ hasFailed: false });

  render() {
    return this.state.hasFailed ? <ErrorFallbackScreen resetError={this.resetError} /> : this.props.children;
  }
}

/** The outer frame of a screen: safe area, offline banner, and a fallback when the content cannot be drawn. */
export const BaseContainer = memo(function BaseContainer(frame: ScreenFrameProps) {
  return (
    <ErrorBoundary>
      <ScreenFrame {...frame} />
    </ErrorBoundary>
  );
});
