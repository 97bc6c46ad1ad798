import { useEffect, useState } from 'react';
import { connection, onConnectionChange } from '@/platform/network';
import { store } from '@/store/store';
import { autoplayAllowed, autoplaySetting } from '@/store/videoAutoplay';

/**
 * Whether videos may start by themselves here. The setting is the one at the opening of the page, and what has begun
 * goes on when the phone leaves its Wi-Fi.
 */
export function useAutoplay(section: 'Trailers' | 'Next Video'): boolean {
  const [setting] = useState(() =>
    autoplaySetting(store.getState().videoReducer.videoNotifications, section),
  );
  const [isAllowed, setIsAllowed] = useState(() => autoplayAllowed(setting, connection()));
  useEffect(
    () =>
      onConnectionChange((connection) => {
        if (autoplayAllowed(setting, connection)) setIsAllowed(true);
      }),
    [setting],
  );
  return isAllowed;
}

/**
 * Whether a further video may begin now. What has begun on Wi-Fi may end away from it, and what comes after a gap in the
 * connection can be mobile data, too.
 */
export function mayFollow(): boolean {
  const setting = autoplaySetting(store.getState().videoReducer.videoNotifications, 'Next Video');
  return autoplayAllowed(setting, connection() === 'wifi' ? 'wifi' : 'cellular');
}
