import type { EventHandlers, PlayerEffect } from './eventHandlers';
import { initialPlayerState, restartTimer, stoppedTimer, withChanges } from './playerState';
import { reportProgress } from './progressReports';
import { seekTo } from './seeking';

export type StartingEvent =
  // From the host
  /** The film or episode starts. Outside full screen, the player only shows trailers. */
  | { type: 'fullScreenEntered'; resumeAt: number }
  /** The request for the resume point finished after full screen had opened. `position` is 0 if there is none. */
  | { type: 'resumePointLoaded'; position: number }
  | { type: 'sourceChanged' }
  // From the video
  | { type: 'loadStarted' }
  | { type: 'loaded'; duration: number };

/** In seconds. Once the video is past this position, a late resume point is ignored. */
export const LATE_RESUME_LIMIT = 15;

/** Loads the video, and starts it where the user stopped. */
export const startingHandlers: EventHandlers<StartingEvent> = {
  fullScreenEntered: (_state, { resumeAt }) => [{ ...initialPlayerState, isFullScreen: true, resumeAt }],

  resumePointLoaded(state, { position, ...context }) {
    const { status } = state;
    if (!state.isFullScreen) return [state];
    if (!status.duration) return [{ ...state, resumeAt: position || state.resumeAt }];
    const isAtStart = !state.hasSeeked && !status.scrubbing && status.currentTime < LATE_RESUME_LIMIT;
    const [next, ...effects] = position && isAtStart ? seekTo(state, position) : [state];
    // Report the position now, because the host ignored the first seconds while it waited for the resume point.
    const report = { position: next.status.currentTime, status: next.status };
    return [next, ...effects, ...reportProgress(state, context, report)];
  },

  sourceChanged: (state) => [
    withChanges(state, {
      status: { error: false },
      isSourceUnplayable: false,
      // In full screen, the new URL may belong to the same film, so keep the position.
      ...(!state.isFullScreen && { autoplayOverride: undefined, resumeAt: 0 }),
    }),
  ],

  loadStarted: (state) => [
    withChanges(state, {
      status: {
        loading: true,
        error: false,
        ended: false,
        // An interrupted stream resumes where it stopped.
        currentTime: state.status.duration ? state.resumeAt : 0,
        playableDuration: 0,
      },
    }),
  ],

  loaded(state, { duration, isSignedIn, trailerAutoPlay }) {
    const { isFullScreen, resumeAt: position } = state;
    const loadedStatus = { duration, loading: false };
    const timer = state.status.controls ? restartTimer(state) : stoppedTimer;
    const isResumed = position > 0;
    const seekEffect: PlayerEffect = { do: 'seek', position, tolerance: 0 };
    const canResume = isFullScreen && isSignedIn;
    const paused = state.autoplayOverride
      ? state.autoplayOverride === 'pause'
      : !canResume && !trailerAutoPlay;
    if (!canResume) {
      // A trailer continues where its stream was interrupted. In full screen, guests start from the beginning.
      return isResumed && !isFullScreen
        ? [withChanges(state, { status: { ...loadedStatus, paused, seeking: true }, ...timer }), seekEffect]
        : [withChanges(state, { status: { ...loadedStatus, paused }, ...timer })];
    }
    return [
      withChanges(state, {
        status: { ...loadedStatus, paused, currentTime: position, seeking: isResumed },
        ...timer,
      }),
      ...(isResumed ? [seekEffect] : []),
      { do: 'reportProgress', position, status: { duration, ended: false, paused } },
      { do: 'playOnTv', position, canKeepTvPosition: true },
    ];
  },
};

/** Returns a resume point in whole seconds, or 0 if there is none. */
export function getResumeSeconds(point?: { progress: number } | number): number {
  const seconds = typeof point === 'number' ? point : (point?.progress ?? 0);
  return Math.trunc(seconds) || 0;
}
