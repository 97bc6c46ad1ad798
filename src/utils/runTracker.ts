/**
 * Detects stale responses. Each run gets a function that tells whether it's still the newest. `end` makes them all
 * stale.
 */
export function createRunTracker() {
  let newest = 0;
  const current = () => {
    const own = newest;
    return () => own === newest;
  };
  return {
    begin(): () => boolean {
      newest += 1;
      return current();
    },
    /** Returns the same check for a later step of the current run. */
    current,
    end(): void {
      newest += 1;
    },
  };
}
