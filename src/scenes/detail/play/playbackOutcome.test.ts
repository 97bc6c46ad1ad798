import { expect, test } from 'vitest';
import type { PlaybackResponse } from '@/constants/records';
import { parsePlaybackResponse } from './playbackOutcome';

const REGION_MESSAGE = 'This title is not available to watch in your region.';
const DEVICES_MESSAGE = 'Only five devices are allowed to watch movie at a time';
const UNAVAILABLE_MESSAGE = 'This video is unavailable at the moment. Please try again later.';

const createRefusal = (message: string, { isMaxDeviceReached = false } = {}) => ({
  kind: 'refused',
  message,
  isMaxDeviceReached,
});

test.each<[string, PlaybackResponse | undefined, object]>([
  ['there is no response', undefined, createRefusal('')],
  [
    'the title is blocked in the region',
    { success: false, message: REGION_MESSAGE },
    createRefusal(REGION_MESSAGE),
  ],
  [
    'too many devices are in use',
    { status: 429, message: DEVICES_MESSAGE },
    createRefusal(DEVICES_MESSAGE, { isMaxDeviceReached: true }),
  ],
  [
    'the server gives no reason, which usually means too many devices',
    { success: false },
    createRefusal('', { isMaxDeviceReached: true }),
  ],
  [
    "the user's plan doesn't include the title",
    { success: false, message: 'Not in your plan' },
    createRefusal('Not in your plan'),
  ],
  ['the response has a `msg` instead of a stream', { msg: 'Gone', message: 'Other' }, createRefusal('Gone')],
  [
    'the format is unknown',
    { playback: [{ format: 'VOD_TAPE', playback_url: 'x' }] },
    createRefusal(UNAVAILABLE_MESSAGE),
  ],
])('refuses playback if %s', (_case, response, refusal) =>
  expect(parsePlaybackResponse(response)).toEqual(refusal),
);

test('requires a sign-in if only signed-in users may play the title', () => {
  const response = { status: 406, message: 'Content not allowed for non logged in user' };
  expect(parsePlaybackResponse(response)).toEqual({ kind: 'signIn' });
});

test("returns links to the partner's app", () => {
  const playback = [{ format: 'DEEP_LINK', playback_url: 'zee5://1' }];
  expect(parsePlaybackResponse({ playback })).toEqual({ kind: 'links', links: playback });
});

test('returns a stream with its Widevine licence server and subtitles', () => {
  const response: PlaybackResponse = {
    playback: [
      {
        format: 'VOD_DASH',
        playback_url: 'film.mpd',
        keys: [{ license_url: 'https://playready.example' }, { license_url: 'https://widevine.example' }],
      },
    ],
    subtitles: [
      { language: 'Hindi', content: 'a.srt' },
      { language: 'Whistling', content: 'b.vtt' },
    ],
  };
  expect(parsePlaybackResponse(response)).toEqual({
    kind: 'stream',
    source: {
      url: 'film.mpd',
      drm: 'widevine',
      licenseUrl: 'https://widevine.example',
      subtitles: [
        { language: 'hi', title: 'Hindi', type: 'application/x-subrip', uri: 'a.srt' },
        { language: '', title: 'Whistling', type: 'text/vtt', uri: 'b.vtt' },
      ],
    },
  });
});

test('returns a Lionsgate stream with the token for its licence server', () => {
  const response: PlaybackResponse = {
    playback: [{ playback_url: 'film.m3u8' }],
    values: { token: 't', kid: 'k' },
  };
  expect(parsePlaybackResponse(response, { name: 'LIONSGATE PLAY' })).toMatchObject({
    source: { url: 'film.m3u8', token: 't', kid: 'k' },
  });
});
