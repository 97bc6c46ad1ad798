/** Whoever wants to hear of something. They may also stop listening while they are told. */
export function listenerList<News extends unknown[] = []>() {
  const listeners = new Set<(...news: News) => void>();
  return {
    tell: (...news: News): void => [...listeners].forEach((listener) => listener(...news)),
    /** Answers with the function that stops it. */
    add(listener: (...news: News) => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
