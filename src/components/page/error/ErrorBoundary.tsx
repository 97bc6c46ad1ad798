import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** The record that `children` render. After an error, a different record makes them render again. */
  resetKey?: unknown;
  /** Renders a replacement for the failed content, which otherwise disappears. `retry` renders the content again. */
  fallback?: (retry: () => void) => ReactNode;
  /** Called after a failure, for example to delete the saved copy that caused it. */
  onFail?: () => void;
};

type State = { hasFailed: boolean; resetKey?: unknown };

/** Keeps a rendering error in `children` from breaking anything around them. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, State> {
  state: State = { hasFailed: false, resetKey: this.props.resetKey };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  static getDerivedStateFromProps = ({ resetKey }: ErrorBoundaryProps, state: State) =>
    resetKey === state.resetKey ? null : { hasFailed: false, resetKey };

  componentDidCatch() {
    this.props.onFail?.();
  }

  retry = () => this.setState({ hasFailed: false });

  render() {
    if (!this.state.hasFailed) return this.props.children;
    return this.props.fallback?.(this.retry) ?? null;
  }
}
