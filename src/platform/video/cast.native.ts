import GoogleCast, {
  MediaHlsSegmentFormat,
  MediaHlsVideoSegmentFormat,
  type CastSession,
  type MediaStatus,
  type RemoteMediaClient,
} from 'react-native-google-cast';
import { createListenerList } from '@/utils/listenerList';
import type { Cast, CastReceiver, CastState } from './cast';
import { withFallback, callSdk } from '../sdkErrors';

let state: CastState = { receivers: [], connectedReceiver: null, canPlay: false };
let session: CastSession | null = null;
const changeListeners = createListenerList();
const progressListeners = createListenerList<[position: number, duration: number]>();

function updateState(changes: Partial<CastState>) {
  state = { ...state, ...changes };
  changeListeners.notify();
}

/** Removes duplicates, because Android lists a receiver once for each route to it. */
const setReceivers = (receivers: CastReceiver[]) =>
  updateState({
    receivers: [...new Map(receivers.map((receiver) => [receiver.deviceId, receiver])).values()],
  });

let unsubscribeFromProgress = () => {};
/** Registers a single listener for all callers, because a client only calls its latest listener. */
function subscribeToProgress(client: RemoteMediaClient) {
  unsubscribeFromProgress();
  // The position is null if the receiver isn't playing anything.
  const notifyListeners = (position: number | null, duration: number) =>
    position !== null && progressListeners.notify(position, duration);
  const subscription = client.onMediaProgressUpdated(notifyListeners);
  unsubscribeFromProgress = () => subscription.remove();
  // An iPhone only starts reporting progress after the receiver's next status, so request one.
  return client.requestStatus();
}

async function joinSession(newSession: CastSession | null) {
  session = newSession;
  if (newSession) callSdk(() => subscribeToProgress(newSession.client));
  const connectedReceiver = (await newSession?.getCastDevice()) ?? null;
  if (session === newSession) updateState({ connectedReceiver, canPlay: Boolean(newSession) });
}

function leaveSession() {
  session = null;
  updateState({ connectedReceiver: null, canPlay: false });
}

/** The SDK only starts when a screen first listens for receivers. */
let isSdkStarted = false;
function startSdk() {
  if (isSdkStarted) return;
  isSdkStarted = true;
  callSdk(async () => {
    const discovery = GoogleCast.getDiscoveryManager();
    const sessions = GoogleCast.getSessionManager();
    discovery.onDevicesUpdated(setReceivers);
    sessions.onSessionStarted((started) => callSdk(() => joinSession(started)));
    sessions.onSessionResumed((resumed) => callSdk(() => joinSession(resumed)));
    sessions.onSessionEnded(leaveSession);
    setReceivers(await discovery.getDevices());
    await joinSession(await sessions.getCurrentCastSession());
  });
}

/** In milliseconds. A phone that wakes up may take a moment to get the receiver's status. */
const STATUS_TIMEOUT = 3000;

const waitForStatus = (client: RemoteMediaClient) =>
  new Promise<MediaStatus | void>((resolve) => {
    const subscription = client.onMediaStatusUpdated((status) => status && resolve(status));
    setTimeout(() => {
      subscription.remove();
      resolve();
    }, STATUS_TIMEOUT);
  });

export const cast: Cast = {
  state: () => state,
  onChange: (listener) => {
    startSdk();
    // iPhones only search for receivers on request, and only for a while.
    callSdk(() => GoogleCast.getDiscoveryManager().startDiscovery());
    return changeListeners.add(listener);
  },
  // iPhones return null where Android returns false.
  connect: async (deviceId) =>
    Boolean(await withFallback(() => GoogleCast.getSessionManager().startSession(deviceId), false)),
  // `true` also stops the video on the receiver.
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
  getPosition: async (id) => {
    if (!session) return undefined;
    const { client } = session;
    return withFallback(async () => {
      const status =
        (await withFallback(() => client.getMediaStatus(), null)) ?? (await waitForStatus(client));
      // Another phone may have started a different video on the receiver.
      const currentMedia: { id?: string } = status?.mediaInfo?.customData ?? {};
      return currentMedia.id === id ? ((await client.getStreamPosition()) ?? undefined) : undefined;
    }, undefined);
  },
  resume: () => callSdk(() => session?.client.play()),
  onProgress: progressListeners.add,
};
