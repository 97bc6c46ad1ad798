import { useEffect, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppVisible } from '@/platform/appVisibility';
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
  const [isPlayRequested, setIsPlayRequested] = useState(play);
  // YouTube also reports a pause while the user drags the seek bar, so a pause only changes `isPlayRequested` once the
  // user leaves the page.
  const seemsPausedRef = useRef(!play);
  const shouldPlay = useShouldPlay({
    isPaused: !isPlayRequested,
    onLeave: (scope) => {
      if (scope === 'app' || seemsPausedRef.current) setIsPlayRequested(false);
    },
  });
  useEffect(() => {
    setIsPlayRequested(play && isAppVisible());
    seemsPausedRef.current = !play;
  }, [play, videoId]);

  const handleStateChange = (state: YouTubeState) => {
    // While the user is away from the page or the app, they can't have caused a state change.
    if (isPageFocused && isAppVisible()) {
      if (state === 'playing') setIsPlayRequested(true);
      seemsPausedRef.current = state === 'paused' || state === 'ended';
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
