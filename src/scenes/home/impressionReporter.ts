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
 * Reports titles a moment after they come into view, and again whenever the view around them changes. The first reports
 * of a run take longer than later ones.
 */
export function createImpressionReporter(report: (title: string) => void) {
  let countdown = 2;
  // Widgets often come into view in quick succession. Until a title is reported, that counts as one impression.
  const waiting = new Set<string>();
  return (titlesInView: readonly (string | undefined)[]): void => {
    REPORTED_WIDGETS.filter((title) => titlesInView.includes(title) && !waiting.has(title)).forEach(
      (title) => {
        waiting.add(title);
        const timer = setInterval(() => {
          if (countdown <= 1) {
            clearInterval(timer);
            waiting.delete(title);
            report(title);
          }
          countdown -= 1;
        }, SECOND);
      },
    );
  };
}
