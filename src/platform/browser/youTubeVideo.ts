import { config } from '../config';
import type { YouTubeHandlers, YouTubeState, YouTubeVideoHandle } from '../video/youTubeTypes';
import { openSamplePlayer } from './sampleYouTube';

type PlayerOptions = YouTubeHandlers & { videoId: string; hasControls: boolean };

/** Opens YouTube's player in the host element, or a fake one if it's a sample video or YouTube can't be reached. */
export async function openYouTubePlayer(
  host: HTMLElement,
  options: PlayerOptions,
): Promise<YouTubeVideoHandle> {
  const YT = usesSampleServer ? null : await loadYouTubeApi();
  return YT ? openIframePlayer(YT, host, options) : openSamplePlayer(host, options.videoId, options);
}

/** Whether the app shows the sample catalogue, whose videos don't exist on YouTube. */
export const usesSampleServer = new URL(config.APP_API_URL, location.href).origin === location.origin;

type IframePlayer = {
  playVideo(): void;
  pauseVideo(): void;
  seekTo(position: number, allowSeekAhead: boolean): void;
  getDuration(): number;
  getCurrentTime(): number;
  destroy(): void;
};

type YouTubeApi = { Player: new (host: HTMLElement, options: object) => IframePlayer };

const STATES: Record<string, YouTubeState> = {
  '-1': 'unstarted',
  '0': 'ended',
  '1': 'playing',
  '2': 'paused',
  '3': 'buffering',
  '5': 'video cued',
};

const ERRORS: Record<string, string> = {
  '2': 'invalid_parameter',
  '5': 'HTML5_error',
  '100': 'video_not_found',
  '101': 'embed_not_allowed',
  '150': 'embed_not_allowed',
};

let api: Promise<YouTubeApi | null> | undefined;

function loadYouTubeApi(): Promise<YouTubeApi | null> {
  api ??= new Promise((resolve) => {
    const youTubeWindow = window as { YT?: YouTubeApi; onYouTubeIframeAPIReady?: () => void };
    youTubeWindow.onYouTubeIframeAPIReady = () => resolve(youTubeWindow.YT ?? null);
    const script = document.createElement('script');
    script.src = 'https://www.youtube.com/iframe_api';
    script.onerror = () => resolve(null);
    document.head.append(script);
    setTimeout(() => resolve(null), 5000);
  });
  return api;
}

function openIframePlayer(
  YT: YouTubeApi,
  host: HTMLElement,
  { videoId, hasControls, ...handlers }: PlayerOptions,
): Promise<YouTubeVideoHandle> {
  return new Promise((resolve) => {
    const playerElement = document.createElement('div');
    host.replaceChildren(playerElement);
    const player = new YT.Player(playerElement, {
      width: '100%',
      height: '100%',
      videoId,
      playerVars: {
        playsinline: 1,
        rel: 0,
        controls: Number(hasControls),
      },
      events: {
        onReady: () => {
          handlers.onReady();
          resolve({
            play: () => player.playVideo(),
            pause: () => player.pauseVideo(),
            seek: (position) => player.seekTo(position, true),
            duration: () => player.getDuration(),
            currentTime: () => player.getCurrentTime(),
            close: () => player.destroy(),
          });
        },
        onStateChange: ({ data }: { data: number }) => handlers.onChangeState(STATES[data]),
        onError: ({ data }: { data: number }) => handlers.onError(ERRORS[data] ?? String(data)),
      },
    });
  });
}
