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

  // Android answers that it has chosen the receiver, an iPhone nothing when it has gone meanwhile.
  google.sessions.startSession.mockResolvedValueOnce(true).mockResolvedValueOnce(null);
  expect([await cast.connect('tv'), await cast.connect('gone')]).toEqual([true, false]);

  const removed = vi.fn();
  const client = {
    loadMedia: vi.fn(async () => {}),
    onMediaProgressUpdated: (listener: (position: number, duration: number) => void) => {
      listener(5, 60);
      return { remove: removed };
    },
  };
  google.events.started({ client, getCastDevice: async () => TV });
  await vi.waitFor(() => expect(cast.state()).toMatchObject({ connected: TV, canPlay: true }));
  expect(await cast.play({ url: 'a.m3u8', startTime: 7 })).toBe(true);
  client.loadMedia.mockRejectedValueOnce(new Error('2103'));
  expect(await cast.play({ url: 'b.m3u8', startTime: 0 })).toBe(false);

  const progress = vi.fn();
  cast.onProgress(progress)();
  expect(progress).toHaveBeenCalledWith(5, 60);
  expect(removed).toHaveBeenCalledOnce();

  google.events.ended(null);
  expect(cast.state()).toMatchObject({ connected: null, canPlay: false });
  const times = changed.mock.calls.length;
  stop();
  google.events.devices([]);
  expect(changed).toHaveBeenCalledTimes(times);
});
