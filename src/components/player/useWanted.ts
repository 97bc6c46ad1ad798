import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppInFront, onAppInFrontChange } from '@/platform/appInFront';
import { noteVideo } from '@/utils/watching';

/**
 * Whether a video plays. Every player goes by this: films, trailers and those of YouTube.
 *
 * Nothing plays below another page or outside the app. Back on its page, somebody finds a video going on. Leaving the app
 * is like pausing by hand, also while the video loads: whoever comes back finds it waiting. `onLeave` takes note.
 */
export function useWanted(isPaused: boolean, onLeave: (left: 'page' | 'app') => void): boolean {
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
  useEffect(() => (isWanted ? noteVideo() : undefined), [isWanted]);
  return isWanted;
}
