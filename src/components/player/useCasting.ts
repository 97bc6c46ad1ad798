import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { cast } from '@/platform/video/cast';
import { createRunTracker } from '@/utils/runTracker';
import type { PlayerEffect, PlayerEvent } from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';

/** Milliseconds. The phone plays on for a moment, so that nothing is missed before the TV shows a picture. */
const HANDOVER_DELAY = 5000;
/** How long the "Connected to" badge is shown, in milliseconds. */
const NEWS = 3000;

export const useCastState = () => useSyncExternalStore(cast.onChange, cast.state, cast.state);

type CastEffect = Extract<PlayerEffect, { do: 'cast' }>;
type Player = { isFullScreen: boolean; isCastPanelOpen: boolean; send: (event: PlayerEvent) => void };

/** Hands playback over to a connected receiver. */
export function useCasting({ isFullScreen, isCastPanelOpen, send }: Player) {
  const { connected, canPlay } = useCastState();
  const deviceName = connected?.friendlyName;
  const [hasTakenOver, setHasTakenOver] = useState(false);
  const [playingOn, setPlayingOn] = useState<string>();
  const handOver = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [wishes] = useState(createRunTracker);

  useEffect(() => {
    // Whatever plays on the TV belongs to a previous title.
    if (!isFullScreen) void cast.disconnect();
    return () => clearTimeout(handOver.current);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only a new player ends the connection
  }, []);

  // Ignore the TV's pending answers once the user has left full screen.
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
    }, HANDOVER_DELAY);
    const news = setTimeout(() => setHasTakenOver(false), NEWS);
    return () => clearTimeout(news);
  }, [hasTakenOver, isCastPanelOpen, deviceName, send]);

  return {
    async play({ uri: url, videoMeta }: VideoPlayerProps, { position, mayGoOn }: CastEffect) {
      const isNewest = wishes.begin();
      if (!url || !cast.state().canPlay) return;
      const id = videoMeta?.strimzoId;
      const found = mayGoOn && id ? await cast.getPosition(id) : undefined;
      if (!isNewest()) return;
      if (found === undefined) {
        void cast.play({ url, startTime: position, id });
        setHasTakenOver(true);
      } else {
        send({ type: 'receiverFound', position: found });
        setPlayingOn(cast.state().connected?.friendlyName);
      }
    },
    /** The name for the "Connected to" badge, while that is shown. */
    joined: hasTakenOver ? deviceName : undefined,
    playingOn: playingOn === deviceName ? deviceName : undefined,
  };
}
