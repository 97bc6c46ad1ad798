const SECOND = 1000;

/** The widgets whose appearance is measured, by their titles. */
const MEASURED = [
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
 * Reports titles a moment after they came into view, and again whenever the view has changed around them. The first
 * reports of a run wait longer than later ones.
 */
export function widgetImpressions(report: (title: string) => void) {
  let countdown = 2;
  // Widgets come into view one shortly after the other; a title between two of them is one impression.
  const waiting = new Set<string>();
  return (titlesInView: readonly (string | undefined)[]): void => {
    MEASURED.filter((title) => titlesInView.includes(title) && !waiting.has(title)).forEach((title) => {
      waiting.add(title);
      const timer = setInterval(() => {
        if (countdown <= 1) {
          clearInterval(timer);
          waiting.delete(title);
          report(title);
        }
        countdown -= 1;
      }, SECOND);
    });
  };
}
