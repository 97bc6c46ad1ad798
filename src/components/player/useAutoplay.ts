import { useState, useSyncExternalStore } from 'react';
import { connection, onConnectionChange } from '@/platform/network';
import { isScreenReaderOff, onScreenReaderChange } from '@/platform/screenReader';
import { store } from '@/store/store';
import { autoplayAllowed, autoplaySetting } from '@/store/videoAutoplay';

/**
 * Whether videos may start by themselves here. The setting is the one at the opening of the page, and what has begun
 * goes on when the phone leaves its Wi-Fi. While the phone reads the screen aloud, only what somebody has pressed for
 * starts over its voice.
 */
export function useAutoplay(section: 'Trailers' | 'Next Video', isPressedFor = false): boolean {
  const [setting] = useState(() =>
    autoplaySetting(store.getState().videoReducer.videoNotifications, section),
  );
  const mayStart = useSyncExternalStore(
    onChange,
    () => (isPressedFor || isScreenReaderOff()) && autoplayAllowed(setting, connection()),
  );
  const [isAllowed, setIsAllowed] = useState(mayStart);
  if (mayStart && !isAllowed) setIsAllowed(true);
  return isAllowed;
}

function onChange(listener: () => void): () => void {
  const stops = [onConnectionChange(listener), onScreenReaderChange(listener)];
  return () => stops.forEach((stop) => stop());
}

/**
 * Whether a further video may begin now. What has begun on Wi-Fi may end away from it, and what comes after a gap in the
 * connection can be mobile data, too.
 */
export function mayFollow(): boolean {
  const setting = autoplaySetting(store.getState().videoReducer.videoNotifications, 'Next Video');
  return isScreenReaderOff() && autoplayAllowed(setting, connection() === 'wifi' ? 'wifi' : 'cellular');
}
