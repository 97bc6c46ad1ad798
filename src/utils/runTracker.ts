/**
 * Detects stale responses. `begin` starts a new run, and returns a function that checks whether that run is still the
 * newest one. `end` makes all runs stale.
 */
export function createRunTracker() {
  let latestRun = 0;
  const createRunCheck = () => {
    const run = latestRun;
    return () => run === latestRun;
  };
  return {
    begin(): () => boolean {
      latestRun += 1;
      return createRunCheck();
    },
    /** Returns the same check as `begin`, but doesn't start a new run. Use it for a later step of the current one. */
    createRunCheck,
    end(): void {
      latestRun += 1;
    },
  };
}
