import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppInFront, onAppInFrontChange } from '@/platform/appInFront';
import { markVideoPlaying } from '@/utils/playingVideos';

/**
 * Returns whether a video should play. All players use this: films, trailers and YouTube.
 *
 * Nothing plays under another page or outside the app. When the user returns to its page, a video continues. Leaving
 * the app is like pausing, even while the video loads: it is still paused when the user returns. Callers can record
 * that in `onLeave`.
 */
export function useShouldPlay(isPaused: boolean, onLeave: (left: 'page' | 'app') => void): boolean {
  const isPageInFront = useIsFocused();
  const isInFront = useSyncExternalStore(onAppInFrontChange, isAppInFront);
  const leave = useEffectEvent(onLeave);
  useEffect(() => {
    if (!isPageInFront) leave('page');
  }, [isPageInFront]);
  useEffect(() => {
    if (!isInFront) leave('app');
  }, [isInFront]);
  const isWanted = isPageInFront && isInFront && !isPaused;
  useEffect(() => (isWanted ? markVideoPlaying() : undefined), [isWanted]);
  return isWanted;
}
