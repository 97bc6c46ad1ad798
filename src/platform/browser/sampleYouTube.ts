import { deviceControls } from './device';
import { createHtmlElement } from './sheet';
import type { YouTubeHandlers, YouTubeVideoHandle } from '../video/youTubeTypes';

declare module './device' {
  interface DeviceControls {
    youTube: {
      /** The duration in seconds of all videos opened from now on. */
      duration: number;
      /** The open players, oldest first. */
      players: (YouTubeVideoHandle & { fail(error: string): void })[];
      /** IDs of videos that the player reports as not found. */
      missing: string[];
    };
  }
}

const controls: typeof window.device.youTube = { duration: 30, players: [], missing: [] };
deviceControls.add('youTube', controls);

/** The sample server has thumbnails under "/youtube", with the same paths as on YouTube. */
export const getSampleThumbnailUrl = (id: string) => `${location.origin}/youtube/vi/${id}/hqdefault.jpg`;

/** Opens a simulated player, which reports the same events as YouTube's. */
export function openSamplePlayer(
  host: HTMLElement,
  videoId: string,
  handlers: YouTubeHandlers,
): YouTubeVideoHandle {
  const duration = controls.duration;
  let position = 0;
  let startedAt: number | undefined;

  const button = createHtmlElement('button', {
    type: 'button',
    onclick: () => (startedAt === undefined ? play() : pause()),
  });
  const timeLabel = createHtmlElement('span');
  const progressBar = createHtmlElement('i');
  const playerElement = createHtmlElement('div');
  playerElement.dataset.testid = `video ${videoId}`;
  host.replaceChildren(playerElement);
  playerElement.append(button, timeLabel, progressBar);
  playerElement.style.cssText =
    'position: relative; width: 100%; height: 100%; overflow: hidden; color: #fff; font: 12px/16px IBMPlexSans-Regular, system-ui';
  button.style.cssText =
    'position: absolute; inset: 0; margin: auto; width: 60px; height: 42px; border: 0; border-radius: 12px; background: #e3120b; color: #fff; font-size: 18px; cursor: pointer';
  timeLabel.style.cssText =
    'position: absolute; left: 12px; bottom: 10px; padding: 0 5px; border-radius: 4px; background: #0009';
  progressBar.style.cssText = 'position: absolute; left: 0; bottom: 0; height: 3px; background: #e3120b';

  const getPosition = () =>
    Math.min(duration, position + (startedAt === undefined ? 0 : (Date.now() - startedAt) / 1000));
  const render = () => {
    const hue = [...videoId].reduce((sum, character) => sum * 7 + character.charCodeAt(0), 0) % 360;
    // Each video has its own colour, in case it has no thumbnail.
    playerElement.style.background = `url(${getSampleThumbnailUrl(videoId)}) center / cover, radial-gradient(circle at 70% 20%, hsl(${hue} 70% 45%), hsl(${(hue + 60) % 360} 60% 12%) 75%)`;
    button.textContent = startedAt === undefined ? '▶' : '❚❚';
    // Like YouTube's button, it's hidden during playback, unless it has keyboard focus.
    button.style.opacity = startedAt === undefined || button.matches(':focus-visible') ? '1' : '0';
    button.ariaLabel = startedAt === undefined ? 'Play video' : 'Pause video';
    timeLabel.textContent = `${formatTime(getPosition())} / ${formatTime(duration)}`;
    progressBar.style.width = `${(getPosition() / duration) * 100}%`;
  };
  const play = () => {
    if (startedAt !== undefined) return;
    if (getPosition() >= duration) position = 0;
    startedAt = Date.now();
    handlers.onChangeState('buffering');
    handlers.onChangeState('playing');
    render();
  };
  const pause = () => {
    if (startedAt === undefined) return;
    position = getPosition();
    startedAt = undefined;
    handlers.onChangeState('paused');
    render();
  };
  const update = () => {
    if (startedAt !== undefined && getPosition() >= duration) {
      position = duration;
      startedAt = undefined;
      handlers.onChangeState('ended');
    }
    render();
  };
  const timer = setInterval(update, 250);

  const video = {
    play,
    pause,
    seek: (newPosition: number) => {
      position = Math.min(Math.max(newPosition, 0), duration);
      if (startedAt !== undefined) startedAt = Date.now();
      update();
    },
    duration: () => duration,
    currentTime: getPosition,
    close: () => {
      clearInterval(timer);
      controls.players.splice(controls.players.indexOf(video), 1);
      host.replaceChildren();
    },
    fail: handlers.onError,
  };
  controls.players.push(video);
  render();
  handlers.onReady();
  if (controls.missing.includes(videoId)) handlers.onError('video_not_found');
  else handlers.onChangeState('video cued');
  return video;
}

const formatTime = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
