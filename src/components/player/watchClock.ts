/** Counts the seconds that somebody spends on the player in full screen, whether it plays or not. */
export function watchClock(now = Date.now) {
  let counted = 0;
  let since: number | undefined;
  const stop = () => {
    if (since !== undefined) counted += now() - since;
    since = undefined;
  };
  return {
    start: () => void (since ??= now()),
    /** The whole seconds since the last time; the clock stands still then. */
    take: () => {
      stop();
      const seconds = Math.floor(counted / 1000);
      counted = 0;
      return seconds;
    },
  };
}
