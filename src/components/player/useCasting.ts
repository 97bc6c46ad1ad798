import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { cast } from '@/platform/video/cast';
import { createTaskTracker } from '@/utils/taskTracker';
import type { PlayerEffect } from './machine/eventHandlers';
import type { PlayerEvent } from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';

/** In milliseconds. The phone keeps playing this long, so that the user misses nothing while the TV starts. */
const HANDOVER_DELAY = 5000;
/** In milliseconds. */
const BADGE_DURATION = 3000;

export const useCastState = () => useSyncExternalStore(cast.onChange, cast.state, cast.state);

type CastEffect = Extract<PlayerEffect, { do: 'playOnTv' }>;
type CastingOptions = {
  isFullScreen: boolean;
  isCastingPanelOpen: boolean;
  send: (event: PlayerEvent) => void;
};

/** Hands playback over to a connected TV. */
export function useCasting({ isFullScreen, isCastingPanelOpen, send }: CastingOptions) {
  const { connectedReceiver, canPlay } = useCastState();
  const tvName = connectedReceiver?.friendlyName;
  const [isBadgeVisible, setIsBadgeVisible] = useState(false);
  const [playingTvName, setPlayingTvName] = useState<string>();
  const handoverTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [castTracker] = useState(createTaskTracker);

  useEffect(() => {
    // Disconnect, because the TV may still be playing a previous title.
    if (!isFullScreen) void cast.disconnect();
    return () => clearTimeout(handoverTimer.current);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only a new player ends the connection
  }, []);

  // Ignore the TV's pending responses once the user has left full screen.
  useEffect(() => castTracker.cancel, [castTracker, isFullScreen]);

  useEffect(() => {
    if (!canPlay) return;
    send({ type: 'tvReady' });
    const unsubscribe = cast.onProgress((position) => send({ type: 'tvProgressed', position }));
    return () => {
      unsubscribe();
      send({ type: 'tvDisconnected' });
    };
  }, [canPlay, send]);

  useEffect(() => {
    if (!isBadgeVisible || isCastingPanelOpen || !tvName) return;
    clearTimeout(handoverTimer.current);
    handoverTimer.current = setTimeout(() => {
      if (cast.state().connectedReceiver?.friendlyName !== tvName) return;
      send({ type: 'tvTookOver' });
      setPlayingTvName(tvName);
    }, HANDOVER_DELAY);
    const badgeTimer = setTimeout(() => setIsBadgeVisible(false), BADGE_DURATION);
    return () => clearTimeout(badgeTimer);
  }, [isBadgeVisible, isCastingPanelOpen, tvName, send]);

  return {
    async play({ uri: url, videoMeta }: VideoPlayerProps, { position, canKeepTvPosition }: CastEffect) {
      const isLatest = castTracker.start();
      if (!url || !cast.state().canPlay) return;
      const id = videoMeta?.strimzoId;
      const tvPosition = canKeepTvPosition && id ? await cast.getPosition(id) : undefined;
      if (!isLatest()) return;
      if (tvPosition === undefined) {
        void cast.play({ url, startTime: position, id });
        setIsBadgeVisible(true);
      } else {
        send({ type: 'foundOnTv', position: tvPosition });
        setPlayingTvName(cast.state().connectedReceiver?.friendlyName);
      }
    },
    /** Set while the "Connected to" badge is visible. */
    newlyConnectedTvName: isBadgeVisible ? tvName : undefined,
    /** Set while a connected TV plays instead of the phone. */
    playingTvName: playingTvName === tvName ? tvName : undefined,
  };
}
