import { useEffect, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { onAppStateChange } from '@/platform/appState';
import { YouTubePlayer, type YouTubePlayerProps } from '@/platform/video/YouTubePlayer';

/** A video that is heard only while its page is in front: not below another page, and not when the app is left. */
export function YouTubeVideo({ play, ...video }: YouTubePlayerProps) {
  const isFocused = useIsFocused();
  const [isAppOpen, setIsAppOpen] = useState(true);
  useEffect(() => onAppStateChange((state) => setIsAppOpen(state === 'active')), []);
  return <YouTubePlayer {...video} play={play && isFocused && isAppOpen} />;
}
