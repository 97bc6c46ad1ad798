/**
 * Detects outdated responses. `start` begins a new task, such as a request, and returns a function that checks whether
 * that task is still the latest one. `cancel` makes all tasks outdated.
 */
export function createTaskTracker() {
  let latestTask = 0;
  const createLatestCheck = () => {
    const task = latestTask;
    return () => task === latestTask;
  };
  return {
    start(): () => boolean {
      latestTask += 1;
      return createLatestCheck();
    },
    /** Returns the same check as `start`, but doesn't begin a new task. Use it for a later step of the current one. */
    createLatestCheck,
    cancel(): void {
      latestTask += 1;
    },
  };
}
