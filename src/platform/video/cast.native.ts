import GoogleCast, {
  MediaHlsSegmentFormat,
  MediaHlsVideoSegmentFormat,
  type CastSession,
  type MediaStatus,
  type RemoteMediaClient,
} from 'react-native-google-cast';
import { createListenerList } from '@/utils/listenerList';
import type { Cast, CastReceiver, CastState } from './cast';
import { withFallback, ignoreErrors } from '../sdkErrors';

let state: CastState = { receivers: [], connected: null, canPlay: false };
let session: CastSession | null = null;
const changes = createListenerList();
const progress = createListenerList<[position: number, duration: number]>();

function change(changed: Partial<CastState>) {
  state = { ...state, ...changed };
  changes.notify();
}

/** Android lists a TV once for each route to it. */
const showReceivers = (found: CastReceiver[]) =>
  change({ receivers: [...new Map(found.map((receiver) => [receiver.deviceId, receiver])).values()] });

let stopFollowing = () => {};
/** Uses one listener for all, as a client only calls the latest one. */
function follow(client: RemoteMediaClient) {
  stopFollowing();
  // The position is null if the receiver has nothing to play.
  const tell = (position: number | null, duration: number) =>
    position !== null && progress.notify(position, duration);
  const subscription = client.onMediaProgressUpdated(tell);
  stopFollowing = () => subscription.remove();
  // iPhones only start reporting progress with the next status of the receiver.
  return client.requestStatus();
}

async function joinSession(started: CastSession | null) {
  session = started;
  if (started) ignoreErrors(() => follow(started.client));
  const connected = (await started?.getCastDevice()) ?? null;
  if (session === started) change({ connected, canPlay: Boolean(started) });
}

function leaveSession() {
  session = null;
  change({ connected: null, canPlay: false });
}

/** The Cast framework is only started by the first screen that needs to know about receivers. */
let isWatching = false;
function watch() {
  if (isWatching) return;
  isWatching = true;
  ignoreErrors(async () => {
    const discovery = GoogleCast.getDiscoveryManager();
    const sessions = GoogleCast.getSessionManager();
    discovery.onDevicesUpdated(showReceivers);
    sessions.onSessionStarted((started) => ignoreErrors(() => joinSession(started)));
    sessions.onSessionResumed((resumed) => ignoreErrors(() => joinSession(resumed)));
    sessions.onSessionEnded(leaveSession);
    showReceivers(await discovery.getDevices());
    await joinSession(await sessions.getCurrentCastSession());
  });
}

/** After sleeping, a phone takes a moment to learn what its receiver is doing. */
const STATUS_TIMEOUT = 3000;

const nextStatus = (client: RemoteMediaClient) =>
  new Promise<MediaStatus | void>((resolve) => {
    const news = client.onMediaStatusUpdated((status) => status && resolve(status));
    setTimeout(() => {
      news.remove();
      resolve();
    }, STATUS_TIMEOUT);
  });

export const cast: Cast = {
  state: () => state,
  onChange: (listener) => {
    watch();
    // iPhones only look for TVs when asked to, and only for a while.
    ignoreErrors(() => GoogleCast.getDiscoveryManager().startDiscovery());
    return changes.add(listener);
  },
  // iPhones return null where Android returns false.
  connect: async (deviceId) =>
    Boolean(await withFallback(() => GoogleCast.getSessionManager().startSession(deviceId), false)),
  disconnect: () => withFallback(() => GoogleCast.getSessionManager().endCurrentSession(true), undefined),
  play: async ({ url, startTime, id }) => {
    if (!session) return false;
    const mediaInfo = {
      contentUrl: url,
      contentType: 'video/mp4',
      hlsSegmentFormat: MediaHlsSegmentFormat.TS,
      hlsVideoSegmentFormat: MediaHlsVideoSegmentFormat.MPEG2_TS,
      customData: { id },
    };
    const { client } = session;
    return withFallback(async () => {
      await client.loadMedia({ mediaInfo, startTime });
      return true;
    }, false);
  },
  positionIn: async (id) => {
    if (!session) return undefined;
    const { client } = session;
    return withFallback(async () => {
      const status = (await withFallback(() => client.getMediaStatus(), null)) ?? (await nextStatus(client));
      // Another phone may have given it something else to play.
      const played: { id?: string } = status?.mediaInfo?.customData ?? {};
      return played.id === id ? ((await client.getStreamPosition()) ?? undefined) : undefined;
    }, undefined);
  },
  resume: () => ignoreErrors(() => session?.client.play()),
  onProgress: progress.add,
};
