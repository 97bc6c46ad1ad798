import type { TitleRecord } from '@/constants/records';
import type { EventHandlers } from './eventHandlers';
import { initialPlayerState, restartTimer, stoppedTimer, withChanges } from './playerState';
import { reportProgress } from './progressReports';

export type WatchNextEvent =
  | { type: 'endReached' }
  | { type: 'endOverlayClosed' }
  | { type: 'nextEpisodePressed' }
  | { type: 'suggestionPressed'; title: TitleRecord };

/** At the end, an overlay offers what to watch next. */
export const watchNextHandlers: EventHandlers<WatchNextEvent> = {
  endReached(state, context) {
    const { isFullScreen } = state;
    const { duration } = state.status;
    const endStatus = { ended: true, paused: true, controls: true, loading: false, currentTime: duration };
    const status = { ...state.status, ...endStatus };
    const progressReport = reportProgress(state, context, { position: duration, status });
    if (isFullScreen && !context.isMovie && context.isLastEpisode) {
      // Without a next episode, the host leaves full screen.
      return [{ ...state, status }, ...progressReport, { do: 'playNextEpisode' }];
    }
    const timer = state.status.controls ? restartTimer(state) : stoppedTimer;
    return [{ ...state, ...timer, status, isEndOverlayOpen: isFullScreen }, ...progressReport];
  },

  endOverlayClosed: (state) => [{ ...state, isEndOverlayOpen: false }],

  nextEpisodePressed(state, context) {
    const { status } = state;
    // Ignore a second tap, which would skip an episode.
    if (status.loading && !status.duration) return [state];
    return [
      withChanges(state, {
        status: {
          currentTime: 0,
          playableDuration: 0,
          duration: 0,
          paused: true,
          loading: true,
          ended: false,
        },
        resumeAt: 0,
        lastStreamRenewal: undefined,
        waitingFor: false,
        autoplayOverride: undefined,
        isEndOverlayOpen: false,
        isOutOfSyncWithTv: false,
      }),
      // An episode watched to its end has already been reported.
      ...(status.duration && !status.ended
        ? reportProgress(state, context, {
            position: status.currentTime,
            status: { ...status, paused: true },
            isStopping: true,
          })
        : []),
      { do: 'playNextEpisode' },
    ];
  },

  // Reset now: the host leaves full screen to open the suggestion, so later events aren't about this title.
  suggestionPressed: (state, { title }) => [
    initialPlayerState,
    { do: 'reportWatchTime', position: state.status.currentTime, isLeaving: true },
    { do: 'playSuggestion', title },
  ],
};
