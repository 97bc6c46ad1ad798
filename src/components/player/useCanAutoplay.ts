import { useState, useSyncExternalStore } from 'react';
import { getConnection, onConnectionChange } from '@/platform/network';
import { isScreenReaderOff, onScreenReaderChange } from '@/platform/screenReader';
import { store } from '@/store/store';
import { isAutoplayAllowed, getAutoplaySetting } from '@/store/videoAutoplay';

/**
 * Returns whether videos may autoplay here. The user's setting is read when the page opens. Once the result is true, it
 * stays true, even if the phone leaves Wi-Fi. With a screen reader on, only a video that the user tapped may autoplay,
 * because other videos would drown out the screen reader.
 */
export function useCanAutoplay(section: 'Trailers' | 'Next Video', { wasTapped = false } = {}): boolean {
  const [setting] = useState(() =>
    getAutoplaySetting(store.getState().videoReducer.videoNotifications, section),
  );
  const isAllowedNow = useSyncExternalStore(
    subscribeToConditions,
    () => (wasTapped || isScreenReaderOff()) && isAutoplayAllowed(setting, getConnection()),
  );
  const [wasAllowed, setWasAllowed] = useState(isAllowedNow);
  if (isAllowedNow && !wasAllowed) setWasAllowed(true);
  return wasAllowed;
}

function subscribeToConditions(listener: () => void): () => void {
  const unsubscribers = [onConnectionChange(listener), onScreenReaderChange(listener)];
  return () => unsubscribers.forEach((unsubscribe) => unsubscribe());
}

/**
 * Call this before each new video, because the phone may have left Wi-Fi since the last one started. If it's
 * offline, the rule for mobile data applies, because that may be its next connection.
 */
export function canAutoplayNextVideo(): boolean {
  const setting = getAutoplaySetting(store.getState().videoReducer.videoNotifications, 'Next Video');
  return isScreenReaderOff() && isAutoplayAllowed(setting, getConnection() === 'wifi' ? 'wifi' : 'cellular');
}
