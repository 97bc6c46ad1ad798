/** A list of listeners, which may unsubscribe while they are being called. */
export function createListenerList<News extends unknown[] = []>() {
  const listeners = new Set<(...news: News) => void>();
  return {
    notify: (...news: News): void => [...listeners].forEach((listener) => listener(...news)),
    /** Returns the function that unsubscribes. */
    add(listener: (...news: News) => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
