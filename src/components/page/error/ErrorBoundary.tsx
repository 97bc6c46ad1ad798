import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** The rendered record. A different one clears the error. */
  of?: unknown;
  /** Replaces the failed content, with nothing by default. `startAnew` renders the content again. */
  fallback?: (startAnew: () => void) => ReactNode;
  /** Called after a failure, for example to delete the stored copy that caused it. */
  onFail?: () => void;
};

type State = { hasFailed: boolean; of?: unknown };

/** Keeps a rendering error in the content from taking down anything around it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, State> {
  state: State = { hasFailed: false, of: this.props.of };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  static getDerivedStateFromProps = ({ of }: ErrorBoundaryProps, state: State) =>
    of === state.of ? null : { hasFailed: false, of };

  componentDidCatch() {
    this.props.onFail?.();
  }

  startAnew = () => this.setState({ hasFailed: false });

  render() {
    if (!this.state.hasFailed) return this.props.children;
    return this.props.fallback?.(this.startAnew) ?? null;
  }
}
