/** The number of videos that the user is watching right now. */
let playingCount = 0;
const waitingSteps = new Set<() => void>();

/** Notes that a video is playing. Returns the function to call when it stops. */
export function markVideoPlaying(): () => void {
  playingCount += 1;
  return () => {
    playingCount -= 1;
    // Another one may start at the same moment.
    setTimeout(() => {
      if (playingCount > 0) return;
      const steps = [...waitingSteps];
      waitingSteps.clear();
      steps.forEach((step) => step());
    });
  };
}

/** Runs the step now, or as soon as no video is playing. For anything that would disturb the viewer. */
export function whenNoVideoPlays(step: () => void): void {
  if (playingCount > 0) waitingSteps.add(step);
  else step();
}
