/** The number of videos that are playing right now, including trailers. */
let playingCount = 0;
const pendingCallbacks = new Set<() => void>();

/** Call this when a video starts playing, and the returned function when it stops. */
export function markVideoPlaying(): () => void {
  playingCount += 1;
  return () => {
    playingCount -= 1;
    // Another video may start at the same moment.
    setTimeout(() => {
      if (playingCount > 0) return;
      const callbacks = [...pendingCallbacks];
      pendingCallbacks.clear();
      callbacks.forEach((callback) => callback());
    });
  };
}

/** Runs the callback now, or as soon as no video is playing. For anything that would disturb the viewer. */
export function whenNoVideoPlays(callback: () => void): void {
  if (playingCount > 0) pendingCallbacks.add(callback);
  else callback();
}
