import { useEffect, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppInFront } from '@/platform/appInFront';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { YouTubePlayer, type YouTubePlayerProps } from '@/platform/video/YouTubePlayer';
import type { YouTubeState } from '@/platform/video/youTubeTypes';
import { useShouldPlay } from './useShouldPlay';

/** A YouTube video. `play` starts and stops it, and so does a tap on the video itself. */
export function YouTubeVideo({ play, controls = true, onChangeState, ...video }: YouTubePlayerProps) {
  const { videoId } = video;
  const isPageFocused = useIsFocused();
  // Without controls, screen readers would have nothing to announce.
  const isScreenReaderOn = useIsScreenReaderOn();
  const [isPlaying, setIsPlaying] = useState(play);
  // Dragging YouTube's time bar also reports a pause, so a pause only resets `isPlaying` when the user leaves.
  const mayBePausedRef = useRef(!play);
  const shouldPlay = useShouldPlay(!isPlaying, (scope) => {
    if (scope === 'app' || mayBePausedRef.current) setIsPlaying(false);
  });
  useEffect(() => {
    setIsPlaying(play && isAppInFront());
    mayBePausedRef.current = !play;
  }, [play, videoId]);

  const handleStateChange = (state: YouTubeState) => {
    // Away from the page, state changes don't come from the user.
    if (isPageFocused && isAppInFront()) {
      if (state === 'playing') setIsPlaying(true);
      mayBePausedRef.current = state === 'paused' || state === 'ended';
    }
    onChangeState?.(state);
  };
  return (
    <YouTubePlayer
      {...video}
      play={shouldPlay}
      controls={controls || isScreenReaderOn}
      onChangeState={handleStateChange}
    />
  );
}
