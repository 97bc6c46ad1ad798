import type { ProgressReport } from '../playerTypes';
import type { PlayerContext, PlayerEffect } from './eventHandlers';
import type { PlayerState } from './playerState';

/** In seconds. */
const MINUTE = 60;

/** Reports progress in the title itself, but not in trailers, and only for signed-in users. */
export const reportProgress = (
  { isFullScreen, isSourceUnplayable }: PlayerState,
  { isSignedIn }: PlayerContext,
  report: ProgressReport,
): PlayerEffect[] =>
  isFullScreen && isSignedIn && !isSourceUnplayable ? [{ do: 'reportProgress', ...report }] : [];

/**
 * Reports progress every minute, because a phone can run out of battery in the middle of a film. While a TV is
 * playing, only the phone's own video is paused, so don't report a pause.
 */
export const reportEveryMinute = (
  state: PlayerState,
  context: PlayerContext,
  position: number,
): PlayerEffect[] =>
  Math.trunc(position / MINUTE) === Math.trunc(state.status.currentTime / MINUTE)
    ? []
    : reportProgress(state, context, { position, status: { ...state.status, paused: false } });
