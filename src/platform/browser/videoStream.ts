import type shaka from 'shaka-player';
import { logIfBug } from '@/utils/caughtErrors';
import type { SubtitleFile, TrackChoice, LoadedVideo, VideoProtection } from '../video/videoTypes';
import { onConnectionChange } from '../network';
import { getLicenseHeaders } from '../video/licenseHeaders';
import { isOffline } from '../whenConnected';
import { deviceControls } from './device';

declare module './device' {
  interface DeviceControls {
    /** The open streams, oldest first. `interrupt` simulates a failure during playback. */
    streams: { interrupt(): void }[];
  }
}

const streams: typeof window.device.streams = [];
deviceControls.add('streams', streams);

export type VideoStream = {
  selectTracks(choices: { selectedAudio?: TrackChoice; selectedSubtitle?: TrackChoice }): void;
  close(): void;
};

type Source = { uri: string; protection?: VideoProtection; subtitles?: SubtitleFile[] };

type StreamHandlers = { onLoad: (video: LoadedVideo) => void; onError: (message: string) => void };

const KEY_SYSTEMS = { widevine: 'com.widevine.alpha', fairplay: 'com.apple.fps' };

/** Plays an HLS or DASH stream or a video file in a video element. Reports nothing after `close`. */
export function openStream(video: HTMLVideoElement, source: Source, handlers: StreamHandlers): VideoStream {
  let player: shaka.Player | undefined;
  let isOpen = true;
  let isLoaded = false;
  let hasFailed = false;
  /** Set while segments can't be loaded. As on phones, the stream only fails once the buffer is empty. */
  let connectionError: Error | undefined;
  const resumeLoading = () => {
    if (isOffline() || !connectionError) return;
    connectionError = undefined;
    player?.retryStreaming();
  };
  const stopListening = onConnectionChange(resumeLoading);
  // If a stream can't be loaded, the player both fires an error event and rejects, so only the first error is reported.
  const fail = (error: Error) => {
    if (isOpen && !hasFailed) handlers.onError(error.message);
    hasFailed = true;
  };

  const load = async () => {
    const { uri, protection, subtitles = [] } = source;
    // The player is a megabyte of code, so it is only loaded when a video plays.
    const { default: Shaka } = await import('shaka-player');
    if (!isOpen) return;
    Shaka.polyfill.installAll();
    const newPlayer = (player = new Shaka.Player());
    // The player ignores errors that its listeners throw.
    const listen = (name: string, listener: (event: Event) => void) =>
      newPlayer.addEventListener(name, (event) => {
        try {
          listener(event as unknown as Event);
        } catch (error) {
          logIfBug(error);
        }
      });
    listen('error', (event) => {
      const { detail } = event as unknown as { detail: shaka.util.Error };
      // The player recovers from less severe errors by itself.
      if (detail.severity !== Shaka.util.Error.Severity.CRITICAL) return;
      const { HTTP_ERROR, TIMEOUT } = Shaka.util.Error.Code;
      const isConnectionError = detail.code === HTTP_ERROR || detail.code === TIMEOUT;
      if (!isConnectionError || player?.isBuffering()) return fail(detail);
      connectionError = detail;
      // Mark the error as handled, or the player retries a live stream every second.
      detail.handled = true;
    });
    listen('buffering', () => {
      if (!player?.isBuffering()) return;
      // The buffer is empty. Retry if there is a connection, because only a few segments may have failed. If that
      // fails too, the listener above reports it.
      resumeLoading();
      if (connectionError) fail(connectionError);
    });
    // Select a text track now. HLS subtitles get their timing from the video segments that load after them, so they
    // wouldn't appear if the user turned them on after the last segment. Selecting a track later in the loading process
    // would abort it.
    listen('manifestparsed', () => {
      const preferredText = player?.getTextTracks().map(({ language }) => ({ language }));
      player?.configure({ preferredText });
    });
    player.configure({ streaming: { bufferingGoal: 50, rebufferingGoal: 2.5 } });
    if (protection?.licenseUrl) configureDrm(Shaka, player, protection);
    await player.attach(video);
    await player.load(uri);
    for (const { uri: subtitleUri, language, type, title } of subtitles) {
      const mimeType = type === 'application/x-subrip' ? 'text/srt' : type;
      await player
        .addTextTrackAsync(subtitleUri, language, 'subtitles', mimeType, undefined, title)
        .catch(logIfBug);
    }
    // When the element gets its metadata, the player seeks to the start of the stream. Only call `onLoad` after that,
    // because the app then seeks to the resume position.
    if (!video.readyState) await new Promise((resolve) => video.addEventListener('loadedmetadata', resolve));
    if (!isOpen) return;
    isLoaded = true;
    handlers.onLoad({
      duration: video.duration,
      audioTracks: player.getAudioTracks().map(toMediaTrack),
      textTracks: player.getTextTracks().map(toMediaTrack),
    });
  };
  load().catch((error) => {
    logIfBug(error);
    fail(error);
  });
  const control = { interrupt: () => fail(new Error('The stream was interrupted')) };
  streams.push(control);

  return {
    selectTracks: ({ selectedAudio, selectedSubtitle }) => {
      // Selecting a track while the player is still choosing its initial ones would abort loading.
      if (!player || !isLoaded) return;
      const audioTrack = findChosenTrack(player.getAudioTracks(), selectedAudio);
      if (audioTrack && !audioTrack.active) player.selectAudioTrack(audioTrack);
      player.selectTextTrack(findChosenTrack(player.getTextTracks(), selectedSubtitle) ?? null);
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
      Object.assign(request.headers, getLicenseHeaders(protection));
  });
}

type StreamTrack = { language: string; label: string | null };

const toMediaTrack = ({ language, label }: StreamTrack, index: number) => ({
  index,
  language,
  title: label ?? undefined,
});

function findChosenTrack<Track extends StreamTrack>(tracks: Track[], choice: TrackChoice | undefined) {
  switch (choice?.type) {
    case 'index':
      return tracks[Number(choice.value)];
    case 'language':
      return tracks.find((track) => track.language === choice.value);
    case 'title':
      return tracks.find((track) => track.label === choice.value);
  }
}
