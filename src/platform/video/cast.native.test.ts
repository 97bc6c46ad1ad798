import { beforeEach, expect, test, vi } from 'vitest';
import { cast } from './cast.native';

const TV = { deviceId: 'tv', friendlyName: 'Living room', capabilities: ['VideoOut'] };

const castSdk = vi.hoisted(() => {
  const events: Record<string, (detail: unknown) => void> = {};
  const on = (event: string) => (listener: (detail: unknown) => void) => {
    events[event] = listener;
    return { remove: () => {} };
  };
  return {
    events,
    discovery: { startDiscovery: vi.fn(), getDevices: async () => [], onDevicesUpdated: on('devices') },
    sessions: {
      onSessionStarted: on('started'),
      onSessionResumed: on('resumed'),
      onSessionEnded: on('ended'),
      getCurrentCastSession: async () => null,
      startSession: vi.fn(),
    },
  };
});
vi.mock('react-native-google-cast', () => ({
  default: { getDiscoveryManager: () => castSdk.discovery, getSessionManager: () => castSdk.sessions },
  MediaHlsSegmentFormat: { TS: 'TS' },
  MediaHlsVideoSegmentFormat: { MPEG2_TS: 'MPEG2-TS' },
}));

const onChange = vi.fn();
let stopListening: () => void;
beforeEach(async () => {
  stopListening = cast.onChange(onChange);
  await vi.waitFor(() => expect(castSdk.events.ended).toBeDefined());
  return stopListening;
});

type ProgressListener = (position: number | null, duration: number | null) => void;

/** Connects the app to a receiver. Tests report its progress with `client.emitProgress`. */
async function startSession() {
  const removeListener = vi.fn();
  const client = {
    loadMedia: vi.fn(async () => {}),
    emitProgress: (() => {}) as ProgressListener,
    onMediaProgressUpdated: (listener: ProgressListener) => {
      client.emitProgress = listener;
      return { remove: removeListener };
    },
  };
  castSdk.events.started({ client, getCastDevice: async () => TV });
  await vi.waitFor(() => expect(cast.state()).toMatchObject({ connectedReceiver: TV, canPlay: true }));
  return { client, removeListener };
}

test('lists each receiver once', () => {
  castSdk.events.devices([TV, { ...TV }]);
  expect(cast.state()).toMatchObject({ receivers: [TV], connectedReceiver: null });
});

test('returns whether the app could connect to a receiver', async () => {
  // An iPhone returns null instead of false if the receiver is no longer available.
  castSdk.sessions.startSession.mockResolvedValueOnce(true).mockResolvedValueOnce(null);
  expect([await cast.connect('tv'), await cast.connect('gone')]).toEqual([true, false]);
});

test('returns whether the receiver has accepted a stream', async () => {
  expect(await cast.play({ url: 'a.m3u8', startTime: 0 })).toBe(false);
  const { client } = await startSession();
  expect(await cast.play({ url: 'a.m3u8', startTime: 7 })).toBe(true);
  client.loadMedia.mockRejectedValueOnce(new Error('2103'));
  expect(await cast.play({ url: 'b.m3u8', startTime: 0 })).toBe(false);
  castSdk.events.ended(null);
});

test('reports progress to each listener until it unsubscribes', async () => {
  const { client, removeListener } = await startSession();
  // The cast panel and the player both listen.
  const [panel, player] = [vi.fn(), vi.fn()];
  const [unsubscribePanel, unsubscribePlayer] = [panel, player].map(cast.onProgress);
  client.emitProgress(5, 60);
  unsubscribePanel();
  client.emitProgress(6, 60);
  client.emitProgress(null, null);
  expect(panel.mock.calls).toEqual([[5, 60]]);
  expect(player.mock.calls).toEqual([
    [5, 60],
    [6, 60],
  ]);
  unsubscribePlayer();
  castSdk.events.resumed({ client, getCastDevice: async () => TV });
  expect(removeListener).toHaveBeenCalledOnce();
});

test('has no connected receiver after the session ends', async () => {
  await startSession();
  castSdk.events.ended(null);
  expect(cast.state()).toMatchObject({ connectedReceiver: null, canPlay: false });
});

test('stops reporting changes to a listener that has unsubscribed', () => {
  onChange.mockClear();
  castSdk.events.devices([TV]);
  expect(onChange).toHaveBeenCalledOnce();
  stopListening();
  castSdk.events.devices([]);
  expect(onChange).toHaveBeenCalledOnce();
});

type Receiver = { status?: object; laterStatus?: object; position?: number | null };
const filmStatus = { mediaInfo: { customData: { id: 'film' } } };
test.each([
  ['the position of a film that the receiver is playing', { status: filmStatus }, 1800],
  ['the position even if the receiver reports its status late', { laterStatus: filmStatus }, 1800],
  [
    'the position even if the receiver first rejects the status request',
    { status: new Error('No session'), laterStatus: filmStatus },
    1800,
  ],
  ['position 0 for a film that has just started', { status: filmStatus, position: 0 }, 0],
  [
    'no position if the receiver is playing another film',
    { status: { mediaInfo: { customData: { id: 'other' } } } },
    undefined,
  ],
  ["no position if the receiver is playing another app's video", { status: { mediaInfo: {} } }, undefined],
  ['no position if the film has ended', { status: filmStatus, position: null }, undefined],
  ['no position if the receiver reports no status', {}, undefined],
])('returns %s', async (_case, receiver: Receiver, position) => {
  vi.useFakeTimers();
  const loadMedia = vi.fn(async (_request: object) => {});
  const client = {
    loadMedia,
    getMediaStatus: async () => {
      if (receiver.status instanceof Error) throw receiver.status;
      return receiver.status ?? null;
    },
    onMediaStatusUpdated: (listener: (status: unknown) => void) => {
      setTimeout(() => listener(null), 100);
      setTimeout(() => listener(receiver.laterStatus ?? null), 1000);
      return { remove: () => {} };
    },
    getStreamPosition: async () => (receiver.position === undefined ? 1800 : receiver.position),
  };
  castSdk.events.started({ client, getCastDevice: async () => TV });
  const result = cast.getPosition('film');
  await vi.runAllTimersAsync();
  expect(await result).toBe(position);

  await cast.play({ url: 'a.m3u8', startTime: 0, id: 'film' });
  expect(loadMedia.mock.calls[0][0]).toMatchObject(filmStatus);
  vi.useRealTimers();
});
