/** Counts the seconds that the user spends in the full-screen player, whether or not the video is playing. */
export function createWatchTimer(now = Date.now) {
  let elapsed = 0;
  let startedAt: number | undefined;
  const stop = () => {
    if (startedAt !== undefined) elapsed += now() - startedAt;
    startedAt = undefined;
  };
  return {
    start: () => void (startedAt ??= now()),
    /** Returns the whole seconds counted since the last call, and stops the timer. */
    stopAndGetSeconds: () => {
      stop();
      const seconds = Math.floor(elapsed / 1000);
      elapsed = 0;
      return seconds;
    },
  };
}
