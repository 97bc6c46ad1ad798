import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { cast } from '@/platform/video/cast';
import type { PlayerEvent } from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';

/** The phone goes on for a moment, so that nothing is missed until the TV has its picture. */
const HAND_OVER = 5000;

export const useCastState = () => useSyncExternalStore(cast.onChange, cast.state, cast.state);

/** Lets a connected receiver take over. The stream itself is sent by the player's machine. */
export function useCasting(
  { activeTv, showPopup, isFullScreen }: VideoPlayerProps,
  send: (event: PlayerEvent) => void,
) {
  const { connected, canPlay } = useCastState();
  const deviceName = connected?.friendlyName;
  const [playingOn, setPlayingOn] = useState<string>();
  const handOver = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    // What plays on the TV belongs to the title that was open before.
    if (!isFullScreen) void cast.disconnect();
    return () => clearTimeout(handOver.current);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only a new player ends the connection
  }, []);

  useEffect(() => {
    if (!canPlay) return;
    send({ type: 'receiverReady' });
    const stop = cast.onProgress((position) => send({ type: 'receiverProgressed', position }));
    return () => {
      stop();
      send({ type: 'receiverLeft' });
    };
  }, [canPlay, send]);

  useEffect(() => {
    if (!activeTv || showPopup || !deviceName) return;
    clearTimeout(handOver.current);
    handOver.current = setTimeout(() => {
      if (cast.state().connected?.friendlyName !== deviceName) return;
      send({ type: 'playPressed', paused: true });
      setPlayingOn(deviceName);
    }, HAND_OVER);
  }, [activeTv, showPopup, deviceName, send]);

  return {
    /** "Connected to" this one, while that is news. */
    joined: activeTv ? deviceName : undefined,
    playingOn: playingOn === deviceName ? deviceName : undefined,
  };
}
