import type shaka from 'shaka-player';
import { logIfBug } from '@/utils/caughtErrors';
import type { SubtitleFile, TrackChoice, VideoLoad, VideoProtection } from '../video/videoTypes';
import { onConnectionChange } from '../network';
import { licenceHeaders } from '../video/licenceHeaders';
import { isOffline } from '../whenConnected';
import { device } from './device';

declare module './device' {
  interface DeviceControls {
    /** The open streams, oldest first. `breakOff` makes one fail as if the network or the partner gave up. */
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

/** Plays HLS, DASH and plain files in a video element. Reports nothing after `close`. */
export function openStream(video: HTMLVideoElement, source: Source, events: Events): VideoStream {
  let player: shaka.Player | undefined;
  let isOpen = true;
  let isLoaded = false;
  let hasFailed = false;
  /** Set while the connection is down. As on phones, the stream only fails once everything buffered has played. */
  let lineError: Error | undefined;
  const goOnLoading = () => {
    if (isOffline() || !lineError) return;
    lineError = undefined;
    player?.retryStreaming();
  };
  const stopListening = onConnectionChange(goOnLoading);
  // A stream that can't be loaded reports it twice.
  const fail = (error: Error) => {
    if (isOpen && !hasFailed) events.onError(error.message);
    hasFailed = true;
  };

  const load = async () => {
    const { uri, protection, subtitles = [] } = source;
    // A megabyte, so it is only loaded to play a video.
    const { default: Shaka } = await import('shaka-player');
    if (!isOpen) return;
    Shaka.polyfill.installAll();
    const created = (player = new Shaka.Player());
    // The player swallows errors in its listeners.
    const listen = (name: string, hear: (event: Event) => void) =>
      created.addEventListener(name, (event) => {
        try {
          hear(event as unknown as Event);
        } catch (error) {
          logIfBug(error);
        }
      });
    listen('error', (event) => {
      const { detail } = event as unknown as { detail: shaka.util.Error };
      // The player recovers from less severe errors by itself.
      if (detail.severity !== Shaka.util.Error.Severity.CRITICAL) return;
      const { HTTP_ERROR, TIMEOUT } = Shaka.util.Error.Code;
      const hasNoAnswer = detail.code === HTTP_ERROR || detail.code === TIMEOUT;
      if (!hasNoAnswer || player?.isBuffering()) return fail(detail);
      lineError = detail;
      // Otherwise, a live stream would retry every second.
      detail.handled = true;
    });
    listen('buffering', () => {
      if (!player?.isBuffering()) return;
      // The connection may be up, if only a few segments have failed. If the retry fails too, the error event above
      // follows.
      goOnLoading();
      if (lineError) fail(lineError);
    });
    // HLS subtitles get their timing from the video segments that load after them. With a text track selected from the
    // start, subtitles can be switched on even when all segments have loaded. If this were set any later, the player
    // would take it for a change of tracks, and abort.
    listen('manifestparsed', () => {
      const preferredText = player?.getTextTracks().map(({ language }) => ({ language }));
      player?.configure({ preferredText });
    });
    player.configure({ streaming: { bufferingGoal: 50, rebufferingGoal: 2.5 } });
    if (protection?.licenseUrl) configureDrm(Shaka, player, protection);
    await player.attach(video);
    await player.load(uri);
    for (const { uri: file, language, type, title } of subtitles) {
      const mimeType = type === 'application/x-subrip' ? 'text/srt' : type;
      await player.addTextTrackAsync(file, language, 'subtitles', mimeType, undefined, title).catch(logIfBug);
    }
    // Once the element has its metadata, the stream seeks to its own start, which would undo an earlier seek.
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
    logIfBug(error);
    fail(error);
  });
  const control = { breakOff: () => fail(new Error('The stream has broken off')) };
  streams.push(control);

  return {
    choose: (audio, subtitle) => {
      // Selecting a track while the player is still picking its first ones would abort the load.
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

function configureDrm(Shaka: typeof shaka, player: shaka.Player, protection: VideoProtection) {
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
