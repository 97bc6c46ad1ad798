import type shaka from 'shaka-player';
import { noteCaught } from '@/utils/caught';
import type { SubtitleFile, TrackChoice, VideoLoad, VideoProtection } from '../video/videoTypes';
import { onConnectionChange } from '../network';
import { licenceHeaders } from '../video/licenceHeaders';
import { isOffline } from '../whenConnected';
import { device } from './device';

declare module './device' {
  interface DeviceControls {
    /** The streams that are open, oldest first. They break off as when the network or the partner gives up. */
    streams: { breakOff(): void }[];
  }
}

const streams: typeof window.device.streams = [];
device.add('streams', streams);

export type VideoStream = {
  choose(audio: TrackChoice | undefined, subtitle: TrackChoice | undefined): void;
  close(): void;
};

type Source = { uri: string; protection?: VideoProtection; subtitles?: SubtitleFile[] };

type Events = { onLoad: (load: VideoLoad) => void; onError: (message: string) => void };

const KEY_SYSTEMS = { widevine: 'com.widevine.alpha', fairplay: 'com.apple.fps' };

/** Plays HLS, DASH and plain files in a video element. Once closed it reports nothing more. */
export function openStream(video: HTMLVideoElement, source: Source, events: Events): VideoStream {
  let player: shaka.Player | undefined;
  let isOpen = true;
  let isLoaded = false;
  let hasFailed = false;
  /** The line is down. As on phones, what has been loaded plays to its end, and only then the stream has failed. */
  let lineError: Error | undefined;
  const goOnLoading = () => {
    if (isOffline() || !lineError) return;
    lineError = undefined;
    player?.retryStreaming();
  };
  const stopListening = onConnectionChange(goOnLoading);
  // A stream that cannot be loaded says so in two ways.
  const fail = (error: Error) => {
    if (isOpen && !hasFailed) events.onError(error.message);
    hasFailed = true;
  };

  const load = async () => {
    const { uri, protection, subtitles = [] } = source;
    // A megabyte that only somebody who plays a video has to fetch.
    const { default: Shaka } = await import('shaka-player');
    if (!isOpen) return;
    Shaka.polyfill.installAll();
    const created = (player = new Shaka.Player());
    // The player keeps to itself what its listeners throw.
    const listen = (name: string, hear: (event: Event) => void) =>
      created.addEventListener(name, (event) => {
        try {
          hear(event as unknown as Event);
        } catch (error) {
          noteCaught(error);
        }
      });
    listen('error', (event) => {
      const { detail } = event as unknown as { detail: shaka.util.Error };
      // From the others the player recovers by itself.
      if (detail.severity !== Shaka.util.Error.Severity.CRITICAL) return;
      const { HTTP_ERROR, TIMEOUT } = Shaka.util.Error.Code;
      const hasNoAnswer = detail.code === HTTP_ERROR || detail.code === TIMEOUT;
      if (!hasNoAnswer || player?.isBuffering()) return fail(detail);
      lineError = detail;
      // Without this, a live stream would ask again every second.
      detail.handled = true;
    });
    listen('buffering', () => {
      if (!player?.isBuffering()) return;
      // The line can be up, if only a few pieces did not come. Without an answer now, the error above comes again.
      goOnLoading();
      if (lineError) fail(lineError);
    });
    // Subtitles of HLS learn their time from the pieces of video that come after them. With one chosen from the start,
    // those that are switched on when all pieces are there need not wait for another. A moment later, the player would
    // take the wish for a change of what it plays, and break off.
    listen('manifestparsed', () => {
      const preferredText = player?.getTextTracks().map(({ language }) => ({ language }));
      player?.configure({ preferredText });
    });
    player.configure({ streaming: { bufferingGoal: 50, rebufferingGoal: 2.5 } });
    if (protection?.licenseUrl) protect(Shaka, player, protection);
    await player.attach(video);
    await player.load(uri);
    for (const { uri: file, language, type, title } of subtitles) {
      const mimeType = type === 'application/x-subrip' ? 'text/srt' : type;
      await player
        .addTextTrackAsync(file, language, 'subtitles', mimeType, undefined, title)
        .catch(noteCaught);
    }
    // The stream goes to its own start when the element wakes up, and would undo a jump from before.
    if (!video.readyState) await new Promise((resolve) => video.addEventListener('loadedmetadata', resolve));
    if (!isOpen) return;
    isLoaded = true;
    events.onLoad({
      duration: video.duration,
      audioTracks: player.getAudioTracks().map(asTrack),
      textTracks: player.getTextTracks().map(asTrack),
    });
  };
  load().catch((error) => {
    noteCaught(error);
    fail(error);
  });
  const control = { breakOff: () => fail(new Error('The stream has broken off')) };
  streams.push(control);

  return {
    choose: (audio, subtitle) => {
      // A track that is chosen while the player looks for its first ones breaks off the load.
      if (!player || !isLoaded) return;
      const audioTrack = chosenTrack(player.getAudioTracks(), audio);
      if (audioTrack && !audioTrack.active) player.selectAudioTrack(audioTrack);
      player.selectTextTrack(chosenTrack(player.getTextTracks(), subtitle) ?? null);
    },
    close: () => {
      isOpen = false;
      stopListening();
      streams.splice(streams.indexOf(control), 1);
      void player?.destroy();
    },
  };
}

function protect(Shaka: typeof shaka, player: shaka.Player, protection: VideoProtection) {
  const keySystem = KEY_SYSTEMS[protection.kind];
  player.configure({
    drm: {
      servers: { [keySystem]: protection.licenseUrl },
      advanced: protection.certificateUrl
        ? { [keySystem]: { serverCertificateUri: protection.certificateUrl } }
        : {},
    },
  });
  player.getNetworkingEngine()?.registerRequestFilter((type, request) => {
    if (type === Shaka.net.NetworkingEngine.RequestType.LICENSE)
      Object.assign(request.headers, licenceHeaders(protection));
  });
}

type StreamTrack = { language: string; label: string | null };

const asTrack = ({ language, label }: StreamTrack, index: number) => ({
  index,
  language,
  title: label ?? undefined,
});

function chosenTrack<Track extends StreamTrack>(tracks: Track[], choice: TrackChoice | undefined) {
  switch (choice?.type) {
    case 'index':
      return tracks[Number(choice.value)];
    case 'language':
      return tracks.find((track) => track.language === choice.value);
    case 'title':
      return tracks.find((track) => track.label === choice.value);
  }
}
