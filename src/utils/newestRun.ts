/**
 * For answers that may come too late. Each run gets a question that says whether it is still the newest one;
 * `end` makes all of them old.
 */
export function newestRun() {
  let newest = 0;
  return {
    begin(): () => boolean {
      newest += 1;
      const own = newest;
      return () => own === newest;
    },
    end(): void {
      newest += 1;
    },
  };
}
