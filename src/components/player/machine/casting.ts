import type { EventHandlers } from './eventHandlers';
import { playOrPause } from './playing';
import { withChanges } from './playerState';
import { reportEveryMinute, reportProgress } from './progressReports';
import { isStillSeeking, SEEK_TOLERANCE } from './seeking';

export type CastingEvent =
  | { type: 'castPressed' }
  | { type: 'castingPanelClosed' }
  | { type: 'tvReady' }
  /** The TV now plays the video instead of the phone. */
  | { type: 'tvTookOver' }
  /** The TV has already loaded this video, and is at this position. */
  | { type: 'foundOnTv'; position: number }
  | { type: 'tvProgressed'; position: number }
  | { type: 'tvDisconnected' };

/** While a TV plays the video, the phone's own video is paused, and its controls show the TV's position. */
export const castingHandlers: EventHandlers<CastingEvent> = {
  // Pause the video while the user chooses a TV.
  castPressed(state, context) {
    const [next, ...effects] = playOrPause(state, context, { paused: true });
    return [{ ...next, isCastingPanelOpen: true }, ...effects];
  },

  castingPanelClosed: (state) => [{ ...state, isCastingPanelOpen: false }],

  tvReady: (state) =>
    state.status.duration ? [state, { do: 'playOnTv', position: state.status.currentTime }] : [state],

  tvTookOver: (state, context) => playOrPause(state, context, { paused: true }),

  foundOnTv(state, { position }) {
    const { status } = state;
    if (!state.isFullScreen || !status.duration) return [state];
    return [
      withChanges(state, {
        status: { paused: true, controls: true, currentTime: position, seeking: true },
        autoplayOverride: 'pause',
      }),
      { do: 'seek', position, tolerance: SEEK_TOLERANCE },
      // The TV may have been paused with its own remote. Only resume it if the user has tapped Play on the phone.
      ...(status.paused ? [] : [{ do: 'resumeOnTv' } as const]),
    ];
  },

  tvProgressed(state, { position, ...context }) {
    const { status } = state;
    // Ignore the TV while the phone is still playing. Also ignore it while the next episode loads, because the TV may
    // still report the previous one.
    const isOnTv = state.isFullScreen && status.paused && !status.ended && status.duration > 0;
    if (!isOnTv || status.scrubbing || isStillSeeking(state, position)) return [state];
    return [
      withChanges(state, { status: { currentTime: position, seeking: false }, isOutOfSyncWithTv: true }),
      ...reportEveryMinute(state, context, position),
    ];
  },

  tvDisconnected(state, context) {
    const { status, isOutOfSyncWithTv } = state;
    return isOutOfSyncWithTv
      ? [state, ...reportProgress(state, context, { position: status.currentTime, status })]
      : [state];
  },
};
