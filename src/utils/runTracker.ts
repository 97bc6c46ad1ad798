/**
 * Detects stale responses. `begin` starts a new run, and returns a function that checks whether it's still the newest
 * one. `end` makes all runs stale.
 */
export function createRunTracker() {
  let newestRun = 0;
  const current = () => {
    const run = newestRun;
    return () => run === newestRun;
  };
  return {
    begin(): () => boolean {
      newestRun += 1;
      return current();
    },
    /** Returns the same check for a later step of the current run. */
    current,
    end(): void {
      newestRun += 1;
    },
  };
}
