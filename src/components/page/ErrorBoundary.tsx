import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** What stands in place of the failed content; nothing by default. `startAnew` draws the content once more. */
  fallback?: (startAnew: () => void) => ReactNode;
  /** Clears away what has led to the failure, such as a copy on the device. */
  onFail?: () => void;
};

/** Content that cannot be drawn takes away itself and nothing around it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasFailed: boolean }> {
  state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  componentDidCatch() {
    this.props.onFail?.();
  }

  startAnew = () => this.setState({ hasFailed: false });

  render() {
    if (!this.state.hasFailed) return this.props.children;
    return this.props.fallback?.(this.startAnew) ?? null;
  }
}
