import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** The record that is drawn. Another one in its place gets a new chance. */
  of?: unknown;
  /** What stands in place of the failed content; nothing by default. `startAnew` draws the content once more. */
  fallback?: (startAnew: () => void) => ReactNode;
  /** Clears away what has led to the failure, such as a copy on the device. */
  onFail?: () => void;
};

type State = { hasFailed: boolean; of?: unknown };

/** Content that cannot be drawn takes away itself and nothing around it. */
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
