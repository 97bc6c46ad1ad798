/** The number of videos that are playing right now, including trailers. */
let playingCount = 0;
const pendingCallbacks = new Set<() => void>();

/** Call this when a video starts playing, and the returned function when it stops. */
export function markVideoPlaying(): () => void {
  playingCount += 1;
  return () => {
    playingCount -= 1;
    // Check this a moment later, because another video may be about to start.
    setTimeout(() => {
      if (playingCount > 0) return;
      const callbacks = [...pendingCallbacks];
      pendingCallbacks.clear();
      callbacks.forEach((callback) => callback());
    });
  };
}

/** Runs the callback now, or as soon as no video is playing. Use this for anything that would disturb the viewer. */
export function whenNoVideoIsPlaying(callback: () => void): void {
  if (playingCount > 0) pendingCallbacks.add(callback);
  else callback();
}
