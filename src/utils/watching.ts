/** The number of videos that the user is watching right now. */
let playing = 0;
const waiting = new Set<() => void>();

/** Notes that a video is playing. Returns the function to call when it stops. */
export function noteVideo(): () => void {
  playing += 1;
  return () => {
    playing -= 1;
    // Another one may start at the same moment.
    setTimeout(() => {
      if (playing > 0) return;
      const steps = [...waiting];
      waiting.clear();
      steps.forEach((step) => step());
    });
  };
}

/** Runs the step now, or as soon as no video is playing. For anything that would disturb the viewer. */
export function whenNobodyWatches(step: () => void): void {
  if (playing > 0) waiting.add(step);
  else step();
}
