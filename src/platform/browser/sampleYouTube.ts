import { device } from './device';
import { element } from './sheet';
import type { YouTubeEvents, YouTubeVideo } from '../video/youTubeTypes';

declare module './device' {
  interface DeviceControls {
    youTube: {
      /** Duration in seconds. Applies to videos opened after it is set. */
      duration: number;
      /** The open players, oldest first. */
      players: (YouTubeVideo & { fail(error: string): void })[];
      /** IDs of videos that can't be played. */
      missing: string[];
    };
  }
}

const controls: typeof window.device.youTube = { duration: 30, players: [], missing: [] };
device.add('youTube', controls);

/** The sample server has thumbnails under "/youtube", with the same paths as on YouTube. */
export const sampleThumbnail = (id: string) => `${location.origin}/youtube/vi/${id}/hqdefault.jpg`;

/** A fake player. It shows a thumbnail and keeps time, so that everything around it behaves as usual. */
export function playSampleVideo(host: HTMLElement, videoId: string, events: YouTubeEvents): YouTubeVideo {
  const duration = controls.duration;
  let position = 0;
  let startedAt: number | undefined;

  const button = element('button', {
    type: 'button',
    onclick: () => (startedAt === undefined ? play() : pause()),
  });
  const time = element('span');
  const bar = element('i');
  const screen = element('div');
  screen.dataset.testid = `video ${videoId}`;
  host.replaceChildren(screen);
  screen.append(button, time, bar);
  screen.style.cssText =
    'position: relative; width: 100%; height: 100%; overflow: hidden; color: #fff; font: 12px/16px IBMPlexSans-Regular, system-ui';
  button.style.cssText =
    'position: absolute; inset: 0; margin: auto; width: 60px; height: 42px; border: 0; border-radius: 12px; background: #e3120b; color: #fff; font-size: 18px; cursor: pointer';
  time.style.cssText =
    'position: absolute; left: 12px; bottom: 10px; padding: 0 5px; border-radius: 4px; background: #0009';
  bar.style.cssText = 'position: absolute; left: 0; bottom: 0; height: 3px; background: #e3120b';

  const now = () =>
    Math.min(duration, position + (startedAt === undefined ? 0 : (Date.now() - startedAt) / 1000));
  const draw = () => {
    const hue = [...videoId].reduce((sum, letter) => sum * 7 + letter.charCodeAt(0), 0) % 360;
    // Each video has its own colour, in case it has no thumbnail.
    screen.style.background = `url(${sampleThumbnail(videoId)}) center / cover, radial-gradient(circle at 70% 20%, hsl(${hue} 70% 45%), hsl(${(hue + 60) % 360} 60% 12%) 75%)`;
    button.textContent = startedAt === undefined ? '▶' : '❚❚';
    // Like YouTube's button, it hides during playback, unless it has keyboard focus.
    button.style.opacity = startedAt === undefined || button.matches(':focus-visible') ? '1' : '0';
    button.ariaLabel = startedAt === undefined ? 'Play video' : 'Pause video';
    time.textContent = `${clock(now())} / ${clock(duration)}`;
    bar.style.width = `${(now() / duration) * 100}%`;
  };
  const play = () => {
    if (startedAt !== undefined) return;
    if (now() >= duration) position = 0;
    startedAt = Date.now();
    events.onChangeState('buffering');
    events.onChangeState('playing');
    draw();
  };
  const pause = () => {
    if (startedAt === undefined) return;
    position = now();
    startedAt = undefined;
    events.onChangeState('paused');
    draw();
  };
  const tick = () => {
    if (startedAt !== undefined && now() >= duration) {
      position = duration;
      startedAt = undefined;
      events.onChangeState('ended');
    }
    draw();
  };
  const timer = setInterval(tick, 250);

  const video = {
    play,
    pause,
    seek: (to: number) => {
      position = Math.min(Math.max(to, 0), duration);
      if (startedAt !== undefined) startedAt = Date.now();
      tick();
    },
    duration: () => duration,
    currentTime: now,
    close: () => {
      clearInterval(timer);
      controls.players.splice(controls.players.indexOf(video), 1);
      host.replaceChildren();
    },
    fail: events.onError,
  };
  controls.players.push(video);
  draw();
  events.onReady();
  if (controls.missing.includes(videoId)) events.onError('video_not_found');
  else events.onChangeState('video cued');
  return video;
}

const clock = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
