import { useEffect, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { isAppInFront } from '@/platform/appInFront';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { YouTubePlayer, type YouTubePlayerProps } from '@/platform/video/YouTubePlayer';
import type { YouTubeState } from '@/platform/video/youTubeTypes';
import { useWanted } from './useWanted';

/** A video of YouTube. `play` starts and stops it, and so does a tap on the video itself. */
export function YouTubeVideo({ play, controls = true, onChangeState, ...video }: YouTubePlayerProps) {
  const { videoId } = video;
  const isPageInFront = useIsFocused();
  // Where others tap on the picture, there would be nothing to hear.
  const isScreenReaderOn = useIsScreenReaderOn();
  const [isPlaying, setIsPlaying] = useState(play);
  // A finger on the time bar pauses the video as well, so the player hears of a pause only when somebody has left.
  const isPaused = useRef(!play);
  const isWanted = useWanted(!isPlaying, (left) => {
    if (left === 'app' || isPaused.current) setIsPlaying(false);
  });
  useEffect(() => {
    setIsPlaying(play && isAppInFront());
    isPaused.current = !play;
  }, [play, videoId]);

  const follow = (state: YouTubeState) => {
    // Whoever is away has pressed nothing.
    if (isPageInFront && isAppInFront()) {
      if (state === 'playing') setIsPlaying(true);
      isPaused.current = state === 'paused' || state === 'ended';
    }
    onChangeState?.(state);
  };
  return (
    <YouTubePlayer
      {...video}
      play={isWanted}
      controls={controls || isScreenReaderOn}
      onChangeState={follow}
    />
  );
}
