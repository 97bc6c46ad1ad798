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

/** Reports titles a moment after they came into view. The first reports of a run wait longer than later ones. */
export function widgetImpressions(report: (title: string) => void) {
  let countdown = 2;
  return (titlesInView: readonly (string | undefined)[]): void => {
    MEASURED.filter((title) => titlesInView.includes(title)).forEach((title) => {
      const timer = setInterval(() => {
        if (countdown <= 1) {
          clearInterval(timer);
          report(title);
        }
        countdown -= 1;
      }, SECOND);
    });
  };
}
