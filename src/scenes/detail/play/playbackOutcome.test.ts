import { expect, test } from 'vitest';
import type { PlaybackResponse } from '@/constants/records';
import { parsePlaybackResponse } from './playbackOutcome';

const REGION_MESSAGE = 'This title is not available to watch in your region.';
const DEVICES_MESSAGE = 'Only five devices are allowed to watch movie at a time';
const UNAVAILABLE_MESSAGE = 'This video is unavailable at the moment. Please try again later.';

const createRefusal = (message: string, isMaxDeviceReached = false) => ({
  kind: 'refused',
  message,
  isMaxDeviceReached,
});

test.each<[string, PlaybackResponse | undefined, object]>([
  ['no response', undefined, createRefusal('')],
  [
    'a title that is blocked in this region',
    { success: false, message: REGION_MESSAGE },
    createRefusal(REGION_MESSAGE),
  ],
  [
    'a user who has to sign in',
    { status: 406, message: 'Content not allowed for non logged in user' },
    { kind: 'signIn' },
  ],
  ['too many devices', { status: 429, message: DEVICES_MESSAGE }, createRefusal(DEVICES_MESSAGE, true)],
  ['a refusal without a message', { success: false }, createRefusal('', true)],
  [
    'a title outside the plan',
    { success: false, message: 'Not in your plan' },
    createRefusal('Not in your plan'),
  ],
  ['a response without a stream', { msg: 'Gone', message: 'Other' }, createRefusal('Gone')],
  [
    'an unknown format',
    { playback: [{ format: 'VOD_TAPE', playback_url: 'x' }] },
    createRefusal(UNAVAILABLE_MESSAGE),
  ],
  [
    "a link into the partner's app",
    { playback: [{ format: 'DEEP_LINK', playback_url: 'zee5://1' }] },
    { kind: 'links', links: [{ format: 'DEEP_LINK', playback_url: 'zee5://1' }] },
  ],
])('interprets %s', (_case, response, outcome) => expect(parsePlaybackResponse(response)).toEqual(outcome));

test('returns a stream with its licence server and subtitles', () => {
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

test('returns the token for the licence server', () => {
  const response: PlaybackResponse = {
    playback: [{ playback_url: 'film.m3u8' }],
    values: { token: 't', kid: 'k' },
  };
  expect(parsePlaybackResponse(response, { name: 'LIONSGATE PLAY' })).toMatchObject({
    source: { url: 'film.m3u8', token: 't', kid: 'k' },
  });
});
