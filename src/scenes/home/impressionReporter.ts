const SECOND = 1000;

/** The headings of the widgets whose impressions are reported. */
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
 * Returns a function to call with the headings of the widgets in view whenever those change. It reports the first
 * widget after two seconds, and all later ones after one second.
 */
export function createImpressionReporter(report: (heading: string) => void) {
  // Shared by all widgets, so that only the first one waits for two seconds.
  let countdown = 2;
  // While a widget waits for its report, more widgets may come into view. It must not be reported twice then.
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
