const SECOND = 1000;

const REPORTED_HEADINGS = [
  'Recommended For You',
  'New Releases',
  'Free for all',
  'OTT Newsroom',
  'Coming soon',
  'Free Movies',
  'Short Films',
  'Trailers',
  'Free Shows',
];

/**
 * Reports the widgets in view: the very first one after two seconds, and all others after one second. Call the returned
 * function with all headings in view whenever they change. Those that stay in view are then reported again.
 */
export function createImpressionReporter(report: (heading: string) => void) {
  // Shared by all widgets, so that only the first one waits for two seconds.
  let countdown = 2;
  // Widgets that are already waiting to be reported, so that they aren't reported twice.
  const pendingHeadings = new Set<string>();
  return (headingsInView: readonly (string | undefined)[]): void => {
    REPORTED_HEADINGS.filter(
      (heading) => headingsInView.includes(heading) && !pendingHeadings.has(heading),
    ).forEach((heading) => {
      pendingHeadings.add(heading);
      const timer = setInterval(() => {
        if (countdown <= 1) {
          clearInterval(timer);
          pendingHeadings.delete(heading);
          report(heading);
        }
        countdown -= 1;
      }, SECOND);
    });
  };
}
