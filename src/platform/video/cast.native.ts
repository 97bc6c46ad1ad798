import GoogleCast, {
  MediaHlsSegmentFormat,
  MediaHlsVideoSegmentFormat,
  type CastSession,
} from 'react-native-google-cast';
import { listenerList } from '@/utils/listenerList';
import type { Cast, CastReceiver, CastState } from './cast';
import { orElse, quietly } from '../quietly';

let state: CastState = { receivers: [], connected: null, canPlay: false };
let session: CastSession | null = null;
const changes = listenerList();

function change(changed: Partial<CastState>) {
  state = { ...state, ...changed };
  changes.tell();
}

/** Android names a TV once for each way that leads to it. */
const showReceivers = (found: CastReceiver[]) =>
  change({ receivers: [...new Map(found.map((receiver) => [receiver.deviceId, receiver])).values()] });

async function joinSession(started: CastSession | null) {
  session = started;
  const connected = (await started?.getCastDevice()) ?? null;
  if (session === started) change({ connected, canPlay: Boolean(started) });
}

function leaveSession() {
  session = null;
  change({ connected: null, canPlay: false });
}

/** The framework is woken by the first screen that wants to know about receivers. */
let isWatching = false;
function watch() {
  if (isWatching) return;
  isWatching = true;
  quietly(async () => {
    const discovery = GoogleCast.getDiscoveryManager();
    const sessions = GoogleCast.getSessionManager();
    discovery.onDevicesUpdated(showReceivers);
    sessions.onSessionStarted((started) => quietly(() => joinSession(started)));
    sessions.onSessionResumed((resumed) => quietly(() => joinSession(resumed)));
    sessions.onSessionEnded(leaveSession);
    showReceivers(await discovery.getDevices());
    await joinSession(await sessions.getCurrentCastSession());
  });
}

export const cast: Cast = {
  state: () => state,
  onChange: (listener) => {
    watch();
    // An iPhone looks for TVs only when it is asked to, and not for ever.
    quietly(() => GoogleCast.getDiscoveryManager().startDiscovery());
    return changes.add(listener);
  },
  // An iPhone answers nothing where Android answers false.
  connect: async (deviceId) =>
    Boolean(await orElse(() => GoogleCast.getSessionManager().startSession(deviceId), false)),
  disconnect: () => orElse(() => GoogleCast.getSessionManager().endCurrentSession(true), undefined),
  play: async ({ url, startTime }) => {
    if (!session) return false;
    const mediaInfo = {
      contentUrl: url,
      contentType: 'video/mp4',
      hlsSegmentFormat: MediaHlsSegmentFormat.TS,
      hlsVideoSegmentFormat: MediaHlsVideoSegmentFormat.MPEG2_TS,
      customData: {},
    };
    const { client } = session;
    return orElse(async () => {
      await client.loadMedia({ mediaInfo, startTime });
      return true;
    }, false);
  },
  onProgress: (listener) => {
    let stop = () => {};
    quietly(() => {
      const subscription = session?.client.onMediaProgressUpdated(listener);
      stop = () => quietly(() => subscription?.remove());
    });
    return () => stop();
  },
};
