import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppVisible, onAppVisibilityChange } from '@/platform/appVisibility';
import { markVideoPlaying } from '@/utils/playingVideos';

type ShouldPlayOptions = { isPaused?: boolean; onLeave?: (scope: 'page' | 'app') => void };

/**
 * Returns whether a video should play. All video players use this.
 *
 * Nothing plays under another page or outside the app. When the user returns to the page, the video resumes. When the
 * user returns to the app, the video should stay paused, so most players pause it in `onLeave`.
 */
export function useShouldPlay({ isPaused = false, onLeave }: ShouldPlayOptions = {}): boolean {
  const isPageFocused = useIsFocused();
  const isAppActive = useSyncExternalStore(onAppVisibilityChange, isAppVisible);
  const handleLeave = useEffectEvent((scope: 'page' | 'app') => onLeave?.(scope));
  useEffect(() => {
    if (!isPageFocused) handleLeave('page');
  }, [isPageFocused]);
  useEffect(() => {
    if (!isAppActive) handleLeave('app');
  }, [isAppActive]);
  const shouldPlay = isPageFocused && isAppActive && !isPaused;
  useEffect(() => (shouldPlay ? markVideoPlaying() : undefined), [shouldPlay]);
  return shouldPlay;
}
