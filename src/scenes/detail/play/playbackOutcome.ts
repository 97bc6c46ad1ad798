import { VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { requiresSignIn } from '@/components/player/playbackRequest';
import type { VideoMeta } from '@/components/player/playerTypes';
import type { PlaybackResponse, PlaybackSource, ProviderRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { SUBSCRIPTION_OTTS } from '@/utils/knownServices';
import { getLanguageCode } from '@/utils/languages';

const REGION_BLOCKED_MESSAGE = 'This title is not available to watch in your region.';

/** Why a title doesn't play. The message is "" if the server sent none. */
export type PlaybackRefusal = { message: string; isMaxDeviceReached: boolean };

export type PartnerPlaybackOutcome =
  | { kind: 'stream'; source: VideoMeta }
  /** The partner's own app or site plays the title. */
  | { kind: 'links'; links: PlaybackSource[] }
  | { kind: 'signIn' }
  | ({ kind: 'refused' } & PlaybackRefusal);

const createRefusal = (message = '', { isMaxDeviceReached = false } = {}): PartnerPlaybackOutcome => ({
  kind: 'refused',
  message,
  isMaxDeviceReached,
});

/** Interprets the response to a request for a stream. A missing response counts as a refusal. */
export function parsePlaybackResponse(
  response: PlaybackResponse | undefined,
  service?: ProviderRecord,
): PartnerPlaybackOutcome {
  if (!response) return createRefusal();
  const { success, status, message, msg, playback } = response;
  if (requiresSignIn(response)) return { kind: 'signIn' };
  if (success === false && message === REGION_BLOCKED_MESSAGE) return createRefusal(message);
  if (status === 429) return createRefusal(message, { isMaxDeviceReached: true });
  // In practice, refusals without a message are about the number of devices.
  if (success === false) {
    const isMaxDeviceReached = !message || message.startsWith('Only five devices');
    return createRefusal(message, { isMaxDeviceReached });
  }
  const playbackSource = playback?.[0];
  if (!playbackSource) return createRefusal(msg || message);

  if (service?.name?.toLowerCase().includes(SUBSCRIPTION_OTTS.LIONSGATE))
    return { kind: 'stream', source: createTokenStream(playbackSource, response) };
  switch (playbackSource.format) {
    case 'VOD_HLS':
    case 'VOD_DASH':
      return {
        kind: 'stream',
        source:
          platformName() === 'ios'
            ? { url: playbackSource.playback_url }
            : createWidevineStream(playbackSource, response),
      };
    case 'DEEP_LINK':
    case 'DEEP_LINK_WEB':
      return { kind: 'links', links: playback };
    default:
      return createRefusal(VIDEO_UNAVAILABLE_MESSAGE);
  }
}

const createWidevineStream = (
  { playback_url, keys }: PlaybackSource,
  { subtitles = [] }: PlaybackResponse,
): VideoMeta => ({
  url: playback_url,
  drm: 'widevine',
  licenseUrl: keys?.find(({ license_url }) => license_url?.includes('widevine'))?.license_url,
  subtitles: subtitles.map(({ language, content = '' }) => ({
    language: language ? getLanguageCode(language) : '',
    title: language ?? '',
    type: content.includes('.srt') ? 'application/x-subrip' : 'text/vtt',
    uri: content,
  })),
});

/** For Lionsgate, whose own licence servers require a token for every stream. */
const createTokenStream = ({ playback_url }: PlaybackSource, { values }: PlaybackResponse): VideoMeta => ({
  url: playback_url,
  drm: platformName() === 'ios' ? 'fairplay' : 'widevine',
  licenseUrl: config.LIONSGATE_LICENSE_URL,
  certificateUrl: config.LIONSGATE_CERTIFICATE_URL,
  token: values?.token,
  kid: values?.kid,
});
