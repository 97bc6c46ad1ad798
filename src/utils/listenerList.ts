/** Creates a list of listeners. They may add or remove listeners while they are being called. */
export function createListenerList<Args extends unknown[] = []>() {
  const listeners = new Set<(...args: Args) => void>();
  return {
    notify: (...args: Args): void => [...listeners].forEach((listener) => listener(...args)),
    /** Returns a function that removes the listener. */
    add(listener: (...args: Args) => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
