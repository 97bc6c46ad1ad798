/** Videos that play for somebody at this moment. */
let playing = 0;
const waiting = new Set<() => void>();

/** Notes that a video plays, and gives the step that takes the note away. */
export function noteVideo(): () => void {
  playing += 1;
  return () => {
    playing -= 1;
    // The next one can begin in the same moment.
    setTimeout(() => {
      if (playing > 0) return;
      const steps = [...waiting];
      waiting.clear();
      steps.forEach((step) => step());
    });
  };
}

/** Takes the step now, or as soon as nobody watches a video any more. For what would cover it. */
export function whenNobodyWatches(step: () => void): void {
  if (playing > 0) waiting.add(step);
  else step();
}
