let openPages = 0;
let waiting: (() => void)[] = [];

/** Notes that a web page lies over the app, and gives the step that takes the note away. */
export function coverApp(): () => void {
  openPages += 1;
  return () => {
    openPages -= 1;
    if (openPages > 0) return;
    const steps = waiting;
    waiting = [];
    steps.forEach(whenUncovered);
  };
}

/** Takes the step now, or as soon as no web page lies over the app any more. */
export function whenUncovered(step: () => void): void {
  if (openPages > 0) waiting.push(step);
  else step();
}
