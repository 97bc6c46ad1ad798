import type { EventHandlers } from './eventHandlers';
import { initialPlayerState, restartTimer, withChanges } from './playerState';
import { reportProgress } from './progressReports';

export type LeavingEvent =
  | { type: 'exitRequested' }
  | { type: 'fullScreenLeft' }
  /** `isInBackground` is false if something only covers the app, such as a phone call. */
  | { type: 'appLeft'; isInBackground: boolean };

/** Leaves full screen, or pauses the video if the user leaves the app. */
export const leavingHandlers: EventHandlers<LeavingEvent> = {
  exitRequested(state) {
    const { status } = state;
    if (!state.isFullScreen) return [state];
    // If the video hasn't loaded yet, there is no progress to report, and the user keeps the old resume point.
    const hasLoaded = status.duration > 0;
    return [
      initialPlayerState,
      { do: 'reportWatchTime', position: status.currentTime, isLeaving: true },
      { do: 'leaveFullScreen' },
      ...(hasLoaded
        ? [{ do: 'reportProgress', position: status.currentTime, status, isStopping: true } as const]
        : []),
    ];
  },

  fullScreenLeft: (state) =>
    state.isFullScreen
      ? [initialPlayerState, { do: 'reportWatchTime', position: state.status.currentTime, isLeaving: true }]
      : [state],

  appLeft(state, { isInBackground, ...context }) {
    const status = { ...state.status, paused: true, controls: true };
    const next = withChanges(state, { status, ...restartTimer(state), autoplayOverride: 'pause' });
    // When the app goes to the background, report now, because the user may never return.
    if (!state.isFullScreen || !isInBackground) return [next];
    return [
      next,
      { do: 'reportWatchTime', position: status.currentTime, isLeaving: false },
      ...(status.duration ? reportProgress(state, context, { position: status.currentTime, status }) : []),
    ];
  },
};
