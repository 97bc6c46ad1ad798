import { expect, test, vi } from 'vitest';
import { cast } from './cast.native';

const TV = { deviceId: 'tv', friendlyName: 'Living room', capabilities: ['VideoOut'] };

const google = vi.hoisted(() => {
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
  default: { getDiscoveryManager: () => google.discovery, getSessionManager: () => google.sessions },
  MediaHlsSegmentFormat: { TS: 'TS' },
  MediaHlsVideoSegmentFormat: { MPEG2_TS: 'MPEG2-TS' },
}));

test('a receiver is connected once its session runs, and plays until that ends', async () => {
  const changed = vi.fn();
  const stop = cast.onChange(changed);
  await vi.waitFor(() => expect(google.events.ended).toBeDefined());
  google.events.devices([TV, { ...TV }]);
  expect(cast.state()).toMatchObject({ receivers: [TV], connected: null });
  expect(await cast.play({ url: 'a.m3u8', startTime: 0 })).toBe(false);

  // Android returns true when it has selected the receiver. An iPhone returns null if the receiver has gone.
  google.sessions.startSession.mockResolvedValueOnce(true).mockResolvedValueOnce(null);
  expect([await cast.connect('tv'), await cast.connect('gone')]).toEqual([true, false]);

  const removed = vi.fn();
  let tellProgress = (..._news: [position: number | null, duration: number | null]) => {};
  const client = {
    loadMedia: vi.fn(async () => {}),
    onMediaProgressUpdated: (listener: typeof tellProgress) => {
      tellProgress = listener;
      return { remove: removed };
    },
  };
  google.events.started({ client, getCastDevice: async () => TV });
  await vi.waitFor(() => expect(cast.state()).toMatchObject({ connected: TV, canPlay: true }));
  expect(await cast.play({ url: 'a.m3u8', startTime: 7 })).toBe(true);
  client.loadMedia.mockRejectedValueOnce(new Error('2103'));
  expect(await cast.play({ url: 'b.m3u8', startTime: 0 })).toBe(false);

  // The TV panel and the player both listen, and one must keep getting updates after the other has stopped.
  const [panel, player] = [vi.fn(), vi.fn()];
  const stops = [panel, player].map(cast.onProgress);
  tellProgress(5, 60);
  stops[0]();
  tellProgress(6, 60);
  tellProgress(null, null);
  expect(panel.mock.calls).toEqual([[5, 60]]);
  expect(player.mock.calls).toEqual([
    [5, 60],
    [6, 60],
  ]);
  google.events.resumed({ client, getCastDevice: async () => TV });
  expect(removed).toHaveBeenCalledOnce();

  google.events.ended(null);
  expect(cast.state()).toMatchObject({ connected: null, canPlay: false });
  const times = changed.mock.calls.length;
  stop();
  google.events.devices([]);
  expect(changed).toHaveBeenCalledTimes(times);
});

type Receiver = { status?: object; news?: object; position?: number | null };
const status = { mediaInfo: { customData: { id: 'film' } } };
test.each([
  ['plays it', { status }, 1800],
  ['tells so a moment later', { news: status }, 1800],
  [
    'cannot be asked yet, and tells so a moment later',
    { status: new Error('No session'), news: status },
    1800,
  ],
  ['has begun it', { status, position: 0 }, 0],
  ['plays something else', { status: { mediaInfo: { customData: { id: 'other' } } } }, undefined],
  ['plays what another app has sent', { status: { mediaInfo: {} } }, undefined],
  ['has played it to its end', { status, position: null }, undefined],
  ['has nothing to tell', {}, undefined],
])('the position of a film on a receiver that %s', async (_what, receiver: Receiver, position) => {
  vi.useFakeTimers();
  const loadMedia = vi.fn(async (_request: object) => {});
  const client = {
    loadMedia,
    getMediaStatus: async () => {
      if (receiver.status instanceof Error) throw receiver.status;
      return receiver.status ?? null;
    },
    onMediaStatusUpdated: (listener: (news: unknown) => void) => {
      setTimeout(() => listener(null), 100);
      setTimeout(() => listener(receiver.news ?? null), 1000);
      return { remove: () => {} };
    },
    getStreamPosition: async () => (receiver.position === undefined ? 1800 : receiver.position),
  };
  google.events.started({ client, getCastDevice: async () => TV });
  const answer = cast.positionIn('film');
  await vi.runAllTimersAsync();
  expect(await answer).toBe(position);

  await cast.play({ url: 'a.m3u8', startTime: 0, id: 'film' });
  expect(loadMedia.mock.calls[0][0]).toMatchObject(status);
  vi.useRealTimers();
});
