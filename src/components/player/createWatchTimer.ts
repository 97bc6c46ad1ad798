/** Counts the seconds that the user spends in the full-screen player, whether it plays or not. */
export function createWatchTimer(now = Date.now) {
  let counted = 0;
  let since: number | undefined;
  const stop = () => {
    if (since !== undefined) counted += now() - since;
    since = undefined;
  };
  return {
    start: () => void (since ??= now()),
    /** Returns the whole seconds counted since the last call, and stops the clock. */
    take: () => {
      stop();
      const seconds = Math.floor(counted / 1000);
      counted = 0;
      return seconds;
    },
  };
}
