import type { EventHandlers, Outcome, PlayerEffect } from './eventHandlers';
import { stoppedTimer, withChanges, type PlayerState } from './playerState';
import { reportProgress } from './progressReports';

export type InterruptionEvent =
  | { type: 'failed'; message?: string }
  | { type: 'connectionAvailable' }
  // From the servers, after a failure
  | { type: 'streamRenewed' }
  | { type: 'streamRefused'; message?: string }
  | { type: 'errorReportAccepted' };

/** In seconds. If a new stream is interrupted within a minute, and this close to where it resumed, playback fails. */
const MIN_PROGRESS_AFTER_RENEWAL = 10;
/** In milliseconds. */
const MINUTE = 60_000;

/** An interrupted stream waits for a connection, or for a new stream from the partner. Otherwise, playback fails. */
export const interruptionHandlers: EventHandlers<InterruptionEvent> = {
  failed(state, { message, ...context }) {
    const { status, isFullScreen, lastStreamRenewal } = state;
    const resumeAt = status.duration ? status.currentTime : state.resumeAt;
    // Report the position now, as the connection may be gone for good.
    const hasUnreportedProgress = status.duration > 0 && !status.ended;
    const progressReport = hasUnreportedProgress
      ? reportProgress(state, context, {
          position: resumeAt,
          status: { ...status, paused: true },
          isStopping: true,
        })
      : [];
    if (context.isOffline)
      return [
        withChanges(state, {
          status: { loading: false, controls: true },
          ...stoppedTimer,
          resumeAt,
          waitingFor: 'connection',
        }),
        ...progressReport,
      ];
    const hasFailedAgain =
      !!lastStreamRenewal &&
      Math.abs(resumeAt - lastStreamRenewal.position) < MIN_PROGRESS_AFTER_RENEWAL &&
      context.now - lastStreamRenewal.at < MINUTE;
    if (isFullScreen && context.canRenewStream && !hasFailedAgain)
      return [
        withChanges(state, {
          status: { loading: true, controls: true },
          ...stoppedTimer,
          resumeAt,
          waitingFor: 'stream',
          lastStreamRenewal: { position: resumeAt, at: context.now },
        }),
        ...progressReport,
        { do: 'renewStream', message },
      ];
    return fail(state, message, progressReport);
  },

  connectionAvailable(state, { canRenewStream }) {
    if (state.waitingFor !== 'connection') return [state];
    return state.isFullScreen && canRenewStream
      ? [withChanges(state, { status: { loading: true }, waitingFor: 'stream' }), { do: 'renewStream' }]
      : [
          withChanges(state, {
            status: { loading: true },
            waitingFor: false,
            reloadCount: state.reloadCount + 1,
          }),
        ];
  },

  streamRenewed(state) {
    if (state.waitingFor !== 'stream') return [state];
    return [{ ...state, waitingFor: false, reloadCount: state.reloadCount + 1 }];
  },

  streamRefused(state, { message, isOffline }) {
    if (state.waitingFor !== 'stream') return [state];
    return isOffline
      ? [withChanges(state, { status: { loading: false }, waitingFor: 'connection' })]
      : fail(state, message);
  },

  errorReportAccepted: (state) => [withChanges(state, { status: { errorReported: true } })],
};

const fail = (state: PlayerState, message?: string, progressReport: PlayerEffect[] = []): Outcome => [
  withChanges(state, {
    status: { error: true, loading: false, controls: true },
    ...stoppedTimer,
    waitingFor: false,
    isSourceUnplayable: true,
  }),
  ...progressReport,
  ...(state.isFullScreen ? [{ do: 'reportFailureToAnalytics' } as const] : []),
  ...(state.status.errorReported ? [] : [{ do: 'reportFailureToServer', message } as const]),
  { do: 'reportFailureToHost' },
];
