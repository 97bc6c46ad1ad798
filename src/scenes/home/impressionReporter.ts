const SECOND = 1000;

/** The titles of the widgets whose impressions are reported. */
const REPORTED_WIDGETS = [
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
 * Returns a function to call with the titles of the widgets in view whenever those change. It reports the first title
 * after two seconds, and all later ones after one second.
 */
export function createImpressionReporter(report: (title: string) => void) {
  let countdown = 2;
  // While a title waits for its report, more widgets may come into view. It must not be reported twice then.
  const pendingTitles = new Set<string>();
  return (titlesInView: readonly (string | undefined)[]): void => {
    REPORTED_WIDGETS.filter((title) => titlesInView.includes(title) && !pendingTitles.has(title)).forEach(
      (title) => {
        pendingTitles.add(title);
        const timer = setInterval(() => {
          if (countdown <= 1) {
            clearInterval(timer);
            pendingTitles.delete(title);
            report(title);
          }
          countdown -= 1;
        }, SECOND);
      },
    );
  };
}
