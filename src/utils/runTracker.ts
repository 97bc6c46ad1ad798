/**
 * Detects stale responses. `begin` starts a new run, and returns a function that checks whether it's still the newest
 * one. `end` makes all runs stale.
 */
export function createRunTracker() {
  let latestRun = 0;
  const continueRun = () => {
    const run = latestRun;
    return () => run === latestRun;
  };
  return {
    begin(): () => boolean {
      latestRun += 1;
      return continueRun();
    },
    /** Returns the same check for a later step of the current run. */
    continueRun,
    end(): void {
      latestRun += 1;
    },
  };
}
