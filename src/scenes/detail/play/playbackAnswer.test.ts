import { expect, test } from 'vitest';
import type { PlaybackResponse } from '@/constants/records';
import { parsePlaybackAnswer } from './playbackAnswer';

const REGION = 'This title is not available to watch in your region.';
const DEVICES = 'Only five devices are allowed to watch movie at a time';
const UNAVAILABLE = 'This video is unavailable at the moment. Please try again later.';

const refused = (message: string, isMaxDeviceReached = false) => ({
  kind: 'refused',
  message,
  isMaxDeviceReached,
});

test.each<[string, PlaybackResponse | undefined, object]>([
  ['no answer', undefined, refused('')],
  ['another region', { success: false, message: REGION }, refused(REGION)],
  [
    'nobody signed in',
    { status: 406, message: 'Content not allowed for non logged in user' },
    { kind: 'signIn' },
  ],
  ['too many devices', { status: 429, message: DEVICES }, refused(DEVICES, true)],
  ['a refusal without a word', { success: false }, refused('', true)],
  ['no right to watch', { success: false, message: 'Not in your plan' }, refused('Not in your plan')],
  ['no source', { msg: 'Gone', message: 'Other' }, refused('Gone')],
  [
    'a format that nobody knows',
    { playback: [{ format: 'VOD_TAPE', playback_url: 'x' }] },
    refused(UNAVAILABLE),
  ],
  [
    "a link into the partner's app",
    { playback: [{ format: 'DEEP_LINK', playback_url: 'zee5://1' }] },
    { kind: 'links', links: [{ format: 'DEEP_LINK', playback_url: 'zee5://1' }] },
  ],
])('recognises %s', (_case, answer, outcome) => expect(parsePlaybackAnswer(answer)).toEqual(outcome));

test('returns a stream with its licence server and subtitles', () => {
  const answer: PlaybackResponse = {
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
  expect(parsePlaybackAnswer(answer)).toEqual({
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

test('returns the token that one service sends with every stream', () => {
  const answer: PlaybackResponse = {
    playback: [{ playback_url: 'film.m3u8' }],
    values: { token: 't', kid: 'k' },
  };
  expect(parsePlaybackAnswer(answer, { name: 'LIONSGATE PLAY' })).toMatchObject({
    source: { url: 'film.m3u8', token: 't', kid: 'k' },
  });
});
