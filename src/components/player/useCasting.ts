import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { cast } from '@/platform/video/cast';
import { newestRun } from '@/utils/newestRun';
import type { PlayerEffect, PlayerEvent } from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';

/** The phone goes on for a moment, so that nothing is missed until the TV has its picture. */
const HAND_OVER = 5000;
/** How long it is news that a TV has taken over. */
const NEWS = 3000;

export const useCastState = () => useSyncExternalStore(cast.onChange, cast.state, cast.state);

type CastEffect = Extract<PlayerEffect, { do: 'cast' }>;
type Player = { isFullScreen: boolean; isCastPanelOpen: boolean; send: (event: PlayerEvent) => void };

/** Lets a connected receiver take over. */
export function useCasting({ isFullScreen, isCastPanelOpen, send }: Player) {
  const { connected, canPlay } = useCastState();
  const deviceName = connected?.friendlyName;
  const [hasTakenOver, setHasTakenOver] = useState(false);
  const [playingOn, setPlayingOn] = useState<string>();
  const handOver = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [wishes] = useState(newestRun);

  useEffect(() => {
    // What plays on the TV belongs to the title that was open before.
    if (!isFullScreen) void cast.disconnect();
    return () => clearTimeout(handOver.current);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only a new player ends the connection
  }, []);

  // Nobody who has left waits for the TV any more.
  useEffect(() => wishes.end, [wishes, isFullScreen]);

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
    if (!hasTakenOver || isCastPanelOpen || !deviceName) return;
    clearTimeout(handOver.current);
    handOver.current = setTimeout(() => {
      if (cast.state().connected?.friendlyName !== deviceName) return;
      send({ type: 'playPressed', paused: true });
      setPlayingOn(deviceName);
    }, HAND_OVER);
    const news = setTimeout(() => setHasTakenOver(false), NEWS);
    return () => clearTimeout(news);
  }, [hasTakenOver, isCastPanelOpen, deviceName, send]);

  return {
    async play({ uri: url, videoMeta }: VideoPlayerProps, { position, mayGoOn }: CastEffect) {
      const isNewest = wishes.begin();
      if (!url || !cast.state().canPlay) return;
      const id = videoMeta?.strimzoId;
      const found = mayGoOn && id ? await cast.positionIn(id) : undefined;
      if (!isNewest()) return;
      if (found === undefined) {
        void cast.play({ url, startTime: position, id });
        setHasTakenOver(true);
      } else {
        send({ type: 'receiverFound', position: found });
        setPlayingOn(cast.state().connected?.friendlyName);
      }
    },
    /** "Connected to" this one, while that is news. */
    joined: hasTakenOver ? deviceName : undefined,
    playingOn: playingOn === deviceName ? deviceName : undefined,
  };
}
