import { Component, type ReactNode } from 'react';

type GuardProps = {
  children: ReactNode;
  /** Stands in the place of what broke. `retry` puts the children back. */
  fallback: (retry: () => void, error: unknown) => ReactNode;
};

type GuardState = { fault: { error: unknown } | null };

/** Keeps the fault of one part from taking the whole page down. */
export class Guard extends Component<GuardProps, GuardState> {
  override state: GuardState = { fault: null };

  static getDerivedStateFromError(error: unknown) {
    return { fault: { error } };
  }

  override render() {
    const { fault } = this.state;
    if (!fault) return this.props.children;
    return this.props.fallback(() => this.setState({ fault: null }), fault.error);
  }
}
