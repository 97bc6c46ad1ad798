/**
 * For stale answers: those that come when something else has been asked. Each run gets a question that says whether it is
 * still the newest one; `end` makes all of them old.
 */
export function newestRun() {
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
    /** The question for a further step of the run that is under way. */
    current,
    end(): void {
      newest += 1;
    },
  };
}
